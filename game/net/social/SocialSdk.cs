namespace Varnhold.Skerrywar;

/// <summary>Gets the social network ready, and tells it what happens in the game.</summary>
public static class SocialSdk
{
    /// <summary>The game's name at the network, unless the configuration gives another.</summary>
    const string usualApplicationId = "skerrywar";

    static bool isReady;

    public static SocialNetwork network { get; set; } = new SocialLog();

    /// <summary>Whether the network listens. The platform has to be one whose players it knows.</summary>
    public static bool IsReady =>
        isReady && PlatformSettings.Instance.Platform?.platformKind is null or PlatformKind.GooglePlay or PlatformKind.AppStore;

    /// <summary>Forgets everything, as if the program had just started.</summary>
    internal static void Reset()
    {
        (isReady, network) = (false, new SocialLog());
        SocialSession.Reset();
    }

    /// <summary>Gets the network ready and tells it that the game has been started. It may be asked for again after a failure.</summary>
    public static void Init(Action? onDone = null)
    {
        if (network.isInitialised)
        {
            isReady = true;
            network.ActivateApp();
            onDone?.Invoke();
            return;
        }
        var configured = ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_FACEBOOK_APP_ID);
        network.Init(configured.Length > 0 ? configured : usualApplicationId, () =>
        {
            isReady = network.isInitialised;
            network.ActivateApp();
            AnalyticsEvents.LogLaunch();
            onDone?.Invoke();
        });
    }

    public static void LogEvent(string name, IReadOnlyDictionary<string, object>? parameters = null)
    {
        if (!IsReady) return;
        try { network.LogEvent(name, parameters); }
        catch (Exception e) { LoggerHelper.Error($"{name} is not counted: {e.Message}", isShowStack: false); }
    }
}
