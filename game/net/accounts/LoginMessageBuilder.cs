using System.Globalization;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Builds the message that logs the player in to a game server, and remembers which of the account's players it was.</summary>
public sealed class LoginMessageBuilder
{
    public Login login { get; }

    /// <exception cref="InvalidOperationException">There is no account yet.</exception>
    public LoginMessageBuilder()
    {
        var account = AccountManager.Instance.Current;
        if (!long.TryParse(account?.aid, CultureInfo.InvariantCulture, out var aid))
            throw new InvalidOperationException("There is no account to log in with");
        var server = ServerBook.Instance.GetSortedServerData().Find(s => s.id == account!.serverId);
        login = new()
        {
            DeviceId = account!.deviceId, Aid = aid, Token = account.token, ServerId = account.serverId,
            Pf = PlatformSettings.Instance.Platform!.PlatformName,
            Uid = server?.SelectRole(account.aid)?.uid ?? 0,
            Version = LoginHub.Version, VersionCode = LoginHub.VersionCode,
            Language = (int)LanguageSettings.CurrentLanguage,
        };
        LastPlayers.Remember(account.aid, account.serverId, login.Uid);
    }
}
