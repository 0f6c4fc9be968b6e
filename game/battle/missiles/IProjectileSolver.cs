namespace Varnhold.Skerrywar;

/// <summary>Finds out how to throw something so that it lands on a target.</summary>
public interface IProjectileSolver
{
    /// <param name="target">Seen from the hand: how far along the ground, and how high.</param>
    /// <param name="gravity">Below 0.</param>
    /// <param name="velocity">Along the ground and up.</param>
    /// <returns>False if there is no way to get there.</returns>
    bool SolveProjectile(Vector2 target, float gravity, out Vector2 velocity, out float flightTime);
}
