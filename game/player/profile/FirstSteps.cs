namespace Varnhold.Skerrywar;

/// <summary>Things that a player is taught once.</summary>
[Flags]
public enum FirstStep { Orders = 1, Turning = 2, Nearing = 4, SlowTime = 8, Houses = 16 }

/// <summary>What the player has learnt already, on this device.</summary>
public static class FirstSteps
{
    public static bool AreLearnt(FirstStep steps) => (StoredPreferences.GetInt(PlayerPrefKey.FirstSteps) & (int)steps) == (int)steps;

    public static void Learn(FirstStep steps)
    {
        if (!AreLearnt(steps))
            StoredPreferences.SetInt(PlayerPrefKey.FirstSteps, StoredPreferences.GetInt(PlayerPrefKey.FirstSteps) | (int)steps);
    }
}
