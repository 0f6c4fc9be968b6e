namespace Varnhold.Skerrywar.UI;

/// <summary>A way from island to island: faint dots, over which dashes of ink run as soon as one can sail there.</summary>
public sealed class SeaWay : Graphic
{
    const float dash = 22, gap = 17, width = 7, bulge = 0.1f, secondsToInk = 1.5f;

    readonly ChartIsland from, to;

    /// <summary>How much of its line the islands at both ends cover.</summary>
    Vector2 covered;

    public SeaWay(ChartIsland from, ChartIsland to)
    {
        (this.from, this.to, CatchesPointer) = (from, to, false);
        inked = isOpen ? 1 : 0;
    }

    bool isOpen => from.fate != IslandFate.Locked && to.fate != IslandFate.Locked;

    /// <summary>How much of the way is inked, 0 to 1.</summary>
    public float inked
    {
        get;
        private set => Write(ref field, value);
    }

    protected override void OnUpdate()
    {
        var way = (to.place - from.place).Normalised();
        Write(ref covered, new(from.Reach(way), to.Reach(way)));
        inked = Maths.MoveTowards(inked, isOpen ? 1 : 0, Time.RealDelta / secondsToInk);
    }

    protected override void Fill(Mesh mesh)
    {
        Vector2 way = to.place - from.place, bend = (from.place + to.place) / 2 + new Vector2(-way.Y, way.X) * bulge;
        var length = way.Length() - covered.X - covered.Y;
        var count = Maths.Round(length / (dash + gap));
        for (var i = 0; i < count; i++)
        {
            var t = (covered.X + length * (i + 0.5f) / count) / way.Length();
            Vector2 near = Maths.Lerp(from.place, bend, t), far = Maths.Lerp(bend, to.place, t);
            var ink = Math.Clamp(inked * count - i, 0, 1);
            AddMark(mesh, Maths.Lerp(near, far, t), (far - near).Normalised(), Maths.Lerp(width, dash, ink),
                Colour.Lerp(Palette.softInk.WithAlpha(0.55f), Palette.ink, ink));
        }
    }

    /// <summary>Adds a short line with round ends, or a dot.</summary>
    static void AddMark(Mesh mesh, Vector2 place, Vector2 along, float length, Colour colour)
    {
        var first = mesh.VertexCount;
        mesh.AddRoundedBox(new(-length / 2, -width / 2, length, width), width / 2, colour);
        foreach (ref var vertex in mesh.Vertices[first..])
            vertex.Position = (place + along * vertex.Position.X + new Vector2(-along.Y, along.X) * vertex.Position.Y).WithZ();
    }
}
