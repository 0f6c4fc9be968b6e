namespace Varnhold.Skerrywar.UI;

/// <summary>Looks at a chart, which one can drag, and throw so that it glides on.</summary>
public sealed class ChartCamera : Component
{
    /// <summary>How quickly a gliding chart comes to rest, and comes back when its edge was passed, a second.</summary>
    const float friction = 2.6f, pull = 9;

    /// <summary>How quickly the measured speed of a drag follows the real one, a second.</summary>
    const float measuring = 20;

    /// <summary>Room around the islands that can be looked at.</summary>
    static readonly Vector2 margin = new(480, 300);

    readonly Camera camera = new() { Orthographic = true, Near = -10, Far = 10, Background = Palette.sea };
    readonly Rect area;
    Vector2 speed;

    /// <summary>Begins over the island of the next battle, if there is one.</summary>
    public ChartCamera(Chart chart)
    {
        area = chart.area;
        // The paper is lighter in the middle of the picture, wherever that is on the chart.
        var paper = new SceneObject("Paper", new RectTransform())
        {
            new Canvas { InWorld = true, SortingOrder = -1 }, ChartSigns.Light(2500, 1500, Palette.lightSea),
        };
        var start = chart.islands.FirstOrDefault(static island => island.fate == IslandFate.Next) ?? chart.islands[0];
        new SceneObject("View") { this, camera, paper }.Transform.LocalPosition = start.place.WithZ();
    }

    protected override void OnStart()
    {
        FitScreen();
        Transform.LocalPosition = Inside(Transform.LocalPosition.XY()).WithZ();
    }

    /// <summary>Shows as much as the menus' layout, 2160 × 1080, and more on screens of another shape.</summary>
    void FitScreen() => camera.OrthographicSize = Math.Max(540, 1080 / camera.Aspect);

    /// <summary>The nearest place from which one sees nothing but the chart. Where all of it fits on the screen, its middle.</summary>
    Vector2 Inside(Vector2 place)
    {
        var room = area.Size / 2 + margin - new Vector2(camera.Aspect, 1) * camera.OrthographicSize;
        room = Vector2.Max(room, Vector2.Zero);
        return Vector2.Clamp(place, area.Centre - room, area.Centre + room);
    }

    protected override void OnUpdate()
    {
        FitScreen();
        var place = Transform.LocalPosition.XY();
        if (Controllers.Pointers is [var pointer, ..] && (pointer.Held & PointerButtons.Left) != 0)
        {
            var way = -pointer.Delta / camera.PixelsPerUnit(Transform.Position);
            place += way;
            speed = Maths.Lerp(speed, way / Math.Max(Time.RealDelta, 0.001f), measuring * Time.RealDelta);
        }
        else
        {
            place += speed * Time.RealDelta;
            speed *= MathF.Exp(-friction * Time.RealDelta);
            place = Maths.Lerp(Inside(place), place, MathF.Exp(-pull * Time.RealDelta));
        }
        Transform.LocalPosition = place.WithZ();
    }
}
