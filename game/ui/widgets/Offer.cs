using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>A button with its price above it. What the player has too little of is red, and the button closed.</summary>
public sealed class Offer : Component
{
    const float buttonHeight = 104, priceHeight = 66, priceWidth = 180;
    const int mostKinds = 3;

    readonly CoinGraphic[] prices = new CoinGraphic[mostKinds];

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
        for (var i = 0; i < mostKinds; i++)
        {
            var kind = CoinGraphic.Build(new RectTransform { SizeDelta = new(priceWidth, priceHeight) }, price: 1);
            offer.prices[i] = kind.Get<CoinGraphic>()!;
            price.Add(kind);
        }
        return new("Offer", place) { offer, price, control };
    }

    /// <param name="price">Null if there is nothing to buy.</param>
    /// <param name="isOpen">Whether all else is fulfilled.</param>
    public void Show(PlayerData player, IReadOnlyCollection<Thing>? price, bool isOpen = true)
    {
        button.disabled = !isOpen || !player.CanPay(price);
        var asked = price?.Where(static thing => thing.count > 0).ToList() ?? [];
        for (var i = 0; i < mostKinds; i++)
        {
            prices[i].Object.Active = i < asked.Count;
            if (i < asked.Count)
                prices[i].Setup(ShowResData.Create(asked[i]).icon ?? "", (int)asked[i].count, player.CanPay([asked[i]]));
        }
    }
}
