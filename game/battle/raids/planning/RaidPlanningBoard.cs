namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A table on which a raid is laid out: a token for each wave, and on it one for each ship.</summary>
/// <remarks>
/// Ships that lie side by side land together; the further ahead a ship lies, the later it comes. Code that moves a token calls its
/// Validate.
/// </remarks>
public sealed class RaidPlanningBoard : Singleton<RaidPlanningBoard>
{
    public RaidWaveToken[] waveTokens { get; private set; } = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        waveTokens = [.. AllBelow<RaidWaveToken>(inactive: true)];
    }

    public void Validate() => Transform.LocalPosition = Transform.LocalPosition with { Y = 0 };

    /// <summary>A plan of all ships that lie on the board.</summary>
    public SpecificRaidPlan ToPlan(string name)
    {
        var waves = AllBelow<RaidWaveToken>(inactive: true).FindAll(static wave => wave.shipTokens.Count > 0);
        return new() { Name = name, raidDef = new() { waves = waves.ConvertAll(static wave => wave.ToWave()) } };
    }
}
