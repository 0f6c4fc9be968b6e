using System.Text.Json.Serialization.Metadata;
using Varnhold.Skerrywar.ProfileInternals;

namespace Varnhold.Skerrywar;

/// <summary>
/// What belongs to the player on this machine: settings, keys, and what he has found. All that he has won and owns is kept by the server.
/// </summary>
public static class Profile
{
    const string settingsFile = "settings", voyageFile = "voyage", harbourFile = "voyage.checkpoint";

    static readonly DebugChannelGroup debugChannel = new("Profile");

    /// <summary>The player's settings, also from earlier runs.</summary>
    public static UserSettings settings
    {
        get => field ??= ProfileFiles.Load(settingsFile, ProfileFormat.Default.UserSettings) ?? new();
        private set;
    }

    /// <summary>What the player has done and found.</summary>
    public static UserSave user
    {
        get => field ??= ProfileFiles.Load(UserSave.defaultFileName, ProfileFormat.Default.UserSave) ?? new();
        private set;
    }

    /// <summary>The campaign that is played now.</summary>
    public static CampaignSave? campaign { get; private set; }

    /// <summary>The same campaign as lists show it.</summary>
    public static CampaignSaveMeta? campaignMeta { get; private set; }

    public static MetaSave meta { get; private set; } = new();

    /// <summary>Whether something could not be written, as on a full disk, and the player has yet to hear of it.</summary>
    public static bool isLossUntold { get; set; }

    /// <summary>Heard when something is about to be written, so that screens can show it.</summary>
    public static event Action? saving;

    /// <summary>Applies the stored settings and keys. Called at the start, once the usual keys are known.</summary>
    public static void GameInit()
    {
        LocalizationHelpers.LanguageChanged -= KeepLanguage;
        LocalizationHelpers.LanguageChanged += KeepLanguage;
        KeepLanguage();
        settings.Apply(markDirty: false);
        if (settings.fullScreen) FillScreen();
        Screen.SizeChanged -= KeepFullScreen;
        Screen.SizeChanged += KeepFullScreen;
        Screen.DisplayChanged -= FollowDisplay;
        Screen.DisplayChanged += FollowDisplay;
        ProfileFiles.Load(ControlMapName(0), ProfileFormat.Default.ControllerMaps)?.Apply(0);
    }

    /// <summary>
    /// Reads again what another game of this player has kept since the start. The campaign that gets ready meanwhile goes on.
    /// </summary>
    public static void ReadAgain()
    {
        Settings.ReadAgain();
        ProfileFiles.Flush();
        (settings, user) = (null!, null!);
        GameInit();
    }

    /// <summary>Fills the screen in the chosen size, if the display still offers that.</summary>
    static void FillScreen()
    {
        Screen.FullScreen = true;
        var (width, height) = (settings.screenWidth, settings.screenHeight);
        if (Screen.Sizes.Contains((width, height))) Screen.SetSize(width, height);
    }

    /// <summary>How often pictures change depends on how many the display shows.</summary>
    static void FollowDisplay() => settings.Apply(settings.dirty);

    /// <summary>Players also switch to the full screen with keys of the system.</summary>
    static void KeepFullScreen()
    {
        if (settings.fullScreen == Screen.FullScreen) return;
        settings.fullScreen = Screen.FullScreen;
        SaveSettings();
    }

    /// <summary>Lets all who ask for the player's language hear the same.</summary>
    static void KeepLanguage()
    {
        settings.language = UserSettings.LanguageFromName(LocalizationHelpers.CurrentLanguage);
        StoredPreferences.SetInt(PlayerPrefKey.PlayerLanguage, (int)LanguageSettings.CurrentLanguage);
    }

    /// <summary>Resets all settings except the buttons of the gamepad, which are a habit.</summary>
    public static void ResetSettings(bool markDirty)
    {
        settings = new() { gamepadLayout = settings.gamepadLayout };
        settings.Apply(markDirty);
    }

    public static void SaveSettings()
    {
        Save(settingsFile, settings, ProfileFormat.Default.UserSettings);
        settings.dirty = false;
    }

    public static void SaveUserSave() => Save(UserSave.defaultFileName, user.Snapshot(), ProfileFormat.Default.UserSave);

    public static void SaveControllerMaps(int playerId) =>
        Save(ControlMapName(playerId), ControllerMaps.Capture(playerId), ProfileFormat.Default.ControllerMaps);

    static void Save<T>(string name, T record, JsonTypeInfo<T> format)
    {
        saving?.Invoke();
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 5, DebugVerbosity.Quiet, $"writes \"{name}\"");
        ProfileFiles.Save(name, record, format);
    }

    /// <summary>Tells the player that one of his files could not be read.</summary>
    internal static void ShowLoadFailed(string fileName) => LoginHub.ShowMessageBox?.Invoke(
        $"{LocalizationHelpers.Translate("SYSTEM/LOAD/WARNING_FAILED")} '{fileName}'.", LoginHub.MessageBoxLayout.OK_Only, null,
        title: LocalizationHelpers.Translate("UI/COMMON/ERROR"), left: LocalizationHelpers.Translate("UI/COMMON/OK"));

    public static string ControlMapName(int playerId) => $"control map - {playerId}";

    // Campaigns

    public static CampaignSave StartNewCampaign(int seed)
    {
        campaign = new() { seed = seed, prefs = user.campaignPrefs with { difficulty = CampaignDifficulty.NormalMode } };
        campaignMeta = new(campaign) { campaignNumber = ++user.campaignCount };
        campaignMeta.AssignSlot(meta.FirstFreeSlot);
        return campaign;
    }

    /// <summary>
    /// The voyage over generated islands that can go on, or of whose end the player hasn't heard yet. Null if there is none.
    /// </summary>
    public static CampaignSave? FindVoyage() => Load(voyageFile);

    /// <summary>The voyage as it was in its last safe harbour.</summary>
    public static CampaignSave? FindCheckpoint() => Load(harbourFile);

    static CampaignSave? Load(string name) =>
        ProfileFiles.Load(name, ProfileFormat.Default.CampaignSave) is { isVoyage: true, hasLevels: true } found ? found : null;

    /// <summary>Gives a voyage up, with its harbour. An island that is only tried out leaves it alone.</summary>
    public static void ForgetVoyage()
    {
        if (campaign is { isTrial: true }) return;
        ProfileFiles.Delete(voyageFile);
        ProfileFiles.Delete(harbourFile);
    }

    /// <summary>Begins a voyage over generated islands, in place of any other.</summary>
    public static CampaignSave StartVoyage(CampaignDifficulty difficulty, int seed)
    {
        var save = StartNewCampaign(seed);
        save.prefs = save.prefs with { difficulty = difficulty };
        save.crew = CrewMember.Muster();
        foreach (var usual in HeroUpgrades.All)    // no ship lacks these
            if (usual.typeEnum == HeroUpgradeTypeEnum.Consumable) AddToMetaInventory(usual, 0, starting: true);
        return save;
    }

    public static void ResumeVoyage(CampaignSave save)
    {
        save.ForgetLostUpgrades();
        (campaign, campaignMeta) = (save, new(save));
    }

    /// <param name="atCheckpoint">Whether the player can come back to this moment once the voyage is lost.</param>
    public static void SaveVoyage(bool atCheckpoint)
    {
        if (campaign is { isTrial: true }) return;
        campaign!.hasCheckpoint |= atCheckpoint;
        var state = campaign.Snapshot();
        Save(voyageFile, state, ProfileFormat.Default.CampaignSave);
        if (atCheckpoint) Save(harbourFile, state, ProfileFormat.Default.CampaignSave);
    }

    /// <summary>Counts a raider who has died, whoever killed him.</summary>
    public static void RecordKill(VikingType raider)
    {
        user.stats.RecordKill(raider);
        campaign?.stats.RecordKill(raider);
    }

    public static int RaiderFrontierPosition() => campaign!.vikingFrontierPosition;

    public static int GetCompletionCount(CampaignDifficulty difficulty) => user.completionCounts.GetValueOrDefault(difficulty);

    public static int SetCompletionCount(CampaignDifficulty difficulty, int count) => user.completionCounts[difficulty] = count;

    public static void SetMaxDifficulty(CampaignDifficulty difficulty) => user.maxDifficulty = difficulty;

    // Upgrades

    /// <summary>Adds an upgrade that the player has found to this campaign and to the collection.</summary>
    /// <param name="starting">Whether new voyages may begin with it from now on.</param>
    public static void AddUpgradeToInventories(HeroUpgradeDefinition definition, bool starting)
    {
        campaign?.inventory.Add(new(definition));
        AddToMetaInventory(definition, 0, starting || user.inventory.IsStarting(definition));
    }

    public static void AddToMetaInventory(HeroUpgradeDefinition definition, int level, bool starting) =>
        user.inventory.Merge(definition, level, starting);

    public static void SetUpgradeNew(HeroUpgradeDefinition definition, bool isNew) => user.inventory.SetNew(definition, isNew);

    /// <summary>Forgets what was loaded, for a new start in the same process.</summary>
    internal static void Reset()
    {
        ProfileFiles.Flush();
        (settings, user, campaign, campaignMeta, meta, isLossUntold) = (null!, null!, null, null, new(), false);
    }
}
