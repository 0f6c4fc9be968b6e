using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>A platform whose services know the player. It keeps his account up to date with what they say.</summary>
public abstract class SdkPlatform : PlatformBase
{
    const float retrySeconds = 3;

    bool sdkReady;
    Action<bool>? signInCallback;

    public override string ServerListAddress => $"{LoginHub.ServiceAddress}/get/serverlist?aid={Aid}";

    public override string LoginLogAddress => AccountManager.Instance.Current is { } account
        ? string.Create(CultureInfo.InvariantCulture, $"{LoginHub.ServiceAddress}/log/login?aid={Aid}&sid={account.serverId}") : "";

    static string Aid => AccountManager.Instance.Current is { IsEmpty: false } account ? account.aid : "0";

    protected override void OnCreate() => PlatformSdk.Init(OnInitialised);

    void OnInitialised(bool success)
    {
        LoggerHelper.Info("sdkInitListener = " + success);
        if (!success) GameUtils.RunAfterSeconds(this, retrySeconds, () => PlatformSdk.Init(OnInitialised));
        else if (!sdkReady)
        {
            PlatformSdk.SetUserListeners(OnSignedIn, _ => EndSignIn(false), OnBound, OnSwitched);
            sdkReady = true;
        }
    }

    public override List<AccountRecord> GetPlatformAccounts()
    {
        if (AccountRecord.MakeFromLoginResult(PlatformSdk.GetCurrentUser()) is { } account) return [account];
        LoggerHelper.Error("Get GooglePlay Account Failed.");
        return [];
    }

    public override void SignIn(Action<bool> onDone)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            while (!sdkReady) yield return null;
            signInCallback = onDone;
            PlatformSdk.Login();
        }
    }

    void EndSignIn(bool success)
    {
        var callback = signInCallback;
        signInCallback = null;
        callback?.Invoke(success);
    }

    void OnSignedIn(SdkAccountInfo result)
    {
        LoggerHelper.Info(GetType().Name + " UserLoginSuccess");
        if (result is { serverId: >= 0, zone.Length: > 0 })
        {
            var number = result.serverId.ToString(CultureInfo.InvariantCulture);
            var name = result.serverName.Length > 0 ? result.serverName : "Server " + number;
            ServerBook.Instance.CacheServerData(result.serverId, name, result.zone, notRecommended: false);
        }
        Take(result)?.MarkSignedIn(true);
        EndSignIn(AccountManager.Instance.Current is { signedIn: true });
    }

    void OnBound(SdkAccountInfo result)
    {
        Take(result);
        LoginHub.AccountUpdated?.Invoke();
    }

    static void OnSwitched(SdkAccountInfo result)
    {
        LoginHub.AccountUpdated?.Invoke();
        LoginHub.RestartLogin?.Invoke();
    }

    /// <summary>Brings the current account up to date, or makes another one the current one.</summary>
    static AccountRecord? Take(SdkAccountInfo result)
    {
        var manager = AccountManager.Instance;
        if (result.serverId >= 0) PlayerSummary.Ingest(result.userInfo, result.serverId, result.aid);
        if (manager.Current is { } current && current.aid == result.aid) current.UpdateFromLoginResult(result);
        else if (AccountRecord.MakeFromLoginResult(result) is { } account)
        {
            LoggerHelper.Info("Refresh Current Account by Aid Changed, old Aid = "
                + $"{manager.Current?.aid ?? "null"} Logged in Account Aid = {result.aid}");
            manager.SetCurrent(account);
        }
        return manager.Current;
    }
}
