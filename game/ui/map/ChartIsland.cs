namespace Varnhold.Skerrywar.UI;

/// <summary>What has become of an island.</summary>
public enum IslandFate
{
    /// <summary>Nobody can sail there yet.</summary>
    Locked,

    /// <summary>The next battle is there.</summary>
    Next,

    Won,

    /// <summary>The raiders have burnt it.</summary>
    Lost,
}

/// <summary>An island on the chart. A new fate comes over it little by little.</summary>
public sealed class ChartIsland : Component
{
    /// <summary>How wide an island of the usual size is drawn, and the next one.</summary>
    const float width = 270, nextWidth = 560;

    static readonly LerpTowards change = new(3, 0.2f);

    readonly LevelTopology level;
    readonly CanvasGroup group = new() { Alpha = 0 };
    readonly PaintedIsland painting = new();
    readonly FateSigns signs;

    Task<IslandPicture>? drawing;
    SceneObject? label;
    float locked, next, won, lost;

    /// <param name="place">The island's middle on the chart.</param>
    /// <param name="cloth">The colour of the hero whose flag flies there after a victory.</param>
    public ChartIsland(LevelTopology level, Vector2 place, IslandFate fate, Colour cloth)
    {
        (this.level, this.place, this.fate, signs) = (level, place, fate, new(cloth));
        (locked, next, won, lost) = (Is(IslandFate.Locked), Is(IslandFate.Next), Is(IslandFate.Won), Is(IslandFate.Lost));
        _ = new SceneObject(level.Name, new RectTransform { LocalPosition = place.WithZ() })
        {
            this, group, signs.embers, new SceneObject("Picture", new RectTransform()) { painting }, signs.Object,
        };
        signs.lamp.Transform.LocalPosition = place.WithZ();
    }

    public Vector2 place { get; }

    /// <summary>The light of the lamp, which lies below all ways and islands of the chart.</summary>
    public SceneObject light => signs.lamp;

    /// <summary>The direction from which the player comes here.</summary>
    public Vector2 approach
    {
        get;
        set => field = value.Normalised();
    }

    /// <summary>Stars that were won here.</summary>
    public int stars
    {
        get;
        set
        {
            field = value;
            Relabel();
        }
    }

    public IslandFate fate
    {
        get;
        set
        {
            field = value;
            drawing = null;
            Relabel();
        }
    }

    void Relabel()
    {
        label?.Destroy();
        label = null;
    }

    /// <summary>How far the island reaches on the chart, with the lines along its shore.</summary>
    public float Reach(Vector2 direction)
    {
        const float shore = 36, flatness = 0.6f;
        return (Maths.Lerp(width, nextWidth, next) / 2 + shore) / new Vector2(direction.X, direction.Y / flatness).Length();
    }

    float Is(IslandFate fate) => this.fate == fate ? 1 : 0;

    protected override void OnEnable() => Screen.SizeChanged += DrawAnew;

    protected override void OnDisable() => Screen.SizeChanged -= DrawAnew;

    void DrawAnew() => drawing = null;

    protected override void OnUpdate()
    {
        Approach(ref locked, IslandFate.Locked);
        Approach(ref next, IslandFate.Next);
        Approach(ref won, IslandFate.Won);
        Approach(ref lost, IslandFate.Lost);
        TakePicture();
        if (painting.picture is { } picture) Show(picture);
    }

    void Approach(ref float amount, IslandFate fate) => amount = change.UpdateCurrent(amount, Is(fate), Time.RealDelta);

    /// <summary>Units of the chart for a cell. Large islands are drawn larger than small ones, but not by as much.</summary>
    float ScaleFor(float width) => width / (0.625f * (level.levelSetting.width + 8));

    /// <summary>Lines are as thick on a large picture as on a small one, so each size has its own. They change places half way.</summary>
    void TakePicture()
    {
        drawing ??= IslandPictures.Of(level.levelSetting, ScaleFor(fate == IslandFate.Next ? nextWidth : width));
        if (drawing is not { IsCompleted: true, Result: var picture } || painting.picture == picture) return;
        if (Math.Abs(next - Is(IslandFate.Next)) > 0.5f) return;
        painting.picture = picture;
        if (fate == IslandFate.Next) Object.SiblingIndex = int.MaxValue;    // it lies over its neighbours
    }

    void Show(IslandPicture picture)
    {
        const float belowCoast = 42;
        group.Alpha = change.UpdateCurrent(group.Alpha, 1, Time.RealDelta);
        painting.scale = Maths.Lerp(ScaleFor(width), ScaleFor(nextWidth), next);
        (painting.mist, painting.night) = (locked, lost);
        signs.Show(picture, painting.scale, approach * Reach(approach), next, won, lost);
        if (label is null) Object.Add(label = IslandLabel.Build(level, fate, stars));
        label.Transform.LocalPosition = new(0, picture.coast * painting.scale / picture.scale - belowCoast, 0);
    }
}
