using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>A chest in the market: what it mostly holds, and what it takes to open it now.</summary>
public sealed class ShopTreasureChestInfo : Component
{
    const float width = 432, height = 848, inner = 352, cell = 96;
    const int shownKinds = 3;

    /// <summary>The chest that opens for a film, and for nothing else.</summary>
    public const int barrel = 3;

    static readonly Colour[] partColours = [Palette.lamp, Palette.oldPaper, Palette.shadedPaper];

    /// <summary>The commonest things, with their chances.</summary>
    readonly IconAndText kinds = new() { images = new Image[shownKinds], terms = new Label[shownKinds] };

    readonly ScaleBar[] parts = new ScaleBar[shownKinds];
    readonly SceneObject[] edges = new SceneObject[shownKinds];
    Label wait = null!, luck = null!;
    SceneObject news = null!;
    int seconds, luckySeconds;
    (bool areLucky, LanguageName language) shownChances;

    public int chest { get; private set; }

    public DrawCardPoolInfo? pool => DataManager.Player?.chests.GetValueOrDefault(chest);

    public ShopBoxInfo box = null!;

    /// <summary>Tells all that the chest can hold.</summary>
    public IUINavigable? chances => Object.Child("Chances")!.Get<IUINavigable>();

    public static SceneObject Build(int chest, string picture, Action<ShopTreasureChestInfo> showChances)
    {
        var card = new ShopTreasureChestInfo
        {
            chest = chest,
            wait = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.softInk, TextAlignment.MiddleCentre),
            luck = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.paper, TextAlignment.MiddleCentre),
        };
        var button = ShopBoxInfo.Build(At(700, inner, 104), () => card.Draw(time: 1), out card.box);
        card.box.filmSeen = gift => ShopDrawCardUIMenu.instance.Show(card, gift.RewardList, time: 1);
        card.news = Marks.News(Place.AtRight(-8, -16, 46, 46));
        button.Add(card.news);
        return new("Chest " + chest, new RectTransform { SizeDelta = new(width, height) })
        {
            card, Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            new LayoutElement { PreferredSize = new(width, -1), FlexibleSize = new(1, -1) },
            new SceneObject("Name", At(40, inner, 70)) { Lettering.Name($"MARKET/CHEST/{chest}", 50) },
            Marks.Icon(At(98, 300, 300), picture),
            new SceneObject("Luck", At(368, inner, 50))
            {
                Panels.Badge(), new SceneObject("Words", Place.Between(20, 20)) { card.luck }, new TallPlace(At(366, width - 24, 56)),
            },
            card.BuildChances(() => showChances(card)),
            new SceneObject("Wait", At(644, inner, 44)) { card.wait },
            button,
        };
    }

    static RectTransform At(float top, float width, float height) =>
        Place.InMiddle(width, height, up: (ShopTreasureChestInfo.height - height) / 2 - top);

    /// <summary>Three cells, their chances in figures and as a bar. A press tells all of them.</summary>
    SceneObject BuildChances(Action press)
    {
        const float gap = (inner - shownKinds * cell) / (shownKinds - 1), barTop = 158, bar = 26;
        var look = new ControlLook { relief = default };
        var content = new SceneObject("Kinds", Place.All()) { kinds };
        var scale = new SceneObject("Bar", Place.At(0, barTop, inner, bar));
        for (var i = 0; i < shownKinds; i++)
        {
            var picture = Marks.Icon(Place.All(16), "coin");
            (kinds.images[i], kinds.terms[i]) = (picture.Get<Image>()!, Lettering.Name(Words.Plain(""), 38));
            content.Add(new SceneObject("Kind", Place.At(i * (cell + gap), 0, cell, cell)) { Panels.Cell(), picture });
            content.Add(new SceneObject("Chance", Place.At(i * (cell + gap) - gap / 2, cell + 4, cell + gap, 52)) { kinds.terms[i] });
        }
        for (var i = shownKinds - 1; i >= 0; i--)    // a longer one lies below those before it
        {
            parts[i] = new() { Colour = Colour.Clear, FillColour = partColours[i], CatchesPointer = false };
            scale.Add(new SceneObject("Part", Place.All()) { parts[i] });
        }
        for (var i = 0; i < shownKinds; i++)
        {
            edges[i] = new("Edge", new RectTransform { SizeDelta = new(4, 0) })
            {
                new RawImage { Colour = Palette.ink, CatchesPointer = false },
            };
            scale.Add(edges[i]);
        }
        scale.Add(new SceneObject("Rim", Place.All())
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 5, LineColour = Palette.ink, CatchesPointer = false },
        });
        content.Add(scale);
        var control = Controls.Control("Chances", At(424, inner, barTop + bar), look, press, content);
        look.face.Radius = Panels.smallRadius;
        return control;
    }

    protected override void OnStart() => ShopContainerManager.Watch(chest, news);

    void ShowChances(bool isLucky)
    {
        if (shownChances == (isLucky, LocalizationHelpers.CurrentLanguage)) return;
        shownChances = (isLucky, LocalizationHelpers.CurrentLanguage);
        var commonest = ChestContent.Commonest(chest, shownKinds, isLucky);
        var sum = 0f;
        for (var i = 0; i < shownKinds; i++)
        {
            var (picture, chance) = i < commonest.Count ? commonest[i] : default;
            sum += chance;
            kinds.images[i].Sprite = Pictures.Named(picture ?? "");
            kinds.terms[i].Value = Numerals.Percent(chance);    // the list tells it to a hair
            parts[i].Amount = sum;
            var place = (RectTransform)edges[i].Transform;
            (place.AnchorMin, place.AnchorMax) = (new(sum, 0), new(sum, 1));
            edges[i].Active = sum < 0.99f;
        }
    }

    public void ShowPool(PlayerData player)
    {
        seconds = ServerClock.SecondsUntil(pool!.NextFreeTime);
        if (chest == barrel) box.ShowFilm(Film.Barrel, "FreeOpen");
        else if (seconds == 0) box.ShowFree();
        else box.ShowPrice(player, PriceOf(player, time: 1));
        TellTimes();
    }

    /// <summary>A key, if the player has one, else gems.</summary>
    /// <param name="time">1 for the first one in a row.</param>
    public Thing PriceOf(PlayerData player, int time) =>
        player.CanPay([Prices.KeyTo(chest)]) ? Prices.KeyTo(chest) : Prices.OfChest(chest, time);

    /// <summary>When the next chest is free, or how many films are left today.</summary>
    void TellTimes()
    {
        wait.words = chest == barrel ? ShopResourceInfo.TimesLeft(ADManager.TimesLeft(Film.Barrel))
            : seconds > 0 ? new Words("UI/Shop/Time").With("Timer", ServerClock.Roughly(seconds * 1000L)) : Words.Plain("");
        luckySeconds = LuckySeconds;
        var isLucky = luckySeconds > 0;
        luck.Object.Parent!.Active = chest != barrel;    // who has never opened a chest learns here that there is luck
        luck.Object.Parent.Get<RoundedBox>()!.Colour = isLucky ? Palette.ink : Colour.Clear;
        luck.Colour = isLucky ? Palette.paper : Palette.softInk;
        ShowChances(luckySeconds > 0);
        luck.words = LuckWords;
    }

    /// <summary>How long the next chest is still a better one.</summary>
    public int LuckySeconds =>
        pool is not { SeniorDrawCount: 1 } ? 0 : ServerClock.SecondsUntil(pool.LastDrawTime + ConfigInfo.Of(Setting.Luck)[0] * 1000L);

    /// <summary>Says how long the better luck lasts, or how many chests it is away.</summary>
    public Words LuckWords => LuckySeconds is > 0 and var left
        ? new Words("UI/Shop/Tips3").With("1", ServerClock.Roughly(left * 1000L)) : new Words("UI/Shop/Tips2").With("Count", "1");

    protected override void OnUpdate()
    {
        if (pool is null) return;
        var left = ServerClock.SecondsUntil(pool.NextFreeTime);
        if (left == seconds && luckySeconds == LuckySeconds) return;
        if (left == 0 && seconds > 0) DataManager.changes++;    // all dots and the lamp follow
        seconds = left;
        TellTimes();
    }

    /// <summary>The request for what is in the chest, which is then shown.</summary>
    /// <param name="time">1 for the first one in a row.</param>
    public DrawCardCommand Draw(int time)
    {
        var isWithKey = time == 1 && box.state == ShopBoxState.NeedProp;
        return new(chest, time) { callback = reply => ShowContent(reply, time, isWithKey) };
    }

    void ShowContent(DrawCardResponse reply, int time, bool isWithKey)
    {
        if (DataManager.Player is { } player) ShowPool(player);
        // he knows now what keys are for
        if (chest == 1 && isWithKey) StoredPreferences.SetString(PlayerPrefKey.FirstHasGoldKey, "True");
        ShopDrawCardUIMenu.instance.Show(this, reply.RewardList, time);
    }
}
