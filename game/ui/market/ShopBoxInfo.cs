using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A button that says what something takes now, and asks the server for it. It waits for the answer, so that nothing is paid twice.
/// </summary>
public sealed class ShopBoxInfo : Component
{
    /// <summary>Distance of long words from the ends of the button.</summary>
    const float side = 18;

    Image picture = null!;
    Label words = null!;
    ControlLook look = null!;
    Words ready;
    Film film;
    int wait;
    ShopBoxState pressed;
    bool isEnough, isFilmOn;
    readonly OneRequest request = new();

    /// <summary>Makes the request that buys the thing.</summary>
    [NotCloned] public Func<GameCommand> buy = null!;

    /// <summary>Told what the film has brought.</summary>
    [NotCloned] public Action<AdvertInfoPush>? filmSeen;

    public ShopBoxState state { get; private set; }

    /// <summary>Whether it takes gems now, though it was free or took a key when the player pressed it last.</summary>
    public bool isDearer => state == ShopBoxState.NeedGold && pressed is ShopBoxState.Open or ShopBoxState.NeedProp;

    public UIClickable button => Get<UIClickable>()!;

    /// <summary>Whether the button is the one on its screen that leads on.</summary>
    public bool leads { set => look.leads = value; }

    /// <param name="title">Words before the price.</param>
    public static SceneObject Build(RectTransform place, Func<GameCommand> buy, out ShopBoxInfo box, Words? title = null)
    {
        var letters = place.SizeDelta.Y / 2;
        var made = box = new() { buy = buy, look = new(), words = Lettering.Name(Words.Plain(""), letters) };
        var icon = Marks.Icon(new() { SizeDelta = new(letters * 1.1f) }, "gem");
        box.picture = icon.Get<Image>()!;
        var content = new SceneObject("Price", Place.All())
        {
            new RowLayout { Spacing = 16, Padding = new(side, 0, side, 0), Alignment = new(0.5f) },
        };
        if (title is { } said)
        {
            var label = Lettering.Name(said, letters);
            label.BestFit = false;
            content.Add(new SceneObject("Title", new RectTransform()) { label });
        }
        content.Add(icon);
        content.Add(new SceneObject("Words", new RectTransform()) { box.words });
        var control = Controls.Control("Buy", place, box.look, made.Press, content);
        var press = control.Get<UIClickable>()!;
        press.ignoresHaste = true;
        press.disabledClicked += made.SayWhyNot;
        control.Add(box);
        return control;
    }

    public void ShowPrice(PlayerData player, Thing price)
    {
        var isKey = price.kind == ERewardType.ItemType;
        isEnough = player.CanPay([price]);
        Show(isKey ? ShopBoxState.NeedProp : ShopBoxState.NeedGold, ShowResData.Create(price).icon,
            Words.Plain(isKey ? $"{player.Amount(price)}/{price.count}" : $"{price.count}"));
    }

    public void ShowFree()
    {
        isEnough = true;
        Show(ShopBoxState.Open, null, "FreeOpen");
    }

    /// <summary>Lets the button show a film, which is all that the thing takes.</summary>
    /// <param name="words">Shown while the player need not wait.</param>
    public void ShowFilm(Film film, Words words)
    {
        (this.film, ready, isEnough) = (film, words, true);
        Show(ShopBoxState.AdFree, "film", words);
    }

    /// <summary>Closes the button, because the player has bought all that he may today.</summary>
    public void SellOut() => state = ShopBoxState.SellOut;

    void Show(ShopBoxState state, string? icon, Words said)
    {
        (this.state, wait, words.words) = (state, 0, said);
        words.Colour = isEnough ? Palette.ink : Palette.ember;
        picture.Object.Active = icon is not null;
        if (icon is not null) picture.Sprite = Pictures.Named(icon);
        picture.Colour = state == ShopBoxState.AdFree ? Palette.ink : Colour.White;    // the film's mark has no colours of its own
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var isFilm = state == ShopBoxState.AdFree;
        var left = isFilm && ADManager.TimesLeft(film) > 0 ? ADTimerManager.GetRemainingSeconds(film) : 0;    // no other one comes today
        if (left != wait) words.words = left > 0 ? Words.Plain(ServerClock.Roughly(left * 1000L)) : ready;
        wait = left;
        if (isFilm) picture.Object.Active = wait == 0 && !PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD);    // the time needs its room
        words.Object.Active = words.Value.Length > 0;
        button.disabled = isFilm ? wait > 0 || isFilmOn || !ADManager.Instance.IsAvailable(film)
            : state == ShopBoxState.SellOut || request.isUnderWay;
    }

    void Press()
    {
        pressed = state;
        if (state == ShopBoxState.AdFree)
        {
            isFilmOn = true;
            ADManager.Instance.PlayAd(film, "", OnFilmEnded);
        }
        else if (!isEnough) ShopRechargeDiamondsUIMenu.SayTooFewGems();
        else request.Send(buy());
        OnUpdate();
    }

    void SayWhyNot()
    {
        if (state != ShopBoxState.AdFree || isFilmOn) return;
        TipsManagerUIMenu.Instance.ShowTip(ADManager.TimesLeft(film) == 0 ? "Error/TIPS/NoADTimes" : "UI/Common/PlayAdError");
    }

    void OnFilmEnded(AdvertInfoPush? gift)
    {
        isFilmOn = false;
        if (gift is not null) filmSeen?.Invoke(gift);
    }
}
