namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Draws somebody's face in front of his banner: as his figure was painted, or else all parts of a <see cref="Likeness"/> in one graphic.
/// </summary>
public sealed class Portrait : Graphic, IReadable
{
    /// <summary>Side of the square that the parts are drawn in.</summary>
    const float side = 256;
    const string lightLayer = "light", shadeLayer = "shade";

    /// <summary>Name of the moustache, which may also belong to a beard. It lies over every other part.</summary>
    const string moustache = "moustache";

    /// <summary>
    /// Share of a disc's width that the paper ring around the picture takes. A small disc needs a broader ring to be seen.
    /// </summary>
    const float usualRing = 0.0925f;

    public const float broadRing = 0.16f;

    static Atlas Parts => Pictures.In("portraits");

    public Likeness likeness
    {
        get;
        set
        {
            (field, painted) = (value, []);
            MarkVerticesDirty();
            MarkMaterialDirty();
        }
    }

    /// <summary>The pictures of a hero's figure, one over the other; none if only a likeness is known.</summary>
    Sprite[] painted = [];

    /// <summary>Radius of the round corners that the portrait is cut to.</summary>
    public float radius
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = RoundedBox.Round;

    /// <summary>
    /// The corners of a cloth that the portrait is cut to, instead of a box: clockwise, without a dent, measured from the portrait's
    /// middle. Its pattern goes on to all sides.
    /// </summary>
    public Vector2[]? outline;

    public override Texture MainTexture =>
        (painted.Length > 0 ? painted : Parts.Sprites) is [var first, ..] ? first.Texture : Texture.White;

    /// <summary>Shows a hero as his figure looks. Without one he is as his properties say.</summary>
    public void Show(HeroDefinition hero, HeroLifeState state = HeroLifeState.Alive)
    {
        hero.monoHero.Alive()?.ShowAs(state);
        likeness = hero.properties.Recall().As(state);
        if (hero.monoHero.Alive() is { } figure) SetHerographics(figure);
    }

    /// <summary>Shows the face that was painted for a figure.</summary>
    public void SetHerographics(IHeroGraphics figure)
    {
        painted = [figure.iconBackground, figure.iconHead];
        MarkVerticesDirty();
        MarkMaterialDirty();
    }

    /// <summary>A disc with the portrait of somebody whom the player can't press.</summary>
    public static SceneObject Disc(RectTransform place, Likeness likeness, float ring = usualRing)
    {
        var disc = new SceneObject("Portrait", place)
        {
            new SceneObject("Frame", new RectTransform().Fill(-2)) { new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.paper,
                Line = 4, LineColour = Palette.ink, Shadow = Relief.cell.shadow } },
        };
        foreach (var part in Framed(likeness, ring)) disc.Add(part);
        return disc;
    }

    /// <summary>The picture and the line around it, set in so far that the disc's ring stays free. They keep to the disc's size.</summary>
    public static SceneObject[] Framed(Likeness likeness, float ring = usualRing)
    {
        const float line = 3.5f;
        return
        [
            new("Picture", Hole()) { new Portrait { likeness = likeness, CatchesPointer = false } },
            new("Rim", Hole(growth: 1))
            {
                new RoundedBox { Radius = RoundedBox.Round, Colour = Colour.Clear, Line = line, LineColour = Palette.ink,
                    CatchesPointer = false },
            },
        ];

        RectTransform Hole(float growth = 0) => new() { AnchorMin = new(ring / 2), AnchorMax = new(1 - ring / 2), SizeDelta = new(growth) };
    }

    protected override void OnEnable() => KeepReadable();

    public void KeepReadable() => Mirror.TurnBack(this);

    protected override void Fill(Mesh mesh)
    {
        Span<Vector2> rim = stackalloc Vector2[Cutout.rimLength];
        if (outline is null) Cutout.RoundRim(RectTransform.Rect, radius, rim);
        else
        {
            outline.CopyTo(rim);
            rim = rim[..outline.Length];
        }
        foreach (var picture in painted) mesh.AddCut(rim, RectTransform.Rect, picture.UvArea, Colour);
        if (painted.Length > 0) return;
        var p = likeness;
        Add(mesh, rim, p.cloth.pattern is null ? null : "cloth", p.cloth.tone);
        Add(mesh, rim, p.cloth.pattern, p.cloth.tone);
        Add(mesh, rim, p.hairBehind, p.hair);
        Add(mesh, rim, p.cloakCut, p.cloak);
        if (p.hasFur) Add(mesh, rim, "fur", default);
        Add(mesh, rim, p.head is null ? null : "neck", p.skin);
        Add(mesh, rim, p.head, p.skin);
        Add(mesh, rim, p.paint, default);
        Add(mesh, rim, p.mood, p.hair);
        if (p.beard != moustache) Add(mesh, rim, p.beard, p.hair);
        if (p.beard is not null) Add(mesh, rim, moustache, p.hair);
        Add(mesh, rim, p.cut, p.hair);
        Add(mesh, rim, p.helmet, p.cloak);
    }

    /// <summary>Adds one part of the portrait. Its light and shaded planes take the given colours, all else is as drawn.</summary>
    void Add(Mesh mesh, ReadOnlySpan<Vector2> rim, string? part, Tone tone)
    {
        if (part is null) return;
        var sprites = Parts.Sprites;
        var isThere = false;
        for (var i = 0; i < sprites.Count; i++)
        {
            var name = sprites[i].Name.AsSpan();
            if (!name.StartsWith(part) || name[part.Length] != '.') continue;
            isThere = true;
            var layer = name[(part.Length + 1)..];
            var colour = layer.SequenceEqual(lightLayer) ? tone.light : layer.SequenceEqual(shadeLayer) ? tone.shade : Colour.White;
            Add(mesh, rim, sprites[i], colour * Colour);
        }
        if (!isThere) throw new ArgumentException($"No portrait has a part \"{part}\"");
    }

    void Add(Mesh mesh, ReadOnlySpan<Vector2> rim, Sprite sprite, Colour colour)
    {
        var place = RectTransform.Rect;
        var scale = place.Width / side;
        var area = new Rect(place.Centre - sprite.Pivot * sprite.Area.Size * scale, sprite.Area.Size * scale);
        if (outline is not null && sprite.Name.StartsWith("cloth")) mesh.AddPattern(rim, area, sprite.UvArea, colour);
        else mesh.AddCut(rim, area, sprite.UvArea, colour);
    }
}
