namespace Varnhold.Skerrywar;

/// <summary>Things that a player is taught once.</summary>
[Flags]
public enum Lesson { Orders = 1, Turning = 2, Nearing = 4, SlowTime = 8, Houses = 16 }

/// <summary>What the player has learnt already, on this device.</summary>
public static class Lessons
{
    public static bool AreLearnt(Lesson lessons) => (StoredPreferences.GetInt(PlayerPrefKey.Lessons) & (int)lessons) == (int)lessons;

    public static void Learn(Lesson lessons)
    {
        if (!AreLearnt(lessons))
            StoredPreferences.SetInt(PlayerPrefKey.Lessons, StoredPreferences.GetInt(PlayerPrefKey.Lessons) | (int)lessons);
    }
}
