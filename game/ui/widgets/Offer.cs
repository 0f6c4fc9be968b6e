using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>A button with its price above it, or on it. What the player has too little of is red, and the button closed.</summary>
public sealed class Offer : Component
{
    const float buttonHeight = 104, priceHeight = 66, priceWidth = 180;
    const int mostKinds = 3;

    readonly CoinGraphic[] prices = new CoinGraphic[mostKinds];

    /// <summary>Holds words and price, if they stand on the button.</summary>
    RowLayout? line;

    /// <summary>Whether the price hops as long as the player can pay it.</summary>
    public bool invites;

    public UIClickable button { get; private set; } = null!;

    /// <summary>Words on the button.</summary>
    public Label words { get; private set; } = null!;

    /// <param name="place">190 high or more.</param>
    public static SceneObject Build(RectTransform place, Words words, Action buy, out Offer offer)
    {
        offer = new();
        var control = Controls.Button("Buy", Place.AtBottom(0, 0, place.SizeDelta.X, buttonHeight), words, buy, leads: true);
        (offer.button, offer.words) = (control.Get<UIClickable>()!, control.GetBelow<Label>(inactive: true)!);
        var price = new SceneObject("Price", Place.AcrossTop(0, 0, priceHeight)) { new RowLayout { Spacing = 24, Alignment = new(0.5f) } };
        offer.AddPrices(price);
        return new("Offer", place) { offer, price, control };
    }

    /// <summary>A button that is wide enough for its price, which stands behind the words.</summary>
    public static SceneObject Inline(RectTransform place, Words words, Action buy, out Offer offer)
    {
        offer = new() { words = Lettering.Name(words, Lettering.mainButton) };
        offer.words.BestFit = false;
        var control = Controls.Button("Buy", place, default, buy, leads: true);
        var middle = new RectTransform { AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 1), SizeDelta = default };
        var content = new SceneObject("Offer", middle)
        {
            (offer.line = new() { Spacing = 28, Alignment = new(0.5f) }), new SceneObject("Words", new RectTransform()) { offer.words },
        };
        offer.AddPrices(content);
        control.Child("Face/Content")!.Add(content);
        offer.button = control.Get<UIClickable>()!;
        control.Add(offer);
        return control;
    }

    void AddPrices(SceneObject row)
    {
        for (var i = 0; i < mostKinds; i++)
        {
            var kind = CoinGraphic.Build(new RectTransform { SizeDelta = new(priceWidth, priceHeight) }, price: 1);
            prices[i] = kind.Get<CoinGraphic>()!;
            row.Add(kind);
        }
    }

    /// <param name="price">Null if there is nothing to buy.</param>
    /// <param name="isOpen">Whether all else is fulfilled.</param>
    public void Show(PlayerData player, IReadOnlyCollection<Thing>? price, bool isOpen = true) => Show(player.Amount, price, isOpen);

    /// <param name="owned">How much there is of what the player pays with.</param>
    /// <param name="discount">The share of the usual price that is saved.</param>
    public void Show(Func<Thing, double> owned, IReadOnlyCollection<Thing>? price, bool isOpen = true, float discount = 0)
    {
        button.disabled = !isOpen || price?.All(IsThere) != true;
        foreach (var kind in prices) kind.ShowDiscount(discount);
        line?.Padding = new(0, 0, discount > 0 ? CoinGraphic.discountRoom : 0, 0);
        Show(price?.Where(static thing => thing.count > 0).ToList() ?? [], IsThere);

        bool IsThere(Thing thing) => owned(thing) >= thing.count;
    }

    /// <summary>Shows what the player gets in place of what he pays.</summary>
    public void ShowGift(Thing gift)
    {
        button.disabled = gift.count < 1;
        Show(gift.count < 1 ? [] : [gift], static _ => true);
    }

    void Show(List<Thing> things, Func<Thing, bool> isThere)
    {
        const float side = 30;
        for (var i = 0; i < mostKinds; i++)
        {
            prices[i].Object.Active = i < things.Count;
            if (i >= things.Count) continue;
            prices[i].Setup(ShowResData.Create(things[i]).icon ?? "", (int)things[i].count, isThere(things[i]));
            if (invites) prices[i].Invite(!button.disabled);
            ((RectTransform)prices[i].Transform).SizeDelta = new(priceHeight + 8 + prices[i].text.PreferredWidth, priceHeight);
        }
        if (line is null) return;
        // All of a long line becomes smaller. If it were no wider than the button, its words would first give way to the price.
        var (room, length) = (((RectTransform)button.Transform).Size.X - 2 * side, line.Wish(0).Preferred);
        ((RectTransform)line.Transform).SizeDelta = new(length, 0);
        line.Transform.LocalScale = new(Math.Min(1, room / length));
    }
}
