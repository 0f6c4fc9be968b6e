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

    /// <summary>Where the server says what data it has.</summary>
    public string infoUrl = "";

    /// <summary>Called when the game can go on, with new data or without.</summary>
    public Action? onFinished;

    VersionManager manager = null!;
    VersionState currentState = VersionState.INIT;
    double start, waitStart;
    float progress;
    bool isAsking;

    protected override void OnStart()
    {
        start = NetClock.Now;
        LoginHub.LeaveLoading = Finish;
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
        (progress, waitStart) = (0, NetClock.Now);
        manager = new(infoUrl);
        manager.StartCheck();
    }

    void Finish()
    {
        Destroy();
        onFinished?.Invoke();
    }

    protected override void OnUpdate()
    {
        var entered = currentState != manager.CurrentState;
        currentState = manager.CurrentState;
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
            case VersionState.GET_REMOTE_VERSION_DETAIL or VersionState.DOWNLOAD_NECESSARY:
                Show("VERSION_MSG_VERSION_XML_START");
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
                if (entered) waitStart = NetClock.Now;
                Show("VERSION_MSG_GAME_SERVER_UPDATING");
                if (NetClock.Now - waitStart > serverSeconds) Restart();
                break;
            case VersionState.RESTART_APP:
                AskToStartAgain();
                break;
            case VersionState.UPDATE_FINISH:
                Show("VERSIONUP_MSG_VERSIONUP_FINISH");
                manager.UseRelease();
                Finish();
                break;
        }
    }

    static string Text(string key) => ConfigReader.Instance.GetValue(ClientConstants.MESSAGE, key);

    void Show(string key, params object[] values)
    {
        if (NetClock.Now - start <= quietSeconds) return;
        LoginHub.ShowLoadingStatus?.Invoke(string.Format(CultureInfo.InvariantCulture, Text(key), values));
    }

    void ShowDownload(long done, long total)
    {
        const double megabyte = 1 << 20;
        var now = total == 0 ? 1 : Math.Min(1, (float)done / total);
        progress = Math.Max(progress, now);    // a file that has to come again takes nothing back
        Show("VERSION_MSG_VERSION_LOADING", Megabytes(progress * total), Megabytes(total));
        LoginHub.SetLoadingProgress?.Invoke(progress);

        static string Megabytes(double bytes) => Numerals.Decimal(bytes / megabyte, digits: 2);
    }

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
            else Finish();
        });
    }

    void AskToStartAgain()
    {
        if (isAsking || LoginHub.ShowMessageBox is not { } show) return;
        isAsking = true;
        LoginHub.ShowLoadingStatus?.Invoke("");
        show(Text("CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE"), LoginHub.MessageBoxLayout.OK_Only,
            static _ => GameLoop.RestartAsked = GameLoop.QuitAsked = true);
    }
}
