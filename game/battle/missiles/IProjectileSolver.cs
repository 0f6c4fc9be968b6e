namespace Varnhold.Skerrywar;

/// <summary>Finds out how to throw something so that it lands on a target.</summary>
public interface IProjectileSolver
{
    /// <param name="target">The target, seen from the hand: how far along the ground, and how high.</param>
    /// <param name="gravity">Acceleration upwards, so it is below 0.</param>
    /// <param name="velocity">The throw's velocity, along the ground and up.</param>
    /// <returns>False if no throw gets there.</returns>
    bool SolveProjectile(Vector2 target, float gravity, out Vector2 velocity, out float flightTime);
}
