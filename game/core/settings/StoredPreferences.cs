namespace Varnhold.Skerrywar;

/// <summary>Small things that are stored about a player, under these names.</summary>
public enum PlayerPrefKey
{
    Review = 0, PlayerLanguage = 1, BattleHero = 2, FirstReplenish = 3,
    FirstHasGoldKey = 4, FirstBattleEnemy = 5, FirstOpenSuperUpgradeMenu = 6, FirstSteps = 7,
    FirstHeroes = 8,
}

/// <summary>Small things that are stored about an account, which may have a player on each server.</summary>
public enum AccountPrefKey { Server_Uid_Map = 0 }

/// <summary>Flags and choices that stay on this device, kept apart for each player and account who uses it.</summary>
public static class StoredPreferences
{
    /// <summary>The number of the player who plays; 0 until the server has told it.</summary>
    public static long player { get; set; }

    static string Player(PlayerPrefKey key) => $"Player_{player}_{key}";

    static string Account(string aid, AccountPrefKey key) => $"Account_{aid}_{key}";

    public static int GetInt(PlayerPrefKey key) => Settings.GetInt(Player(key));

    public static void SetInt(PlayerPrefKey key, int value) => Settings.Set(Player(key), value);

    public static float GetFloat(PlayerPrefKey key) => Settings.GetFloat(Player(key));

    public static void SetFloat(PlayerPrefKey key, float value) => Settings.Set(Player(key), value);

    /// <summary>The stored text, or "False" without one: most of these say whether something has been shown.</summary>
    public static string GetString(PlayerPrefKey key) => Settings.GetText(Player(key), "False");

    public static void SetString(PlayerPrefKey key, string value) => Settings.Set(Player(key), value);

    /// <summary>One of several texts with the same name; empty if there is none.</summary>
    public static string GetString(PlayerPrefKey key, int index) => Settings.GetText(Player(key) + index);

    public static void SetString(PlayerPrefKey key, int index, string value) => Settings.Set(Player(key) + index, value);

    public static int GetAccountInt(string aid, AccountPrefKey key) => Settings.GetInt(Account(aid, key));

    public static void SetAccountInt(string aid, AccountPrefKey key, int value) => Settings.Set(Account(aid, key), value);

    public static float GetAccountFloat(string aid, AccountPrefKey key) => Settings.GetFloat(Account(aid, key));

    public static void SetAccountFloat(string aid, AccountPrefKey key, float value) => Settings.Set(Account(aid, key), value);

    public static string GetAccountString(string aid, AccountPrefKey key) => Settings.GetText(Account(aid, key));

    public static void SetAccountString(string aid, AccountPrefKey key, string value) => Settings.Set(Account(aid, key), value);
}
