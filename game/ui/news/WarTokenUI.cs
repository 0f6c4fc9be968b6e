using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The trail of the season: a way from stop to stop, on which a ship sails on with each raider who is driven off.</summary>
public sealed class WarTokenUI : Component
{
    public const float width = 2064, height = 280, line = 139;
    const float left = 430, edge = 18, start = 60, ship = 84;

    /// <summary>How much lower the way lies when there is nothing below it.</summary>
    const float lower = 40;

    readonly OneRequest request = new();
    readonly Label m_TimerText = Lettering.Plain(default, Lettering.note, Palette.softInk), m_priceText = Lettering.Name(default);
    readonly RectTransform content = new() { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = new(0, 0.5f) };
    readonly RectTransform behind = Place.At(0, line - 4, 0, 8), boat = Place.At(0, line - ship * 0.84f, ship, ship);
    readonly RectTransform mist = Place.All();
    readonly ScrollView m_ItemScrollRect = new() { Vertical = false };
    Rows<WarTokenUIMenuRewardItem> rows = null!;
    SceneObject m_BuyHighObj = null!, all = null!, way = null!;
    float shipAt;
    bool isPaying;

    /// <summary>Whether the pass can be bought, or has been.</summary>
    internal static bool HasPass => PlatformSdk.Pay is not null || PlayerData.HasSeniorPass;

    public static SceneObject Build(out WarTokenUI trail)
    {
        var made = trail = new();
        var ahead = Marks.Dashes(Place.AcrossTop(0, line - 4, 8));
        ahead.Get<SimpleCurve>()!.Colour = Palette.ink;
        var stops = new SceneObject("Stops", Place.All()) { new RowLayout { Padding = new(start, 0, 0, 0) } };
        made.rows = new(stops, () => WarTokenUIMenuRewardItem.Build(made.Take));
        made.m_ItemScrollRect.Content = made.content;
        made.m_BuyHighObj = Controls.Control("Pass", Place.At(50, 160, 260, 88), new ControlLook(), made.BuySeniorPass,
            Marks.Mark(RectTransform.At(new(0, 0.5f), new(40), new(34, 0)), "lock"),
            new SceneObject("Price", Place.Between(84, 30)) { made.m_priceText });
        made.all = Controls.Control("All gifts", Place.At(50, 160, 88, 88), new ControlLook(),
            static () => WarTokenUIMenu.instance.OpenMenu(), Marks.Icon(new RectTransform { SizeDelta = new(60) }, "chest-gold"));
        made.way = new("Way", Place.Between(left, edge, 14))
        {
            new RectMask(), new EmptyGraphic(), made.m_ItemScrollRect, new UIMenuFocusScroller(),
            new SceneObject("Sea", made.content)
            {
                ahead, new SceneObject("Behind", made.behind) { new RoundedBox { Colour = Palette.ink, CatchesPointer = false } },
                Marks.Icon(made.boat, "ship-own"), stops,
            },
            ScrollFade.Build(made.m_ItemScrollRect, made.mist),
        };
        return new("Trail", new RectTransform { SizeDelta = new(width, height) })
        {
            made, Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            Panels.Title("UI/WarToken/WarToken", left - 70, 50),
            new SceneObject("Time", Place.At(50, 100, left - 70, 46)) { made.m_TimerText }, made.m_BuyHighObj, made.all,
            made.way,
        };
    }

    /// <summary>The first stop whose gifts can be taken.</summary>
    public WarTokenUIMenuRewardItem? Reached { get; private set; }

    /// <summary>Lets the button of one stop have the lamp's colour.</summary>
    public void Lead(WarTokenUIMenuRewardItem? leading)
    {
        foreach (var stop in Object.AllBelow<WarTokenUIMenuRewardItem>()) stop.leads = stop == leading;
    }

    public void Show(PlayerData player)
    {
        var levels = player.GetWarTokenLevels();
        Reached = null;
        rows.Show(levels, static level => level.Level, (stop, level) =>
        {
            stop.Show(level, HasPass);
            if (level is { Reached: true, Received: false }) Reached ??= stop;
        });
        var place = (RectTransform)way.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { Y = HasPass ? 0 : -lower };
        mist.OffsetMin = new(0, 8 - place.AnchoredPosition.Y);    // stays within the sheet
        content.SizeDelta = new(start + levels.Count * WarTokenUIMenuRewardItem.width, 0);
        shipAt = ShipPlace(player);
        behind.SizeDelta = new(shipAt, 8);
        behind.AnchoredPosition = new(shipAt / 2, behind.AnchoredPosition.Y);
        boat.AnchoredPosition = new(shipAt, boat.AnchoredPosition.Y);

        m_TimerText.words = new Words("UI/WarToken/ActivityTimer")
            .With("Timer", ServerClock.Roughly(ServerClock.MsUntil(player.warTokenEndTime)));
        m_BuyHighObj.Active = HasPass && !PlayerData.HasSeniorPass;
        var corner = (RectTransform)all.Transform;
        corner.AnchoredPosition = corner.AnchoredPosition with { X = m_BuyHighObj.Active ? 370 : 94 };
        if (m_BuyHighObj.Active)
        {
            const int pass = Recharges.seasonPass;
            m_priceText.words = Words.Plain(PlatformSettings.GetCurrencyPrefix(pass) + PlatformSettings.GetPriceText(pass));
        }
    }

    /// <summary>Between two stops the ship shows how far the next one is. It never hides one.</summary>
    static float ShipPlace(PlayerData player)
    {
        const float nearest = 0.36f, way = 0.26f;
        var (level, next) = (player.FindWarTokenLevel(player.warTokenLevel), player.FindWarTokenLevel(player.warTokenLevel + 1));
        var from = level?.NeedExp ?? 0;
        var done = next is null ? 0 : Math.Clamp((player.warTokenExp - from) / Math.Max(1f, next.NeedExp - from), 0, 1);
        return Math.Max(start * 0.8f, start + (player.warTokenLevel - 0.5f + nearest + way * done) * WarTokenUIMenuRewardItem.width);
    }

    /// <summary>Moves the way so that the ship is in the middle. The screen has just been opened.</summary>
    public void GoToShip()
    {
        isPaying = false;    // a payment that nobody ended isn't waited for any longer
        var window = width - left - edge;
        m_ItemScrollRect.HorizontalPosition = Math.Clamp((shipAt - window / 2) / (content.SizeDelta.X - window), 0, 1);
    }

    void Take(WarTokenLevel level) =>
        request.Send(new ReceiveBattleTokenRewardCommand(level.Level) { callback = static _ => UiSounds.Post("UI/Trail/Stop") });

    void BuySeniorPass()
    {
        if (!isPaying) MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, "UI/WarToken/HighRewardTips1", Pay);
    }

    /// <summary>Orders the pass, but not again while the first payment is under way.</summary>
    void Pay()
    {
        if (isPaying) return;
        isPaying = true;
        new CreateOrderCommand(Recharges.seasonPass, (_, _) => isPaying = false) { onFailure = _ => isPaying = false }.Send();
    }
}
