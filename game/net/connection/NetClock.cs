namespace Varnhold.Skerrywar;

/// <summary>Counts the seconds for which replies are waited for. They pass in a pause too, and nobody can set this clock.</summary>
static class NetClock
{
    /// <summary>Seconds that tests have skipped, so that they need not wait.</summary>
    internal static double skipped;

    public static double Now => Time.SinceStart + skipped;
}
