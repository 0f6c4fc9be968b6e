using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>A round token for one of a hero's upgrades, with the level and rings around it.</summary>
/// <remarks>One that can be pressed is a <see cref="Controls.Upgrade"/>.</remarks>
public sealed class MaskedSprite : Graphic
{
    /// <summary>Width of a border of width 1 and of an outline of width 1, in units.</summary>
    const float borderUnit = ControlLook.ring, outlineUnit = 4;

    /// <summary>A ring around the token, and the ink line around that.</summary>
    /// <param name="maskedByRadial">Whether the ring is seen only as far as <see cref="radial"/> says.</param>
    public readonly record struct BorderSettings(Colour color, float width, float outlineWidth = 0, bool maskedByRadial = false)
    {
        public static BorderSettings Lerp(BorderSettings a, BorderSettings b, float part) => a with
        {
            color = Colour.Lerp(a.color, b.color, part),
            width = Maths.Lerp(a.width, b.width, part),
            outlineWidth = Maths.Lerp(a.outlineWidth, b.outlineWidth, part),
        };

        /// <summary>Colours that nobody could tell apart count as equal.</summary>
        public bool Equals(BorderSettings other) => color.Near(other.color)
            && (width, outlineWidth, maskedByRadial) == (other.width, other.outlineWidth, other.maskedByRadial);

        public override int GetHashCode() => HashCode.Combine(width, outlineWidth, maskedByRadial);
    }

    public Image image = null!;
    public GraphicHSV tone = null!;
    public Text level = null!;
    public CanvasGroup veil = null!;

    /// <summary>The rings, the innermost first.</summary>
    public BorderSettings[] borders
    {
        get;
        set
        {
            if (field.AsSpan().SequenceEqual(value)) return;
            field = value;
            MarkVerticesDirty();
        }
    } = [];

    /// <summary>Strength of the picture's colours: 0 is grey, 1 is as drawn.</summary>
    public float saturation
    {
        get => tone._saturation;
        set => tone._saturation = value;
    }

    /// <summary>Brightness of the picture: 0 is black, 1 is as drawn.</summary>
    public float brightness
    {
        get => tone._value;
        set => tone._value = value;
    }

    /// <summary>How clearly the picture is seen: 0 is not at all. Its own colour can't say so, since the tone makes that opaque.</summary>
    public float strength
    {
        get => veil.Alpha;
        set => veil.Alpha = value;
    }

    /// <summary>How much of the picture is seen, clockwise from the top: 1 is all.</summary>
    public float radial
    {
        get => image.FillAmount;
        set
        {
            if (image.FillAmount == value) return;
            image.FillAmount = value;
            MarkVerticesDirty();
        }
    }

    protected override Material StandardMaterial => RoundedBox.Shape;

    /// <summary>A token to look at.</summary>
    public static SceneObject Build(string name, RectTransform place)
    {
        var token = Make(place.SizeDelta, out var picture, out var counter);
        return new(name, place)
        {
            token,
            new SceneObject("Disc", Place.All())
            {
                new RoundedBox
                {
                    Radius = RoundedBox.Round, Colour = Palette.paper, Line = 5, LineColour = Palette.ink, Shadow = Relief.cell.shadow,
                    CatchesPointer = false,
                },
            },
            picture, counter,
        };
    }

    internal static MaskedSprite Make(Vector2 size, out SceneObject picture, out SceneObject counter)
    {
        picture = Marks.Icon(new() { SizeDelta = size * Controls.pictureSize }, "rune");
        counter = Marks.Counter(RectTransform.At(new(1, 0), new(54), new(8, -8)), 1);
        var image = picture.Get<Image>()!;
        image.Mode = ImageMode.FilledRadial;
        return new()
        {
            image = image, tone = picture.Add(new GraphicHSV()), veil = picture.Add(new CanvasGroup()),
            level = counter.GetBelow<Text>(inactive: true)!, CatchesPointer = false,
        };
    }

    /// <param name="level">The upgrade's level; 0 is the first. It is not shown for upgrades with a single level.</param>
    public void SetUpgrade(HeroUpgradeDefinition definition, int level)
    {
        image.Sprite = definition.icon;
        image.Object.Active = true;
        this.level.Object.Parent!.Active = definition.numLevels > 1;
        this.level.Value = IntStringCache.GetNumber(level + 1);
    }

    public void SetUpgrade(SerializableHeroUpgrade upgrade) => SetUpgrade(upgrade.definition, upgrade.level);

    /// <param name="isMark">Whether the picture is a sign without colours of its own.</param>
    /// <param name="number">A level or an amount, which is left out below 1.</param>
    public void Show(string picture, bool isMark, int number)
    {
        (image.Sprite, image.Colour) = (Pictures.Named(picture), isMark ? Palette.ink : Colour.White);
        level.Object.Parent!.Active = number > 0;
        level.Value = IntStringCache.GetNumber(number);
    }

    /// <summary>Shows an empty place.</summary>
    public void ClearGraphics() => image.Object.Active = level.Object.Parent!.Active = false;

    /// <summary>Draws the rings below the token, each as a disc that the next one covers.</summary>
    protected override void Fill(Mesh mesh)
    {
        var reach = 0f;
        foreach (var border in borders) reach += border.width * borderUnit;
        for (var i = borders.Length - 1; i >= 0; i--)
        {
            var (color, width, outlineWidth, maskedByRadial) = borders[i];
            if (width <= 0) continue;
            var sweep = maskedByRadial ? radial : 1;
            if (outlineWidth > 0) AddDisc(mesh, reach + outlineWidth * outlineUnit, Palette.ink.WithAlpha(color.A), sweep);
            AddDisc(mesh, reach, color, sweep);
            reach -= width * borderUnit;
        }
    }

    void AddDisc(Mesh mesh, float reach, Colour colour, float sweep) =>
        mesh.AddRoundedBox(RectTransform.Rect.Grown(reach), RoundedBox.Round, colour * Colour, sweep: sweep);
}
