namespace Varnhold.Skerrywar;

/// <summary>Seconds by which replies are waited for. They pass in a pause too, and nobody can set this clock.</summary>
static class NetClock
{
    /// <summary>Lets tests wait without waiting.</summary>
    internal static double skipped;

    public static double Now => Time.SinceStart + skipped;
}
