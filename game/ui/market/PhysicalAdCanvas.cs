using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Bread: more of it, for gems or for a film. The oven bakes it for nothing, only slower.</summary>
public sealed class PhysicalAdCanvas : PlayerScreen
{
    const float width = 1280, narrow = 860, height = 740, button = 400;

    /// <summary>What the bar of watched films adds to the card.</summary>
    const float barHeight = 120;

    /// <summary>
    /// How far below the card's middle the offers stand, without that bar and with it, and how much lower the card is then.
    /// </summary>
    const float offersBelow = 125, offersOverBar = 50, cardBelow = 44;

    Label bought = null!, given = null!;
    ShopBoxInfo gems = null!, films = null!;
    UIClickable close = null!;
    Label filmsLeft = null!;
    SceneObject filmOffer = null!, progress = null!;
    ProgressBarItem progressBar = null!;
    RectTransform card = null!;
    readonly RectTransform offers = Place.InMiddle(width, 420);

    public static SceneObject Build()
    {
        var menu = new PhysicalAdCanvas { _wantsBackButton = false, TopResource = true };
        menu.filmOffer = Offer(static () => throw new InvalidOperationException("A film is no request"), out menu.given, out menu.films);
        menu.filmsLeft = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.MiddleCentre);
        menu.filmOffer.Add(new SceneObject("Left", Place.InMiddle(button, 44, -224)) { menu.filmsLeft });
        menu.progress = ProgressBarItem.Build(Place.AtBottom((width - 1040) / 2, 44, 1040, 88));
        menu.progressBar = menu.progress.Get<ProgressBarItem>()!;
        var screen = Screens.Dialog("Bread", menu, new(width, height),
            Panels.Heading(Lettering.Name("BREAD/TITLE", Lettering.islandName), Lettering.Story("BREAD/TEXT")),
            new SceneObject("Offers", menu.offers)
            {
                new RowLayout { Spacing = 80, Alignment = new(0.5f) },
                Offer(static () => new BuyStrengthCommand(), out menu.bought, out menu.gems), menu.filmOffer,
            },
            menu.progress);
        var close = Controls.Disc("Close", Place.AtRight(-28, -28, 104, 104), "cross", menu.CloseMenu);
        menu.close = close.Get<UIClickable>()!;
        screen.Child("Card")!.Add(close);
        menu.card = (RectTransform)screen.Child("Card")!.Transform;
        return screen;

        static SceneObject Offer(Func<GameCommand> buy, out Label amount, out ShopBoxInfo box)
        {
            amount = Lettering.Name(Words.Plain(""), Lettering.islandName);
            return new("Offer", new RectTransform { SizeDelta = new(button, 420) })
            {
                Marks.Icon(Place.InMiddle(190, 190, 110), "loaf"),
                new SceneObject("Amount", Place.InMiddle(button, 80, -30)) { amount },
                ShopBoxInfo.Build(Place.InMiddle(button, 104, -140), buy, out box),
            };
        }
    }

    /// <summary>The card also comes by itself where bread is missing. Then the next press buys nothing.</summary>
    protected override IUINavigable? beginsAt => close.navigable;

    public static void Open()
    {
        if (!PhysicalAdCanvas.instance.isOpen) PhysicalAdCanvas.instance.OpenMenu();
    }

    protected override void Show(PlayerData player)
    {
        if (Prices.OfBread(player.staminaPurchaseCount) is var (bread, price))
        {
            bought.Value = Times(bread.count);
            gems.ShowPrice(player, price);
            gems.leads = player.CanPay([price]);
        }
        gems.Object.Parent!.Active = Prices.OfBread(player.staminaPurchaseCount) is not null;
        filmOffer.Active = ADManager.Instance.HasFilms && AdInfo.Instance.Find(Film.Bread) is not null;
        progress.Active = filmOffer.Active;
        offers.AnchoredPosition = new(0, filmOffer.Active ? -offersOverBar : -offersBelow);
        card.AnchoredPosition = new(0, filmOffer.Active ? -cardBelow : 0);
        card.SizeDelta = new(filmOffer.Active ? width : narrow, filmOffer.Active ? height + barHeight : height);
        if (!filmOffer.Active) return;
        progressBar.Setup();
        filmsLeft.words = ShopResourceInfo.TimesLeft(ADManager.TimesLeft(Film.Bread));
        given.Value = Times(AdInfo.Instance.Find(Film.Bread)!.RewardParams[0]);
        films.ShowFilm(Film.Bread, "Receive");
    }

    static string Times(long count) => string.Create(CultureInfo.InvariantCulture, $"×{count}");
}
