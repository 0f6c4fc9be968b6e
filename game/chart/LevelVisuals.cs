namespace Varnhold.Skerrywar.UI;

/// <summary>A level on the chart: its island as a small model, with a flag, a lock or a lamp, its name and its stars.</summary>
public sealed class LevelVisuals : ChildComponent<LevelNode>
{
    /// <summary>
    /// How wide an island of the usual size is drawn, and the next one. The islands of a voyage lie so close together that a larger one
    /// would cover its neighbours.
    /// </summary>
    const float width = 270, nextWidth = 500, nextWidthOnVoyage = 390;

    /// <summary>Where the extra reward hangs, in parts of the way from the island's middle to the picture's upper right corner.</summary>
    static readonly Vector2 besideSummit = new(0.56f, 0.66f);

    static readonly LerpTowards change = new(3.2f, 0.2f);

    readonly CanvasGroup group = new() { Alpha = 0 };
    readonly CanvasGroup nameGroup = new() { Alpha = 0 };
    readonly PaintedIsland painting = new();
    readonly FateSigns signs = new();

    LevelLabel? label;
    SceneObject? extraReward;
    LevelSpriteBaker pictures = null!;
    float locked, next, won, lost, hover, aside, lowered;
    double shakeTime = double.NegativeInfinity;

    /// <summary>Puts a level onto the chart.</summary>
    /// <param name="pictures">Draws its island.</param>
    public LevelVisuals Draw(LevelNode level, LevelSpriteBaker pictures)
    {
        this.pictures = pictures;
        SetParent(level);
        (node, place) = (level, level.mapPosition * Chart.scale);
        _ = new SceneObject(level.Name, new RectTransform { LocalPosition = place.WithZ() })
        {
            this, group, signs.embers, new SceneObject("Picture", new RectTransform()) { painting }, signs.Object,
        };
        signs.lamp.Transform.LocalPosition = place.WithZ();
        name = new(level.Name, new RectTransform { LocalPosition = place.WithZ() }) { nameGroup };
        extraReward = ExtraReward.Of(level);
        if (extraReward is not null) name.Add(extraReward);
        return this;
    }

    public LevelNode node { get; private set; } = null!;

    /// <summary>The island's middle on the chart, in units of the interface.</summary>
    public Vector2 place { get; private set; }

    /// <summary>The light of the lamp, which lies below all ways and islands of the chart.</summary>
    public SceneObject light => signs.lamp;

    /// <summary>The object that carries the level's number or name and its extra reward, which lie over all islands.</summary>
    public SceneObject name { get; private set; } = null!;

    public LevelLook look { get; private set; }

    /// <summary>Whether the player knows of the island.</summary>
    public bool isVisible { get; set; }

    /// <summary>How much of the island the player sees, 0 to 1.</summary>
    public float shown { get; private set; }

    /// <summary>Whether pointer or focus are on the level.</summary>
    public bool isHovered { get; set; }

    /// <summary>Whether keys and gamepad act on the level.</summary>
    public bool hasFocus
    {
        get;
        set
        {
            field = value;
            label?.ShowFocus(value);
        }
    }

    /// <summary>Half the way across the island, in units of the interface.</summary>
    public float halfWidth => ScaleFor(Maths.Lerp(width, litWidth, next)) * node.levelState.width * 0.62f;

    /// <summary>Tells what has become of the level. It comes over the island little by little.</summary>
    public void Show(LevelLook look, bool instant)
    {
        if (this.look != look || label is null)
        {
            this.look = look;
            label?.Object.Destroy();
            name.Add((label = LevelLabel.Build(node, look, isNew: !instant)).Object);
            label.ShowFocus(hasFocus);
            if (painting.picture is { } picture) PlaceLabel(picture);
            signs.cloth = Flags.Of(node);
        }
        else label.ShowFaces();
        if (extraReward is not null)
        {
            extraReward.Active = look.fate is not (IslandFate.Won or IslandFate.Lost) && ExtraReward.IsLeft(node);
            extraReward.Get<ExtraReward>()!.Refresh();
        }
        if (!instant) return;
        (locked, next, won, lost) = (Is(IslandFate.Locked), Is(IslandFate.Next), Is(IslandFate.Won), Is(IslandFate.Lost));
        shown = isVisible ? 1 : 0;
    }

    /// <summary>How far the island reaches on the chart, with the lines along its shore, in units of the interface.</summary>
    public float Reach(Vector2 direction)
    {
        const float shore = 24, flatness = 0.62f;
        return halfWidth / new Vector2(direction.X, direction.Y / flatness).Length() + shore;
    }

    /// <summary>The lower end of all that stands below the island, in units of the map.</summary>
    public float foot => (place.Y + (label?.foot ?? 0)) / Chart.scale;

    /// <summary>The upper end of the pin that stands on the next island, in units of the map.</summary>
    public float head => (place.Y + FateSigns.pinTop
        + (painting.picture is { } picture ? picture.top.Y * painting.scale / picture.scale : 0)) / Chart.scale;

    /// <summary>What the pin on the next island covers, in units of the interface; null on all others.</summary>
    public Rect? pin => look.fate != IslandFate.Next || painting.picture is not { } picture ? null
        : FateSigns.PinArea(place + picture.top * painting.scale / picture.scale);

    /// <summary>What number and stars cover, in units of the interface.</summary>
    public Rect words => label is null ? default : new(place + label.Transform.LocalPosition.XY() + label.area.Min, label.area.Size);

    /// <summary>What the stars and raiders below the next island cover, in units of the interface; null on all others.</summary>
    public Rect? row => look.fate != IslandFate.Next || label is null ? null
        : new(place + label.Transform.LocalPosition.XY() + label.rowArea.Min, label.rowArea.Size);

    /// <summary>What the extra reward covers, in units of the interface; null if there is none.</summary>
    public Rect? reward => extraReward is not { Active: true, Transform: RectTransform sign } ? null
        : new(place + sign.LocalPosition.XY() - sign.SizeDelta / 2, sign.SizeDelta);

    /// <summary>
    /// Lets number and stars step aside from the next island's pin, and the extra reward hang lower than the row below that island. They
    /// would be hidden behind them.
    /// </summary>
    public void KeepClearOf(Rect? pin, Rect? row)
    {
        const float gap = 8;
        var target = 0f;
        if (pin is { } sign && look.fate != IslandFate.Next && words.Min.Y < sign.Max.Y && words.Max.Y > sign.Min.Y)
        {
            var beside = words.Centre.X - aside - sign.Centre.X;
            var missing = (sign.Width + words.Width) / 2 + gap - Math.Abs(beside);
            if (missing > 0) target = beside < 0 ? -missing : missing;
        }
        aside = LerpTowards.standard.UpdateCurrent(aside, target, Time.RealDelta);

        var below = 0f;
        if (row is { } raiders && look.fate != IslandFate.Next && reward is { } now)
        {
            var usual = now with { Y = now.Y + lowered };
            if (usual.Overlaps(raiders)) below = usual.Max.Y + gap - raiders.Min.Y;
        }
        lowered = LerpTowards.standard.UpdateCurrent(lowered, below, Time.RealDelta);
    }

    /// <summary>Says that nobody can go there.</summary>
    public void Shake() => shakeTime = Time.RealNow;

    float litWidth => node.campaign!.isChapter ? nextWidth : nextWidthOnVoyage;

    float Is(IslandFate fate) => look.fate == fate ? 1 : 0;

    protected override void OnUpdate()
    {
        Approach(ref locked, Is(IslandFate.Locked));
        Approach(ref next, Is(IslandFate.Next));
        Approach(ref won, Is(IslandFate.Won));
        Approach(ref lost, Is(IslandFate.Lost));
        shown = change.UpdateCurrent(shown, isVisible && painting.picture is not null ? 1 : 0, Time.RealDelta);
        hover = LerpTowards.standard.UpdateCurrent(hover, isHovered ? 1 : 0, Time.RealDelta);
        if (painting.picture is { } picture) Draw(picture);
    }

    static void Approach(ref float amount, float target) => amount = change.UpdateCurrent(amount, target, Time.RealDelta);

    /// <summary>Units of the chart for a cell. Large islands are drawn larger than small ones, but not by as much.</summary>
    float ScaleFor(float width) => width / (0.625f * (node.levelState.width + 8));

    /// <summary>Lines are as thick on a large picture as on a small one, so each size has its own. They change places half way.</summary>
    /// <returns>Whether the picture is there, in the size that it has now.</returns>
    public bool TakePicture()
    {
        if (PictureAs(look.fate == IslandFate.Next) is not { IsCompleted: true, Result: var picture }) return false;
        if (painting.picture == picture) return true;
        if (painting.picture is not null && Math.Abs(next - Is(IslandFate.Next)) > 0.5f) return false;
        painting.picture = picture;
        node.levelState.hasSprite = true;
        if (look.fate == IslandFate.Next) Object.SiblingIndex = int.MaxValue;    // it lies over its neighbours
        return true;
    }

    /// <summary>Lets a worker draw the island, unless all of them are busy.</summary>
    internal Task<IslandPicture>? PictureAs(bool isNext) => pictures.LevelSprite(node, look.ruins, ScaleFor(isNext ? litWidth : width));

    void Draw(IslandPicture picture)
    {
        const float hoverGrowth = 0.05f, shakeWay = 8, shakeSeconds = 0.2f;
        group.Alpha = nameGroup.Alpha = shown;
        var shaking = (float)(Time.RealNow - shakeTime) / shakeSeconds;
        var shake = shaking < 1 ? shakeWay * MathF.Sin(shaking * 2 * MathF.Tau) : 0;
        Transform.LocalPosition = (place + new Vector2(shake, 0)).WithZ();
        Transform.LocalScale = new(1 + hoverGrowth * hover);
        signs.focus = hover;
        if (extraReward is not null)
            extraReward.Transform.LocalPosition =
                (picture.area.Max * besideSummit * painting.scale / picture.scale - new Vector2(0, lowered)).WithZ();
        painting.scale = Maths.Lerp(ScaleFor(width), ScaleFor(litWidth), next);
        (painting.mist, painting.night) = (locked, lost);
        signs.Show(picture, painting.scale, next * shown, won, lost);
        PlaceLabel(picture);
    }

    void PlaceLabel(IslandPicture picture)
    {
        const float belowCoast = 42;
        label!.Object.Transform.LocalPosition = new(aside, picture.coast * painting.scale / picture.scale - belowCoast, 0);
    }
}
