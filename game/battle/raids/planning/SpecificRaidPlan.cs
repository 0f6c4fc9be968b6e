namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Keeps a raid that was laid out by hand.</summary>
public sealed class SpecificRaidPlan : DataAsset
{
    public RaidDef raidDef = new();
}
