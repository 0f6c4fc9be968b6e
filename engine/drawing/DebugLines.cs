namespace Engine;

/// <summary>Lines that show developers what the game thinks, over the main camera's picture.</summary>
public static class DebugLines
{
    const float thickness = 2;   // pixels

    /// <param name="Frame">For a line that is there for one frame only.</param>
    readonly record struct Line(Vector3 From, Vector3 To, Colour Colour, double Until, int? Frame);

    static readonly List<Line> lines = [];
    static int tidiedIn;
    static readonly Mesh mesh = new() { Name = "Debug lines" };
    static readonly Material material = new Material(Shader.Named("plain"), "Debug lines").Switch("_BLENDED").Switch("_OVERLAY");
    static readonly DrawList list = new();

    /// <summary>While this is off, lines cost nothing.</summary>
    public static bool Visible { get; set; }

    /// <summary>The camera that paints the world for the main one, if that doesn't do it itself.</summary>
    public static Camera? Painter { get; set; }

    /// <param name="seconds">0: for one frame.</param>
    public static void Draw(Vector3 from, Vector3 to, Colour colour, float seconds = 0)
    {
        if (!Visible) return;
        if (tidiedIn != Time.Frame) Tidy();
        lines.Add(new(from, to, colour, Time.Now + seconds, seconds == 0 ? Time.Frame : null));
    }

    /// <summary>Forgets lines that nobody saw because nothing was painted.</summary>
    static void Tidy()
    {
        tidiedIn = Time.Frame;
        lines.RemoveAll(static line => line.Frame < Time.Frame - 1);
    }

    internal static void Draw(Camera camera)
    {
        if (camera != (Painter ?? Camera.Main)) return;
        Tidy();
        if (lines.Count == 0) return;
        mesh.Clear();
        foreach (var line in lines) Add(line, camera);
        mesh.Changed();
        lines.RemoveAll(static line => line.Until <= Time.Now);
        list.Reset();
        list.SetTarget(camera.Target).SetViewport(camera.PixelArea)
            .SetProjection(camera.View, camera.Projection).Draw(mesh, Matrix4x4.Identity, material).Execute();
    }

    static void Add(Line line, Camera camera)
    {
        var (a, b) = (camera.WorldToScreen(line.From), camera.WorldToScreen(line.To));
        var aside = (b - a).XY().Normalised() * thickness / 2;
        var side = new Vector3(-aside.Y, aside.X, 0);
        Vertex Corner(Vector3 at) => new(camera.ScreenToWorld(at), default, default, line.Colour);
        mesh.AddQuad(Corner(a - side), Corner(a + side), Corner(b + side), Corner(b - side));
    }
}
