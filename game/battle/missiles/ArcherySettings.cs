namespace Varnhold.Skerrywar;

/// <summary>How well archers of one level shoot.</summary>
public struct ArcherySettings(AttackSettings attackSettings, float cooldown, float spread, float holdTime)
{
    public AttackSettings attackSettings = attackSettings;

    /// <summary>Seconds from one shot to the next.</summary>
    public float cooldown = cooldown;

    /// <summary>How far off a shot may go, as a share of its speed.</summary>
    public float spread = spread;

    /// <summary>Seconds that the bow is held drawn.</summary>
    public float holdTime = holdTime;
}
