using System.Security.Cryptography;
using System.Text;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Talks with the account server: makes this device known to it and signs the player in.</summary>
/// <remarks>On a desktop no store vouches for the player, so each is a guest, whom the server knows by his device.</remarks>
public static class AccountSdk
{
    /// <summary>Key of the last sign-in, which is stored as "device|type|aid|uid".</summary>
    const string cachedAccountKey = "_Cached_AccountData_";

    public const string Anonymous = "Anonymous", Firebase = "firebase";

    static readonly List<Action<bool>> pending = [];
    static string deviceId = "", accountType = Anonymous, aid = "", uid = "", token = "";
    static bool isNew, initialised, initialising;

    static Action<SdkAccountInfo>? loginListener, bindListener, switchListener;
    static Action<int>? loginFailedListener;

    /// <summary>Forgets everything, as if the program had just started.</summary>
    internal static void Reset()
    {
        pending.Clear();
        (deviceId, accountType, aid, uid, token) = ("", Anonymous, "", "", "");
        isNew = initialised = initialising = false;
        (loginListener, loginFailedListener, bindListener, switchListener) = (null, null, null, null);
    }

    public static void SetListeners(
        Action<SdkAccountInfo> login, Action<int> loginFailed, Action<SdkAccountInfo> bind, Action<SdkAccountInfo> change) =>
        (loginListener, loginFailedListener, bindListener, switchListener) = (login, loginFailed, bind, change);

    public static SdkAccountInfo CurrentAccountInfo() => new(aid, uid, accountType, isNew, token, "", deviceId);

    /// <summary>Makes the device known to the account server, unless that is done. All who ask meanwhile get the same answer.</summary>
    public static void Initialize(Action<bool> onDone)
    {
        if (initialised)
        {
            onDone(true);
            return;
        }
        pending.Remove(onDone);
        pending.Add(onDone);
        if (initialising) return;
        initialising = true;

        ReadCachedAccount();
        var isKnown = deviceId.Length > 0;
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "devicetype", LoginHub.DeviceType },
            { "deviceid", isKnown ? deviceId : Md5Hex(Guid.NewGuid().ToString()) }, { "newdevice", isKnown ? "0" : "1" },
        };
        ServiceReply.Ask(LoginHub.ServiceAddress + "/account/init?", form, "Init SDK", data => data.Text("deviceId"), (outcome, given) =>
        {
            if (given is not null && (!isKnown || accountType == Anonymous))
            {
                deviceId = given;
                WriteCachedAccount();
            }
            EndInitialisation(given is not null);
        });
    }

    static void EndInitialisation(bool success)
    {
        initialising = false;
        initialised = success;
        if (success) LoggerHelper.Info("SDK Init Success.");
        Action<bool>[] waiting = [.. pending];
        pending.Clear();
        foreach (var onDone in waiting) onDone(success);
    }

    /// <summary>Signs the player in. One of the listeners is told the result.</summary>
    public static void Login()
    {
        LoggerHelper.Info("Sdk Login");
        accountType = Anonymous;
        AccountLogin(isRepeated: false);
    }

    static void AccountLogin(bool isRepeated)
    {
        var usedDevice = deviceId;
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "devicetype", LoginHub.DeviceType }, { "deviceid", deviceId },
            { "accounttype", accountType }, { "token", "" }, { "email", Anonymous }, { "nickname", "" },
            { "providers", "" }, { "bigversion", LoginHub.Version },
        };
        var url = LoginHub.AccountAddress + "/account/login?";
        ServiceReply.Ask(url, form, "SDK Login", data => ReadLogin(data, usedDevice), (outcome, account) =>
        {
            if (outcome == ServiceReply.Outcome.Refused && !isRepeated)
            {
                AccountLogin(isRepeated: true);
                return;
            }
            if (account is not null) loginListener?.Invoke(account);
            else loginFailedListener?.Invoke((int)outcome);
        });
    }

    static SdkAccountInfo ReadLogin(Members data, string usedDevice)
    {
        var server = data.Object("serverInfo");
        var isMade = data.Int("isNew") == 1;
        var account = new SdkAccountInfo(
            data.Digits("aid"), data.Digits("uid"), accountType, isMade, data.Text("token"), Anonymous, usedDevice)
        {
            serverId = server.Int("id"), zone = server.Text("zone"), serverName = server.Text("name"), serverState = server.Int("state"),
        };
        PlatformBase.CacheConnectInfo(data.List("connectInfo"));
        LoggerHelper.Info($"ServerId:{account.serverId} ServerName {account.serverName} Zone: {account.zone}");
        deviceId = data.Text("deviceId");
        Remember(account);
        return account;
    }

    /// <summary>Links the guest's account with one of another kind.</summary>
    /// <param name="proof">Proof of the other account, from the service that the player has signed in to.</param>
    public static void RequestBinding(string proof, string type) =>
        Change("/binding?", new() { { "aid", aid }, { "accounttype", type }, { "token", proof } }, "SDK Bind Account", bindListener,
            data => new(aid, uid, data.Text("accounttype"), false, data.Text("token"), "", deviceId));

    /// <summary>Lets the player sign in to the social network, and links the guest's account with the one he has there.</summary>
    public static void BindSocialAccount() => SocialSession.Login((success, proof) =>
    {
        if (success) RequestBinding(proof, Firebase);
    });

    /// <summary>Goes on with another account.</summary>
    public static void RequestAccountSwitch(string proof, string type) =>
        Change("/replaceAccount?", new() { { "accounttype", type }, { "token", proof } }, "SDK Switch Account", switchListener, data =>
        {
            if (!ServiceReply.TryParse(data.Text("serverInfo"), "SDK Switch Account", out var server))
                throw new FormatException("it names no server");
            var newToken = data.ContainsKey("token") ? data.Text("token") : token;
            return new(data.Digits("aid"), data.Digits("uid"), type, false, newToken, "", deviceId)
            {
                serverId = server.Int("serverId"), zone = server.Text("zone"), serverName = server.Text("name"),
                serverState = server.Int("state"), userInfo = server.Text("userInfo"),
            };
        });

    static void Change(string path, WebForm form, string task, Action<SdkAccountInfo>? listener, Func<Members, SdkAccountInfo> read)
    {
        LoadingManager.Instance.PushRequest(LoadingReason.SDK_PROGRESS);
        ServiceReply.Ask(LoginHub.AccountAddress + path, form, task, read, (_, account) =>
        {
            LoadingManager.Instance.RemoveRequests(LoadingReason.SDK_PROGRESS);
            if (account is null) return;
            Remember(account);
            listener?.Invoke(account);
        });
    }

    static void Remember(SdkAccountInfo account)
    {
        (aid, uid, accountType, isNew, token) = (account.aid, account.uid, account.accountType, account.isNew, account.token);
        WriteCachedAccount();
    }

    static void ReadCachedAccount()
    {
        var fields = Settings.GetText(cachedAccountKey).Split('|');
        deviceId = fields[0];
        accountType = Field(1) is { Length: > 0 } type ? type : Anonymous;
        (aid, uid) = (Field(2), Field(3));

        string Field(int index) => index < fields.Length ? fields[index] : "";
    }

    static void WriteCachedAccount() =>
        Settings.Set(cachedAccountKey, aid.Length == 0 ? $"{deviceId}|{accountType}" : $"{deviceId}|{accountType}|{aid}|{uid}");

    static string Md5Hex(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
