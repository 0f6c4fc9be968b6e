using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A trial store, for developers who try things out: takes the place of a store and of those who show films. It is there only if the
/// configuration asks for it, and only the server inside this game believes it: its key is made anew at each start.
/// </summary>
public sealed class TrialStore : UIScreen
{
    const float filmSeconds = 3;

    /// <summary>The trial store's own money, and how much of it a dollar is.</summary>
    const string currency = "KR";
    const double rate = 10;

    static readonly Lazy<RSA> key = new(static () => RSA.Create(2048));

    ScaleBar progress = null!;

    static bool IsWanted =>
        ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.HAS_TRIAL_STORE) == "1"
        && LoginHub.isServerOwn;

    /// <summary>What the server has to know to believe this store; null if there is none.</summary>
    public static string? PublicKey => IsWanted ? key.Value.ExportSubjectPublicKeyInfoPem() : null;

    /// <summary>The film's screen.</summary>
    public static SceneObject Build()
    {
        var bar = Marks.Bar(Place.InMiddle(600, 30, -160), 0, parts: 3);
        var store = new TrialStore { _wantsBackButton = false, _androidBackButton = false, progress = bar.Get<ScaleBar>()! };
        return Screens.Over("Film", store,
            new SceneObject("Dark", Place.Beyond()) { new RawImage { Colour = Palette.ink } },
            Marks.Mark(Place.InMiddle(240, 240), "film", Palette.paper), bar);
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        ADManager.Instance.StartRoutine(Open());
    }

    IEnumerator Open()
    {
        while (DataManager.Player is null) yield return null;
        if (!IsWanted) yield break;
        var films = PlatformSettings.Instance.Platform is PlatformHuawei ? new HuaweiAdService() : new AdSdkService();
        films.show = (film, context, onEnd) => ADManager.Instance.StartRoutine(Play(film, context, onEnd));
        ADManager.Instance.services.Add(films);
        ADManager.RequestAds(AdRequestTiming.INIT);
        PlatformSdk.Pay = Sell;
        PlatformSdk.GetPrice = static recharge => PriceOf(Find(recharge));
        PlatformSdk.GetCurrency = static _ => currency;
        PlatformSdk.ListProducts = ListProducts;
    }

    static string Sign(string word) =>
        Convert.ToBase64String(key.Value.SignData(Encoding.UTF8.GetBytes(word), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1));

    static RechargeInfoItem Find(string recharge) => Proto.RechargeInfo.Instance.Find(recharge)!;

    /// <summary>Makes prices in another currency than the table's, so that one sees whose they are.</summary>
    static string PriceOf(RechargeInfoItem thing) =>
        (double.Parse(thing.DefaultDollarPrice, CultureInfo.InvariantCulture) * rate).ToString("0.00", CultureInfo.InvariantCulture);

    static string ListProducts() => new JsonArray([.. Proto.RechargeInfo.Instance._table.Select(static thing => JsonValue.Create(
        new JsonObject
        {
            ["id"] = thing.id, ["iosskuid"] = thing.GoogleItemId, ["price"] = PriceOf(thing), ["cnprice"] = thing.DefaultRMBPrice,
            ["currencycode"] = currency,
        }.ToJsonString()))]).ToJsonString();

    /// <param name="thing">Its number in the table, or the store's own name for it.</param>
    static void Sell(string thing, string orderNumber, string orderKey, Action onPaid, Action<int> onFailed)
    {
        var product = Proto.RechargeInfo.Instance.Find(thing)?.GoogleItemId ?? thing;
        var payment = new JsonObject { ["orderId"] = "trial " + Guid.NewGuid(), ["productId"] = product }.ToJsonString();
        onPaid();
        ((StorePlatform)PlatformSettings.Instance.Platform!).ProvideContentWithOrder(new JsonObject
        {
            ["orderId"] = orderNumber, ["orderkey"] = orderKey, ["signature"] = Sign(payment), ["orijson"] = payment,
        }.ToJsonString());
    }

    IEnumerator Play(AdInfoItem film, string context, Action<bool> onEnd)
    {
        OpenMenu();
        for (var start = Time.RealNow; Time.RealNow < start + filmSeconds;)
        {
            progress.Amount = (float)(Time.RealNow - start) / filmSeconds;
            yield return null;
        }
        CloseMenu();
        var word = string.Create(CultureInfo.InvariantCulture, $"{DataManager.Player!.Uuid} {film.number} {ServerClock.NowMs} {context}");
        var form = new WebForm { { "word", word }, { "signature", Sign(word) } };
        ServiceReply.Ask(LoginHub.ServiceAddress + "/film/seen", form, "Report Film", static data => data,
            (_, accepted) => onEnd(accepted is not null));
    }
}
