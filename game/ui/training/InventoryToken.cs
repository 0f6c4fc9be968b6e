namespace Varnhold.Skerrywar.UI;

/// <summary>A piece of the collection: a disc, or a pennant for a trait. What nobody has found yet is pale.</summary>
public sealed class InventoryToken : Look
{
    public const float size = 112;
    const float paleness = 0.45f, ringWidth = 12;

    public HeroUpgradeDefinition definition { get; private set; } = null!;

    /// <summary>The colours of a trait's pennant; null for all else.</summary>
    public Tone? tone { get; private set; }

    SceneObject sail = null!;
    readonly RoundedBox ring = new() { Colour = Colour.Clear, CatchesPointer = false };
    readonly CanvasGroup group = new();

    protected override RoundedBox outline => ring;

    public override ControlState state
    {
        get;
        set
        {
            field = value;
            var isChosen = value == ControlState.Chosen;
            ring.Colour = isChosen ? Palette.lamp : Colour.Clear;
            ring.Glow = isChosen ? new(Palette.glow, Blur: 10, Spread: 16) : default;
            Transform.LocalScale = new(new Vector2(value switch { ControlState.Hover => 1.06f, ControlState.Pressed => 0.95f, _ => 1 }), 1);
        }
    }

    /// <param name="hue">Colour of a pennant, from 0 to 1 once around the wheel.</param>
    public static InventoryToken Make(HeroUpgradeDefinition definition, RectTransform place, float hue, Action<InventoryToken> press)
    {
        var token = new InventoryToken { definition = definition };
        var isTrait = definition.typeEnum == HeroUpgradeTypeEnum.Trait;
        token.ring.Radius = isTrait ? 24 : RoundedBox.Round;
        var button = new UIClickable();
        button.clicked += () => press(token);
        token.tone = !isTrait ? null : new Tone(Colour.FromHsv(hue, 0.55f, 0.75f), Colour.FromHsv(hue, 0.6f, 0.62f));
        var picture = new Picture { Sprite = definition.icon, Colour = isTrait ? Palette.paper : Colour.White };
        var inside = isTrait    // clear of the pennant's point
            ? new RectTransform { SizeDelta = new(size * 0.6f), AnchoredPosition = new(0, 8) }
            : new() { SizeDelta = new(size * Controls.pictureSize) };
        _ = new SceneObject(definition.Name, place)
        {
            token, new UIPointerReceiver(), new UINavigable(), button, Controls.TouchArea(place.SizeDelta),
            new SceneObject("Ring", Place.All(-ringWidth)) { token.ring },
            new SceneObject("Face", Place.All())
            {
                token.group, isTrait ? Banner.Hanging(new() { SizeDelta = place.SizeDelta }, new(token.tone!.Value, null!)) : Disc(),
                new SceneObject("Picture", inside) { picture },
            },
            (token.sail = InfoPanel.Sail(RectTransform.At(new(1, 0), new(46), new(8, -4)))),
        };
        return token;
    }

    static SceneObject Disc() => new("Disc", Place.All())
    {
        new RoundedBox
        {
            Radius = RoundedBox.Round, Colour = Palette.paper, Line = 5, LineColour = Palette.ink, Edge = 8,
            Shadow = Relief.cell.shadow, CatchesPointer = false,
        },
    };

    /// <param name="comesAlong">Whether voyages can begin with it.</param>
    public void Show(bool isFound, bool isChosen, bool comesAlong)
    {
        sail.Active = comesAlong;
        group.Alpha = isFound ? 1 : paleness;
        Get<UIClickable>()!.selected = isChosen;
    }
}
