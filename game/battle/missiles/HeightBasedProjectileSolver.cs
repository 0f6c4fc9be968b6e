namespace Varnhold.Skerrywar;

/// <summary>Throws to a given height, and just far enough.</summary>
public sealed class HeightBasedProjectileSolver : Component, IProjectileSolver
{
    public enum PeakReference { AboveLaunch = 0, AboveTarget = 1, AboveHighest = 2 }

    /// <summary>Height of the flight's highest point.</summary>
    public float projectilePeakHeight = 1;

    /// <summary>How much higher the flight may get by chance.</summary>
    public float projectilePeakError;

    public PeakReference peakMeasuredFrom = PeakReference.AboveHighest;

    public bool SolveProjectile(Vector2 target, float gravity, out Vector2 velocity, out float flightTime)
    {
        var from = peakMeasuredFrom switch
        {
            PeakReference.AboveTarget => target.Y,
            PeakReference.AboveHighest => Math.Max(target.Y, 0),
            _ => 0,
        };
        var peak = from + projectilePeakHeight + Chance.Main.Float() * projectilePeakError;
        peak = Math.Max(peak, Math.Max(target.Y, 0));    // no throw stays below its start or its end
        return Ballistics.SolveForApexHeight(target, peak, gravity, out velocity, out _, out flightTime);
    }
}
