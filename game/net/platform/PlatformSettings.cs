using System.Globalization;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Which platform the game was made for, as its configuration says, and how prices look there.</summary>
public sealed class PlatformSettings
{
    public static PlatformSettings Instance { get; } = new();

    /// <summary>The platform; none before the player signs in, or if the configuration names an unknown one.</summary>
    public PlatformBase? Platform { get => field.Alive(); private set; }

    static string PlatformName => ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_PLATFORM_NAME);

    /// <summary>Adds the platform to an object that exists for the whole run.</summary>
    public void CreatePlatform(SceneObject host)
    {
        LoggerHelper.Info("init PF " + PlatformName);
        Platform = PlatformName switch
        {
            "Test" => host.Get<PlatformTest>() ?? host.Add<PlatformTest>(),
            "GooglePlay" => host.Get<PlatformGP>() ?? host.Add<PlatformGP>(),
            "AppStore" => host.Get<PlatformIOS>() ?? host.Add<PlatformIOS>(),
            "Huawei" => host.Get<PlatformHuawei>() ?? host.Add<PlatformHuawei>(),
            _ => Platform,
        };
    }

    /// <summary>Tells the sign-in where the account server is: the one that the configuration names, or the one inside the game.</summary>
    /// <returns>False if the configuration makes no sense.</returns>
    public bool ApplyServiceAddresses()
    {
        var device = PlatformName switch { "Test" => "test", "GooglePlay" or "Huawei" => "android", "AppStore" => "ios", _ => null };
        if (device is null) return false;
        var server = ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_ACCOUNT_SERVER).TrimEnd('/');
        if (server.Length == 0) server = NearServer.Origin;
        if (!Uri.TryCreate(server, UriKind.Absolute, out _)) return false;
        LoginHub.ServiceAddress = LoginHub.AccountAddress = server;
        LoginHub.ApplicationId = 1;
        LoginHub.DeviceType = device;
        return true;
    }

    /// <summary>The text before a price, such as "EUR ".</summary>
    public static string GetCurrencyPrefix(int rechargeId) => GetPrice(rechargeId).currency;

    public static string GetPriceText(int rechargeId) => GetPrice(rechargeId).text;

    /// <summary>The store's price if it tells the currency, too, as neither means anything alone; else the table's in dollars.</summary>
    static (string currency, string text) GetPrice(int rechargeId) =>
        Instance.Platform is { } platform && platform.GetProductCurrency(rechargeId) is { Length: > 0 } currency
            && FormatPrice(platform.GetProductPrice(rechargeId)) is { } price
            ? (currency + " ", price) : ("USD ", FormatPrice(Proto.RechargeInfo.Instance.Find(rechargeId)?.DefaultDollarPrice) ?? "0");

    /// <summary>Shortens a price: the larger it is, the fewer digits its end has. None for a text that is no number.</summary>
    public static string? FormatPrice(string? price)
    {
        var plain = CultureInfo.InvariantCulture;
        if (!double.TryParse(price, NumberStyles.Float, plain, out var number)) return null;
        return number switch
        {
            >= 10_000_000 => GameUtils.AbbreviateNumber((long)number, decimals: 2),
            >= 10_000 => Math.Round(number).ToString("0", plain),
            >= 1000 => Numerals.Decimal(number, digits: 1),
            _ => Numerals.Decimal(number, digits: 2),
        };
    }
}
