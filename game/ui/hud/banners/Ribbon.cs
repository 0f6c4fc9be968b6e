namespace Varnhold.Skerrywar.UI;

/// <summary>A hero's cloth. It reaches in from the left edge of the screen and ends in a notch.</summary>
public sealed class Ribbon : Component
{
    /// <summary>How far the ribbon's picture reaches beyond its rectangle.</summary>
    const float tail = 66;

    /// <summary>How far the cloth reaches to the left of its place, as far as the edge of a screen with a border.</summary>
    const float beyond = 200;

    static readonly UiPolygon straight = new() { Name = "Straight", points = [new(default, default), new(default, Vector2.UnitX)] };

    // Set by Build

    public BannerPolygon ground = null!;
    public RibbonPattern pattern = null!;

    /// <summary>What the ribbon is made of. Without a cloth it is old paper that lets things shine through.</summary>
    public Cloth? cloth
    {
        set
        {
            ground.Colour = value?.tone.light ?? Palette.oldPaper.WithAlpha(0.5f);
            pattern.cloth = value ?? default;
        }
    }

    public static SceneObject Build()
    {
        var ribbon = new Ribbon
        {
            ground = new() { sprite = Pictures.Named("ribbon"), polygon = straight, addEnd = true, CatchesPointer = false },
            pattern = new() { CatchesPointer = false },
        };
        return new("Ribbon", Place.All())
        {
            ribbon,
            new SceneObject("Ground", Place.Between(-beyond, tail)) { ribbon.ground },
            new SceneObject("Pattern", Place.Between(-beyond, 5, inset: 5)) { ribbon.pattern },
            Stitches(0.9f), Stitches(0.1f),
        };

        static SceneObject Stitches(float up) => new("Stitches",
            new RectTransform { AnchorMin = new(0, up), AnchorMax = new(1, up), OffsetMin = new(0, -1.5f), OffsetMax = new(-60, 1.5f) })
        {
            new Image
            {
                Sprite = Pictures.Named("dash"), Mode = ImageMode.Tiled, TileSize = new(39, 0), Colour = Palette.paper.WithAlpha(0.6f),
                CatchesPointer = false,
            },
        };
    }
}
