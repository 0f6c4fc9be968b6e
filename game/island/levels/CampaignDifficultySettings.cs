namespace Varnhold.Skerrywar;

/// <summary>What makes a campaign harder or easier.</summary>
public sealed class CampaignDifficultySettings : DataAsset
{
    /// <summary>Factor on the speed of the raiders' ships.</summary>
    public float shipSpeedMultiplier = 1;

    /// <summary>Factor on the time that squads spend in a house.</summary>
    public float replenishTimeMultiplier = 1;

    /// <summary>How much of a house one torch sets on fire.</summary>
    public float torchDamage = 0.3f;

    /// <summary>How many torches a second fly at one house, by the number of arsonists there.</summary>
    public Curve timerPerArsonist = Curve.Linear((1, 0.25f), (8, 0.6f));
}
