using System.Globalization;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Leads from the first frame to a player whom the game server knows: reads the configuration and the tables, signs in, connects.
/// Whatever goes wrong, the player is told, and can try again.
/// </summary>
public sealed class GameLauncher : Singleton<GameLauncher>
{
    const double replySeconds = 10, retrySeconds = 3, playerSeconds = 15;

    /// <summary>How often the game asks the service for its settings before it goes on without them.</summary>
    const int mostConfigRequests = 6;

    /// <summary>How many attempts to sign in may fail before the player is asked whether to go on trying.</summary>
    const int quietFailures = 3;

    /// <summary>The text for a player whose disk or folder takes nothing.</summary>
    const string notWritable = "Error/HOME/NotWritable";

    Routine? launch;

    /// <summary>Whether the server has said who plays, so that the game can begin.</summary>
    public static bool isPlayerKnown => LoginHub.gameState == LoginHub.GameState.GAMING;

    /// <summary>Whether config.ini says that a developer plays.</summary>
    public static bool isDebug => Setting(ClientConstants.IS_DEBUG) == "1";

    public LauncherState state { get; private set; } = LauncherState.EWaitInit;

    /// <summary>The version of this game.</summary>
    public static VersionDescriptor versionSource { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        LoginHub.RestartLogin = SignInAgain;
        LocalizationHelpers.LanguageChanged += ReadFirstTexts;
    }

    /// <summary>Lets an update speak the language that the player has just chosen.</summary>
    static void ReadFirstTexts() => LanguageSettings.LoadLanguageConfig(LanguageSettings.CurrentLanguage);

    protected override void OnStart()
    {
        SFSManager.Instance.connection.LoginRefused += SignInAgain;
        launch = StartRoutine(Launch(), whileOff: true);
    }

    /// <summary>Waits until the server knows the player, who sees that he waits.</summary>
    public static IEnumerator WaitForPlayer()
    {
        var waiting = LoadingManager.Instance.PushRequest(LoadingReason.JOIN_GAME);
        while (!isPlayerKnown) yield return null;
        LoadingManager.Instance.RemoveRequest(waiting);
    }

    /// <summary>Clears what belongs to this start, so that the next one in the same process begins from nothing.</summary>
    protected override void OnDestroy()
    {
        LocalizationHelpers.LanguageChanged -= ReadFirstTexts;
        LoginHub.RestartLogin = null;
        LoginHub.gameState = LoginHub.GameState.NOT_ACTIIVE;
        ConnectorInfoStore.Reset();
        AccountSdk.Reset();
        SocialSdk.Reset();
    }

    /// <summary>Signs in again, since the server no longer knows the player, or he has another account now.</summary>
    void SignInAgain()
    {
        if (launch is not { Done: true }) return;
        CommandManager.Instance.EndAll();
        DataManager.Player?.ForgetDay();
        launch = StartRoutine(Steps(), whileOff: true);

        IEnumerator Steps()
        {
            yield return AskToRetry("Error/TIPS/Network");
            yield return SignIn();
        }
    }

    IEnumerator Launch()
    {
        state = LauncherState.EIdle;
        yield return ReadConfiguration();
        if (needUpdate) yield return Update();
        LoginHub.VersionCode = LocalStorage.LocalSmallVersion;
        yield return LoadTables();    // the game's own server can't start without them either
        yield return OpenOwnServer();
        if (!needUpdate) yield return AskForRemoteConfiguration();
        yield return StartSdk();

        state = LauncherState.ELoggingIn;
        var host = new SceneObject("NativeObject");
        Scenes.Keep(host);
        PlatformSettings.Instance.CreatePlatform(host);
        yield return SignIn();
    }

    /// <summary>Whether the game takes over the data of a server of others. Its own server reads the same files as itself.</summary>
    internal static bool needUpdate => !LoginHub.isServerOwn && Setting(ClientConstants.NEED_UPDATE) == "1";

    /// <summary>Brings the game's data up to date, before the tables are read.</summary>
    Answer<bool> Update()
    {
        state = LauncherState.EVersionUpdate;
        var done = new Answer<bool>();
        Object.Add(new VersionUpBehaviour { infoUrl = RemoteConfigurationUrl, onFinished = () => done.Give(true) });
        return done;
    }

    /// <summary>
    /// Waits for the server inside the game, if that is the one to play on. The player is told what keeps it from starting; it starts anew
    /// when he has seen to that.
    /// </summary>
    IEnumerator OpenOwnServer()
    {
        var hasWaited = false;
        while (LoginHub.isServerOwn)
        {
            var opening = Task.Run(static () => WebRequest.serverInside.OpeningAsync());
            while (!opening.IsCompleted) yield return null;
            var result = opening.Result;
            if (hasWaited && result != OpeningResult.InUse) Profile.ReadAgain();
            hasWaited = result == OpeningResult.InUse;
            if (result == OpeningResult.Success) yield break;
            var (term, addition) = result switch
            {
                OpeningResult.BegunAnew => ("Error/HOME/BegunAnew", ""),
                OpeningResult.Restored => ("LETTERS/RESTORED/TEXT", ""),
                OpeningResult.InUse => ("Error/HOME/InUse", ""),
                OpeningResult.NotWritable => (notWritable, $" \"{UserFiles.Folder}\""),
                OpeningResult.TooNew => ("Error/HOME/TooNew", ""),
                _ => ("Error/HOME/Failed", ""),
            };
            var isOpen = result is OpeningResult.BegunAnew or OpeningResult.Restored;
            while (isOpen && LoginHub.ShowMessageBox is null) yield return null;    // this is said only once
            yield return AskToRetry(term, addition);
            if (isOpen) yield break;
            NearServer.Stop();
        }
    }

    static string Setting(string key) => ConfigReader.Instance.GetValue(ClientConstants.SETTING, key);

    /// <summary>Tells the player what is wrong, and goes on once he wants to try again.</summary>
    /// <remarks>While there is no message box yet, this only waits for some seconds.</remarks>
    IEnumerator AskToRetry(string term, string addition = "")
    {
        var before = state;
        state = LauncherState.ELauncherErr;
        if (LoginHub.ShowMessageBox is { } show)
        {
            var answer = new Answer<LoginHub.MessageBoxResult>();
            show(LocalizationHelpers.Translate(term) + addition, LoginHub.MessageBoxLayout.OK_Only, answer.Give);
            yield return answer;
        }
        else yield return Wait.RealSeconds((float)retrySeconds);
        state = before;
    }

    IEnumerator TellOf(string unusableFile) => AskToRetry("SYSTEM/LOAD/WARNING_FAILED", $" \"{unusableFile}\"");

    IEnumerator ReadConfiguration()
    {
        state = LauncherState.EWaitCfgParser;
        while (UnusableFile() is { } file) yield return TellOf(file);
        if (isDebug) LoggerHelper.Unmask();
    }

    /// <summary>
    /// Reads the files that the game is delivered with. The first one that is missing or makes no sense is the answer; null if all are
    /// well.
    /// </summary>
    internal static string? UnusableFile()
    {
        const string config = "config.ini", version = "version.txt";
        if (Content.Text(config) is not { } settings) return config;
        ConfigReader.Instance.Parse(settings);
        if (!PlatformSettings.Instance.ApplyServiceAddresses()) return config;
        var configLanguage = LanguageSettings.CurrentLanguage;
        if (!LanguageSettings.LoadLanguageConfig(configLanguage)) return LanguageSettings.ExtendConfigFile(configLanguage);
        if (Content.Text(version) is not { } text) return version;
        versionSource = new(text.Trim(), "", "");
        LoginHub.Version = versionSource.bigVersion;
        LoggerHelper.Info("This is version " + versionSource.bigVersion);
        return null;
    }

    /// <summary>
    /// Asks the services what has changed since the game was made. If they don't answer soon, the game goes on without them.
    /// </summary>
    IEnumerator AskForRemoteConfiguration()
    {
        state = LauncherState.EWaitRemoteConfig;
        var end = NetClock.Now + replySeconds;
        for (var request = 0; request < mostConfigRequests && NetClock.Now < end; request++)
        {
            var answer = Ask(RemoteConfigurationUrl);
            yield return answer;
            if (answer.value is not { } text || !ServiceReply.TryParse(text, "Remote Config", out var reply)) continue;
            if (reply.GetValueOrDefault("code") is null or "SUCCESS") break;
        }
    }

    static string RemoteConfigurationUrl => ServiceUrl(ClientConstants.CONFIG_OF_REMOTE_CONFIG_URL, "/parameter/info?")
        + $"&bigversion={LoginHub.Version}&devicetype={LoginHub.DeviceType}";

    /// <summary>
    /// The address of a service, as configured or else the usual one, but always at the server where the player signs in.
    /// </summary>
    static string ServiceUrl(string key, string usualPath) =>
        Uri.TryCreate(Setting(key), UriKind.Absolute, out var address)
            ? UrlRewriter.ToAccountHost(address)
            : LoginHub.ServiceAddress + usualPath;

    /// <summary>Asks a service for a text; the answer is null if none comes.</summary>
    static Answer<string?> Ask(string url)
    {
        var answer = new Answer<string?>();
        WWWLoader.Instance.Get(url, request =>
        {
            WWWLoader.Instance.RemoveByUrl(url);
            answer.Give(request.text);
        }, _ => answer.Give(null), (float)replySeconds);
        return answer;
    }

    /// <summary>Registers this device with the account service.</summary>
    IEnumerator StartSdk()
    {
        state = LauncherState.EWaitSdk;
        SocialSdk.Init();
        if (AdSdkService.InitSdk is { } startFilms)
        {
            var areReady = new Answer<bool>();
            startFilms(() => areReady.Give(true));
            yield return areReady;
        }
        for (var failures = 1; ; failures++)
        {
            var ready = new Answer<bool>();
            PlatformSdk.Init(ready.Give);
            yield return ready;
            if (ready.value) yield break;
            if (failures % quietFailures == 0) yield return AskToRetry("Error/TIPS/Network");
            else yield return Wait.RealSeconds((float)retrySeconds);
        }
    }

    IEnumerator LoadTables()
    {
        state = LauncherState.EMoudlePreparing;
        while (true)
        {
            var unusable = new Answer<string?>();
            GameTableManager.Instance.LoadAllTables(unusable.Give);
            yield return unusable;
            if (unusable.value is not { } file) break;
            if (Content.Newer is { } release)
            {
                LoggerHelper.Error($"{file} can't be used, so the game starts again without the data in {release}", isShowStack: false);
                LocalStorage.Refuse(release);
                GameLoop.Restart();
            }
            yield return TellOf(file);
        }
    }

    /// <summary>Signs in and connects, until it works.</summary>
    IEnumerator SignIn()
    {
        while (true)
        {
            state = LauncherState.ELoggingIn;
            var problem = new Answer<string?>();
            yield return TryToSignIn(problem);
            if (problem.value is null) break;
            yield return AskToRetry(problem.value);
        }
        state = LauncherState.EGameRunning;
    }

    /// <param name="problem">Gets the text's key that says why signing in has failed.</param>
    IEnumerator TryToSignIn(Answer<string?> problem)
    {
        const string network = "Error/TIPS/Network", maintenance = "server_maintained_tips1";
        var accounts = AccountManager.Instance;
        var signedIn = new Answer<bool>();
        if (accounts.Current is not null || accounts.InitCurrentAccount()) accounts.SignIn(accounts.Current!, signedIn.Give);
        else signedIn.Give(false);
        yield return signedIn;
        if (accounts.Current is not { signedIn: true } account || ConnectorInfoStore.Current is null)
        {
            problem.Give(Unreachable());
            yield break;
        }

        if (!isDebug)
        {
            var who = string.Create(CultureInfo.InvariantCulture, $"&serverid={account.serverId}&count=0&time=0&aid={account.aid}");
            var gate = Ask(ServiceUrl(ClientConstants.CONFIG_OF_CHECK_SERVER_GATE, "/game/state?")
                + $"{who}&devicetype={LoginHub.DeviceType}&accountType={account.accountType}");
            yield return gate;
            if (!IsOpen(gate.value))
            {
                problem.Give(LoginHub.isServerOwn ? notWritable : maintenance);
                yield break;
            }
        }

        var joined = new Answer<bool>();
        SFSManager.Instance.Connect(joined.Give);
        yield return joined;

        // The server tells by itself who the player is, a moment after the connection stands.
        var end = NetClock.Now + playerSeconds;
        while (joined.value && !isPlayerKnown && NetClock.Now < end) yield return null;
        if (!joined.value || !isPlayerKnown) problem.Give(Unreachable());

        // The game's own server is always there, but on a full disk it lets nobody in.
        static string Unreachable() => LoginHub.isServerOwn && UserFiles.HaveNoRoom ? notWritable : network;
    }

    /// <summary>Whether the game server lets players in.</summary>
    static bool IsOpen(string? reply)
    {
        if (reply is null || ServiceReply.Read(reply, "Check Server", out var data) != ServiceReply.Outcome.Success) return false;
        try { return data.Int("state") == 0; }
        catch (FormatException e)
        {
            LoggerHelper.Error("The server doesn't say whether it lets players in, so nobody joins: " + e.Message, isShowStack: false);
            return false;
        }
    }
}
