namespace Varnhold.Skerrywar;

/// <summary>The way to a platform's own services. On a desktop there is no shop, and the account server alone knows the player.</summary>
public static class PlatformSdk
{
    /// <summary>Lets the player pay, and calls back with a number if he has not.</summary>
    /// <param name="orderKey">The game server's name for the order, which the store gives back with its receipt.</param>
    public delegate void Payment(string rechargeId, string orderNumber, string orderKey, Action onPaid, Action<int> onFailed);

    /// <summary>Pays in the platform's store, where there is one.</summary>
    public static Payment? Pay { get; set; }

    /// <summary>A thing's price in the player's money, and that money's letters. Both are asked by the recharge's number.</summary>
    public static Func<string, string>? GetPrice { get; set; }
    public static Func<string, string>? GetCurrency { get; set; }

    /// <summary>All that is sold, for stores that tell it at once: a JSON list of texts, each a JSON object.</summary>
    public static Func<string>? ListProducts { get; set; }

    /// <summary>Tells the store that the player has what he paid for.</summary>
    public static Action<string>? ConsumeOrder { get; set; }

    /// <summary>Gets the services ready. They may be asked for again after a failure.</summary>
    public static void Init(Action<bool> onDone)
    {
        LoggerHelper.Info("SDK Init");
        AccountSdk.Initialize(onDone);
    }

    public static void SetUserListeners(
        Action<SdkAccountInfo> signedIn, Action<int> signInFailed, Action<SdkAccountInfo> bound, Action<SdkAccountInfo> switched) =>
        AccountSdk.SetListeners(signedIn, signInFailed, bound, switched);

    /// <summary>Signs the player in. A listener is told the result.</summary>
    public static void Login() => AccountSdk.Login();

    /// <summary>The account that signed in last on this device.</summary>
    public static SdkAccountInfo GetCurrentUser() => AccountSdk.CurrentAccountInfo();
}
