namespace Varnhold.Skerrywar.UI;

/// <summary>One of several things that the player can choose for a hero.</summary>
public sealed class UpgradeToken : Component
{
    public const float usualSize = 112;
    const float tagWidth = 100, tagHeight = 42;

    /// <summary>How much colour and strength is left of what can't be paid. Signs in ink have no colour to lose.</summary>
    const float dearSaturation = 0.33f, dearStrength = 0.45f;

    /// <summary>How high the picture of what a hero needs hops, in parts of its own height.</summary>
    const float hop = 0.07f;

    [NotCloned] Action? press;
    MaskedSprite picture = null!;
    UIClickable button = null!;
    SceneObject m_RedPointTip = null!, tag = null!;
    CoinGraphic coin = null!;

    public static UpgradeToken Make() => Make(usualSize);

    public static UpgradeToken Make(float size)
    {
        var token = new UpgradeToken { m_RedPointTip = Marks.News(RectTransform.At(Vector2.One, new(size * 0.36f), new(6, 6))) };
        var control = Controls.Upgrade("Choice", new() { SizeDelta = new(size) }, () => token.press?.Invoke());
        (token.picture, token.button) = (control.Get<MaskedSprite>()!, control.Get<UIClickable>()!);
        control.Add(token);
        control.Add(token.m_RedPointTip);
        var price = CoinGraphic.Build(Place.InMiddle(tagWidth - 28, tagHeight - 12), 1);
        token.coin = price.Get<CoinGraphic>()!;
        control.Add(token.tag = new("Tag", RectTransform.At(new(0.5f, 0), new(tagWidth, tagHeight), new(0, -14)))
        {
            new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.paper, Line = 4, LineColour = Palette.ink, CatchesPointer = false },
            price,
        });
        return token;
    }

    public void Show(Lesson.Choice choice, bool isChosen, Action press)
    {
        this.press = press;
        picture.Show(choice.picture, choice.isMark, choice.count);
        tag.Active = choice.price > 0;
        if (tag.Active) coin.Setup("coin", choice.price, affordable: !choice.isDear);
        SetAffordable(!choice.isDear);
        m_RedPointTip.Active = choice.isNews;
        button.selected = isChosen;
    }

    void SetAffordable(bool canPay) =>
        (picture.saturation, picture.strength) = canPay ? (1, 1) : (dearSaturation, dearStrength);

    /// <summary>What the hero needs hops in time with its price, until it is chosen.</summary>
    protected override void OnUpdate()
    {
        var isInviting = m_RedPointTip.Active && !button.selected;
        picture.image.RectTransform.Pivot = new(0.5f, isInviting ? 0.5f - hop * CoinGraphic.Bounce() : 0.5f);
    }
}
