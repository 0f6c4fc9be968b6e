using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>
/// Shows the player how the game's data is brought up to date, and asks him where that needs him. He can always go on with what is there.
/// </summary>
public sealed class VersionUpBehaviour : Component
{
    /// <summary>Work that is done sooner is not worth a word.</summary>
    const double quietSeconds = 0.5;

    const double serverSeconds = 60;

    const float lastWordSeconds = 1;

    /// <summary>How much cargo is stowed when each phase of that begins.</summary>
    static readonly float[] phaseStarts = [0, 0.15f, 0.45f, 0.75f];

    /// <summary>Where the server says what data it has.</summary>
    public string infoUrl = "";

    /// <summary>Called when the game can go on, with new data or without.</summary>
    public Action? onFinished;

    VersionManager manager = null!;
    VersionState currentState = VersionState.INIT;
    double start;

    /// <summary>Since when the player waits for the present state to end.</summary>
    double waitStart;

    float progress;
    bool isAsking;

    protected override void OnStart()
    {
        start = NetClock.Now;
        LoginHub.LeaveLoading = Leave;
        Restart();
    }

    protected override void OnDestroy()
    {
        manager?.Dispose();
        LoginHub.LeaveLoading = null;
        LoginHub.ShowLoadingStatus?.Invoke("");
    }

    void Restart()
    {
        manager?.Dispose();
        currentState = VersionState.INIT;
        manager = new(infoUrl);
        manager.StartCheck();
    }

    /// <summary>Lets the player go on with what is there.</summary>
    void Leave()
    {
        Destroy();
        onFinished?.Invoke();
    }

    /// <summary>Lets the player go on with the new data. What he can do without for now comes meanwhile.</summary>
    IEnumerator Finish()
    {
        var remaining = manager.UseRelease();
        LoginHub.LeaveLoading = static () => LoginHub.ShowLoadingStatus?.Invoke("");
        onFinished?.Invoke();
        if (manager.TotalBytes > 0)
        {
            Show("VERSIONUP_MSG_VERSIONUP_FINISH");
            yield return Wait.RealSeconds(lastWordSeconds);
        }
        LoginHub.ShowLoadingStatus?.Invoke("");
        while (!remaining.IsCompleted) yield return null;
        Destroy();
    }

    protected override void OnUpdate()
    {
        if (manager.CurrentState != currentState) (currentState, waitStart, progress) = (manager.CurrentState, NetClock.Now, 0);
        switch (currentState)
        {
            case VersionState.ERROR:
                Ask(manager.CurrentError switch
                {
                    VersionError.NETWORK_ERROR => "VERSION_MSG_VERSION_LOADING_RETRY",
                    VersionError.SDCARD_FULL => "VERSION_MSG_VERSION_FILE_NO_SAVE",
                    _ => "VERSION_MSG_VERSION_FILE_FAIL",
                }, Restart);
                break;
            case VersionState.INIT_WAIT:
                Show("VERSION_MSG_VERSION_LOADING_INIT");
                break;
            case VersionState.GET_REMOTE_VERSION:
                Show("VERSIONUP_MSG_DOWN_VERSION_FILE");
                break;
            case VersionState.GET_REMOTE_VERSION_DETAIL:
                Show("VERSION_MSG_VERSION_XML_START");
                break;
            case VersionState.RELEASE_INTERNAL_RES_LOOP:
                ShowRelease(manager.GetReleaseProgress());
                break;
            case VersionState.DOWNLOAD_NECESSARY_LOOP:
                ShowDownload(manager.DownloadedBytes, manager.TotalBytes);
                break;
            case VersionState.BIG_VERSION_UPDATE:
                Ask("VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE", manager.RemoteDownloadUrl.Length == 0 ? null : () =>
                {
                    GameUtils.OpenUrl(manager.RemoteDownloadUrl);
                    Restart();
                });
                break;
            case VersionState.WAIT_SERVER_UPDATE:
                Show("VERSION_MSG_GAME_SERVER_UPDATING");
                if (NetClock.Now - waitStart > serverSeconds) Restart();
                break;
            case VersionState.RESTART_APP:
                AskToStartAgain();
                break;
            case VersionState.UPDATE_FINISH:
                Enabled = false;
                StartRoutine(Finish(), whileOff: true);
                break;
        }
    }

    static string Text(string key) => ConfigReader.Instance.GetValue(ClientConstants.MESSAGE, key);

    void Show(string key, params object[] values)
    {
        if (NetClock.Now - start <= quietSeconds) return;
        LoginHub.ShowLoadingStatus?.Invoke(string.Format(CultureInfo.InvariantCulture, Text(key), values));
    }

    /// <summary>Shows how the files that lie here already are taken over. Mostly that is done sooner than said.</summary>
    void ShowRelease((int released, int total) files)
    {
        if (NetClock.Now - waitStart <= quietSeconds) return;
        var (words, done) = PhaseOf(Text("VERSION_MSG_UNZIP_BUNDLE_TIPS"), files.total == 0 ? 1 : (float)files.released / files.total);
        LoginHub.ShowLoadingStatus?.Invoke(words);
        SetProgress(done);
    }

    /// <summary>Each phase has words of its own, and fills the bar anew.</summary>
    /// <param name="tips">The words of all phases. If there are more or fewer of them, they stand there as a whole.</param>
    internal static (string words, float done) PhaseOf(string tips, float done)
    {
        var words = tips.Split("@#@", StringSplitOptions.RemoveEmptyEntries);
        if (words.Length != phaseStarts.Length) return (tips, done);
        var phase = Array.FindLastIndex(phaseStarts, start => start <= done);
        var (start, end) = (phaseStarts[phase], phase + 1 < phaseStarts.Length ? phaseStarts[phase + 1] : 1);
        return (words[phase], (done - start) / (end - start));
    }

    void ShowDownload(long done, long total)
    {
        const double megabyte = 1 << 20;
        var now = total == 0 ? 1 : Math.Min(1, (float)done / total);
        progress = Math.Max(progress, now);    // a file that has to come again takes nothing back
        Show("VERSION_MSG_VERSION_LOADING", Megabytes(progress * total), Megabytes(total));
        SetProgress(progress);

        static string Megabytes(double bytes) => Numerals.Decimal(bytes / megabyte, digits: 2);
    }

    static void SetProgress(float done) => LoginHub.SetLoadingProgress?.Invoke(done);

    /// <summary>Asks once, as soon as there are dialogs, whether to do something about it or to play with what is there.</summary>
    /// <param name="goOn">What can be done; null if nothing can.</param>
    void Ask(string key, Action? goOn)
    {
        if (isAsking || LoginHub.ShowMessageBox is not { } show) return;
        isAsking = true;
        LoginHub.ShowLoadingStatus?.Invoke("");
        show(Text(key), goOn is null ? LoginHub.MessageBoxLayout.OK_Only : LoginHub.MessageBoxLayout.Left_Right, answer =>
        {
            isAsking = false;
            if (answer == LoginHub.MessageBoxResult.OK && goOn is not null) goOn();
            else Leave();
        });
    }

    void AskToStartAgain()
    {
        if (isAsking || LoginHub.ShowMessageBox is not { } show) return;
        isAsking = true;
        LoginHub.ShowLoadingStatus?.Invoke("");
        show(Text("CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE"), LoginHub.MessageBoxLayout.OK_Only,
            static _ => GameLoop.Restart());
    }
}
