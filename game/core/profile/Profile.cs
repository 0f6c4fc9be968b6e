namespace Varnhold.Skerrywar;

/// <summary>What belongs to the player on this machine.</summary>
public static class Profile
{
    public static UserSettings settings { get; internal set; } = new();
}
