namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The grounds that menus stand on. Each covers what lies below, takes the pointer from it, and comes and goes by itself.
/// </summary>
public static class Screens
{
    /// <summary>Seconds between two parts that come in one after the other.</summary>
    const float step = 0.04f;

    /// <summary>A menu over the game, which is dimmed.</summary>
    public static SceneObject Over(string name, UIScreen menu, params ReadOnlySpan<SceneObject> parts) => Cover(name, menu, Dim(), parts);

    /// <summary>A menu over a game that stands still, which is dimmed and blurred.</summary>
    public static SceneObject OverStill(string name, UIScreen menu, params ReadOnlySpan<SceneObject> parts) =>
        Cover(name, menu, new("View", Place.Beyond()) { new RawImage { Enabled = false }, new SoftView(), Dim() }, parts);

    /// <summary>A menu over another one, which is dimmed and blurred.</summary>
    public static SceneObject OverMenu(string name, UIScreen menu, params ReadOnlySpan<SceneObject> parts) =>
        Cover(name, menu, new("View", Place.Beyond()) { new RawImage { Enabled = false }, new SoftView { hasMenus = true }, Dim() }, parts);

    /// <summary>
    /// A menu on the chart's sea, with nothing of the game behind it. Its title stands beside the back button, its parts in a body of
    /// 2064 × 848 below.
    /// </summary>
    public static SceneObject Full(string name, UIScreen menu, Words title, params ReadOnlySpan<SceneObject> parts)
    {
        var body = new SceneObject("Body", Place.Body()) { new TallSheet { size = menu.tallBody } };
        foreach (var part in parts) body.Add(part);
        menu.purseEdge = 48;
        return Cover(name, menu, Panels.Sea(Place.Beyond()), [TopTitle(title, Palette.ink, menu.tallTitle), body]);
    }

    /// <summary>The name of a full screen, beside the back button, or below that on tall screens.</summary>
    public static SceneObject TopTitle(Words title, Colour colour, float tallWidth = 1000, float width = 1000) =>
        new("Title", Place.At(192, 28, width, 124))
        {
            Lettering.Name(title, Lettering.topTitle, colour, TextAlignment.MiddleLeft),
            new TallPlace(Place.At(60, 28 + TallPlace.row, tallWidth, 124)),
        };

    /// <summary>A menu without a ground: what lies beside its parts stays in sight, and can be pressed.</summary>
    public static SceneObject Open(string name, RectTransform place, UIScreen menu, params ReadOnlySpan<SceneObject> parts)
    {
        var screen = new SceneObject(name, place) { menu, new UIVisibilityScaleFade { hiddenScale = 1 }, new CanvasGroup() };
        foreach (var part in parts) screen.Add(part);
        return screen;
    }

    /// <summary>A card in the middle that grows a little as it comes.</summary>
    public static SceneObject Dialog(string name, UIScreen menu, Vector2 size, params ReadOnlySpan<SceneObject> parts)
    {
        const float edge = 48, largest = 1.4f;
        var growing = new UIVisibilityScaleFade { tallScale = Math.Min((TallPlace.width - 2 * edge) / size.X, largest) };
        var card = new SceneObject("Card", new RectTransform { SizeDelta = size })
        {
            Panels.Sheet(Panels.largeRadius), growing, new CanvasGroup(),
        };
        foreach (var part in parts) card.Add(part);
        menu.entrance = [.. menu.entrance, growing];
        return Over(name, menu, card);
    }

    /// <summary>Takes every press beside a menu's parts. It belongs below them.</summary>
    public static SceneObject Beside(Action press)
    {
        var area = new UIClickable { allowHoverAudio = false };
        area.clicked += press;
        return new("Beside", Place.Beyond()) { new EmptyGraphic(), new UIPointerReceiver(), area };
    }

    /// <summary>Lets things slide in one after the other whenever the menu opens.</summary>
    /// <param name="side">The side that they come from: (−1, 0) is the left, (0, 1) the top.</param>
    public static SceneObject[] OneByOne(UIScreen menu, Vector2 side, params SceneObject[] things)
    {
        var first = menu.entrance.Length;
        menu.entrance = [.. menu.entrance, .. things.Select((thing, i) =>
            thing.Add(UIVisibilityPivot.From(side, ((RectTransform)thing.Transform).Pivot, appearDelay: step * (first + i))))];
        return things;
    }

    /// <summary>Lets a thing rise into its place whenever the menu opens.</summary>
    public static void Rise(UIScreen menu, SceneObject thing, float way, float seconds)
    {
        var place = (RectTransform)thing.Transform;
        var below = place.Pivot + new Vector2(0, way / place.SizeDelta.Y);
        var visibility = new UIVisibilityPivot { visiblePivot = place.Pivot, hiddenPivot = below, showAnim = new(3 / seconds, 0.2f) };
        thing.Add(visibility);
        menu.entrance = [.. menu.entrance, visibility];
    }

    /// <summary>Lets a sound lie under a menu for as long as it is open.</summary>
    public static void Sound(UIScreen menu, string ambience)
    {
        menu.opened += () =>
        {
            if (!Sounds.IsPlaying(ambience)) AudioEventWrapper.PostEvent(ambience);
        };
        menu.closed += () => AudioEventWrapper.PostEvent(ambience, action: AudioAction.Stop);
    }

    static SceneObject Dim() => new("Dim", Place.Beyond()) { new RawImage { Colour = Palette.dim } };

    static SceneObject Cover(string name, UIScreen menu, SceneObject ground, ReadOnlySpan<SceneObject> parts) =>
        Open(name, Place.All(), menu, [ground, .. parts]);
}
