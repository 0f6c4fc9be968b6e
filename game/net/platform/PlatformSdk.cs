namespace Varnhold.Skerrywar;

/// <summary>The way to a platform's own services. On a desktop there is no shop, and the account server alone knows the player.</summary>
public static class PlatformSdk
{
    /// <summary>Whether anything can be bought here.</summary>
    public const bool IsPaymentAvailable = false;

    /// <summary>Gets the services ready. They may be asked for again after a failure.</summary>
    public static void Init(Action<bool> onDone)
    {
        LoggerHelper.Info("SDK Init");
        AccountSdk.Initialize(onDone);
    }

    public static void SetUserListeners(
        Action<SdkAccountInfo> signedIn, Action<int> signInFailed, Action<SdkAccountInfo> bound, Action<SdkAccountInfo> switched) =>
        AccountSdk.SetListeners(signedIn, signInFailed, bound, switched);

    /// <summary>Signs in. A listener hears how it went.</summary>
    public static void Login() => AccountSdk.Login();

    /// <summary>Who signed in last on this device.</summary>
    public static SdkAccountInfo GetCurrentUser() => AccountSdk.CurrentAccountInfo();
}
