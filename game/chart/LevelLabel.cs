namespace Varnhold.Skerrywar.UI;

/// <summary>What stands below an island on the chart: its number or name, and its stars.</summary>
sealed class LevelLabel : Component
{
    const float height = 56, starSize = 42, lockSize = 36, gap = 8;

    /// <summary>Seconds that a star takes to fall into its place, its size at first, and the time before the first one.</summary>
    const float fall = 0.18f, fallingSize = 1.6f, beforeStars = 0.5f;

    /// <summary>Where the row under the name of the next island lies, how high it is, and how far its signs are apart.</summary>
    const float belowName = 80, rowHeight = 52, rowGap = 10;

    /// <summary>Keeps letters readable where ways and the raiders' tide run behind them.</summary>
    Colour water;

    readonly SceneObject ring = Look.FocusRing(RoundedBox.Round);
    SceneObject[] newStars = [];
    readonly List<LevelNodeEnemy> raiders = [];
    float age;

    /// <param name="isNew">Whether the player sees his victory for the first time, so that the stars fall into their places.</param>
    public static LevelLabel Build(LevelNode level, LevelLook look, bool isNew)
    {
        var made = new LevelLabel
        {
            water = look.fate switch
            {
                IslandFate.Next => Palette.paper,
                IslandFate.Lost => Palette.ink,
                _ => Colour.Lerp(level.campaign!.GetBelow<Chart>()!.sea, Colour.White, 0.3f),
            },
        };
        var state = level.levelState;
        var number = Words.Plain(state.chapter > 0 ? $"{state.chapter}–{state.index}" : $"{state.index + 1}");
        var mostStars = state.chapter > 0 ? 3 : 0;    // a voyage knows none
        var label = ChartSigns.Group("Label");
        label.Add(made);
        switch (look.fate)
        {
            case IslandFate.Next:
                label.Add(ChartSigns.Light(470, 130, Palette.paper));
                Words title = state.nameTerm is { Length: > 0 } name ? name : number;
                label.Add(made.Line(height * 1.4f, Lettering.Name(title, Lettering.islandName)));
                label.Add(made.StarsAndRaiders(level, look.stars, mostStars));
                break;
            case IslandFate.Won or IslandFate.Open:
                label.Add(made.Line(height, Lettering.Name(number)));
                var stars = Marks.Stars(Place.InMiddle(3 * starSize, starSize, -height * 0.85f), look.stars, mostStars);
                label.Add(stars);
                if (isNew) made.newStars = [.. stars.Children.Where((_, i) => (look.stars >> i & 1) != 0)];
                break;
            case IslandFate.Locked:
                var words = Lettering.Name(number, colour: Palette.softInk);
                var besideWords = new Vector2(-words.PreferredWidth / 2 - gap, 3);
                label.Add(Marks.Mark(new() { SizeDelta = new(lockSize), AnchoredPosition = besideWords }, "lock", Palette.softInk));
                label.Add(made.Line(height, words, before: lockSize));
                break;
            default:
                label.Add(made.Line(height, Lettering.Name(number, colour: Palette.sea)));
                break;
        }
        var line = label.Child("Line")!;
        line.Add(LevelLoading.Build(level));
        var (width, below) = (Math.Max(((RectTransform)line.Transform).SizeDelta.X, mostStars * starSize), mostStars > 0 ? starSize : 0);
        made.area = new(-width / 2, -height / 2 - below, width, height + below);
        made.Fall();
        return made;
    }

    /// <summary>What can be won there, and who will come. Below a second row would be the buttons, or the end of the screen.</summary>
    SceneObject StarsAndRaiders(LevelNode level, int stars, int mostStars)
    {
        var row = new SceneObject("Stars and raiders", Place.InMiddle(460, rowHeight, -belowName))
        {
            new RowLayout { Spacing = rowGap, Alignment = new(0.5f, 0.5f) },
        };
        if (mostStars > 0) row.Add(Marks.Stars(new() { SizeDelta = new(mostStars * starSize, starSize) }, stars, mostStars));
        foreach (var kind in level.enemyReferences)
        {
            var face = new HeadshotImage { sprite = Pictures.Named("ship-raiders"), CatchesPointer = false };
            var enemy = new LevelNodeEnemy { face = face };
            var raider = new SceneObject("Raider", new RectTransform { SizeDelta = new(rowHeight) }) { enemy, face };
            row.Add(raider);
            raiders.Add(enemy.SetReference(kind));
        }
        ShowFaces();
        var width = row.Children.Sum(static sign => ((RectTransform)sign.Transform).SizeDelta.X + rowGap);
        rowArea = new(-width / 2, -belowName - rowHeight / 2, width, rowHeight);
        return row;
    }

    /// <summary>Shows the faces of raiders whom the player has met meanwhile.</summary>
    public void ShowFaces()
    {
        foreach (var raider in raiders)
            if (raider.TryShowHeadshot()) raider.Object.Add(new SceneObject("Rim", Place.All(-1)) { Rim() });
    }

    /// <summary>The lower end of the name of the next island and of the row below it, seen from the island's middle.</summary>
    public float foot => Transform.LocalPosition.Y - belowName - rowHeight;

    /// <summary>What a number and its stars cover, seen from the label's own place.</summary>
    public Rect area { get; private set; }

    /// <summary>What the row under the name of the next island covers, seen from the label's own place.</summary>
    public Rect rowArea { get; private set; }

    static RoundedBox Rim() => new()
    {
        Radius = RoundedBox.Round, Colour = default, Line = 4, LineColour = Palette.ink, CatchesPointer = false,
    };

    protected override void OnUpdate()
    {
        if (newStars.Length == 0 || age > beforeStars + fall * newStars.Length) return;
        var fallen = Fallen;
        age += Time.RealDelta;
        if (Fallen > fallen) AudioEventWrapper.PostEvent($"UI/Map/Star0{Fallen}");
        Fall();
    }

    /// <summary>How many stars are in their places.</summary>
    int Fallen => Math.Clamp((int)((age - beforeStars) / fall), 0, newStars.Length);

    void Fall()
    {
        for (var i = 0; i < newStars.Length; i++)
        {
            var way = Math.Clamp((age - beforeStars) / fall - i, 0, 1);
            newStars[i].Transform.LocalScale = new(way == 0 ? 0 : Maths.Lerp(fallingSize, 1, way));
        }
    }

    /// <summary>The name or number, which the ring of the focus goes around.</summary>
    /// <param name="before">Width of what stands before it.</param>
    SceneObject Line(float height, Label words, float before = 0)
    {
        const float room = 24, rim = 6;
        var (width, left) = (before + words.PreferredWidth, before / 2);
        ring.Active = false;
        return new("Line", new RectTransform { SizeDelta = new(width + room, height) })
        {
            new SceneObject("Words", new RectTransform { SizeDelta = new(460, height), AnchoredPosition = new(left, 0) })
            {
                words, new TextOutline { Width = rim, Colour = water },
            },
            ring,
        };
    }

    /// <summary>Shows that keys and gamepad act on the island.</summary>
    public void ShowFocus(bool hasFocus) => ring.Active = hasFocus;
}
