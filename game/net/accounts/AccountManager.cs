namespace Varnhold.Skerrywar;

/// <summary>Knows whose account is played, and the others that were signed in during this run.</summary>
public sealed class AccountManager : Singleton<AccountManager>
{
    readonly Dictionary<string, AccountRecord> registered = [];

    /// <summary>Heard with the account before when another one is played, or the same has signed in anew.</summary>
    public event Action<AccountRecord?>? accountChanged;

    public AccountRecord? Current { get; private set; }

    /// <summary>Finds the account that was played last.</summary>
    /// <returns>False if there is none.</returns>
    public bool InitCurrentAccount()
    {
        LoggerHelper.Info("InitCurrentAccount");
        try
        {
            var accounts = LoadPlatformAccounts();
            foreach (var account in accounts)
                if (!account.IsEmpty) registered.Add(account.aid, account);
            Current = GetHistory().FirstOrDefault() ?? accounts.FirstOrDefault();
        }
        catch (Exception e)
        {
            LoggerHelper.Error($"Init Current Account Failed. Exception: {e}");
            return false;
        }
        LoggerHelper.Info("InitCurrentAccount " + Current switch
        {
            null => "Find None",
            { IsEmpty: true } => "Success, Current Account is Temp",
            _ => "Success",
        });
        return Current is not null;
    }

    public List<AccountRecord> LoadPlatformAccounts() => [.. PlatformSettings.Instance.Platform!.GetPlatformAccounts().Order()];

    /// <summary>All accounts that signed in during this run, the last one first.</summary>
    public List<AccountRecord> GetHistory() => [.. registered.Values.Order()];

    public void SignIn(AccountRecord account, Action<bool>? onDone)
    {
        var previous = Current;
        previous?.ClearSignedIn();
        Current = account;
        account.SignIn(success =>
        {
            if (success)
            {
                Register(Current);    // the platform may have found that the account is another one
                SaveAccounts();
                accountChanged?.Invoke(previous);
            }
            onDone?.Invoke(success);
        });
    }

    public void SignInByName(string displayName, string credential, Action<bool>? onDone) =>
        SignIn(new("", displayName, credential), onDone);

    public void SetCurrent(AccountRecord account)
    {
        var previous = Current;
        Current = account;
        if (account.serverId >= 0) account.SelectServer(account.serverId);
        accountChanged?.Invoke(previous);
    }

    /// <summary>Lets the current account play on another server.</summary>
    public void SelectServer(int id)
    {
        if (Current is { } account) account.SelectServer(id);
        else LoggerHelper.Error("No Account Logged in yet!");
    }

    public void Register(AccountRecord account)
    {
        if (!account.IsEmpty) registered[account.aid] = account;
    }

    public void SaveAccounts() => PlatformSettings.Instance.Platform?.StoreAccounts(GetHistory());
}
