namespace Varnhold.Skerrywar.UI;

/// <summary>An ornament that draws itself from its middle outwards, and vanishes the same way.</summary>
/// <remarks>The red of its picture tells how late a point is drawn: black is the first, red the last.</remarks>
public sealed class UiFlairGraphic : SpriteGraphic
{
    static readonly Material flair = new(Shader.Named("flair"), "Flair");

    /// <summary>What the sprite shows: the whole ornament, its left half, or its upper left quarter. The rest is mirrored.</summary>
    public enum FlairMode { None = 0, Mirror = 1, Quadrants = 2 }

    /// <summary>How much is drawn: 1 is all.</summary>
    public float progress
    {
        get;
        set => Write(ref field, value);
    } = 1;

    /// <summary>How much has vanished again: 1 is all.</summary>
    public float fade
    {
        get;
        set => Write(ref field, value);
    }

    public FlairMode mode
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>How fast it turns, in degrees a second.</summary>
    public float pace;

    protected override Material StandardMaterial => flair;

    /// <summary>Draws the ornament, keeps it for a while and lets it vanish. All times are in real seconds.</summary>
    public void Play(float revealTime, float holdTime = float.MaxValue, float fadeTime = 0)
    {
        StopRoutines();
        StartRoutine(Steps(revealTime, holdTime, fadeTime));
    }

    IEnumerator Steps(float revealTime, float holdTime, float fadeTime)
    {
        fade = 0;
        for (var time = 0f; time < revealTime; time += Time.RealDelta)
        {
            progress = time / revealTime;
            yield return null;
        }
        progress = 1;
        yield return Wait.RealSeconds(holdTime);
        for (var time = 0f; time < fadeTime; time += Time.RealDelta)
        {
            fade = time / fadeTime;
            yield return null;
        }
        fade = 1;
    }

    protected override void OnUpdate()
    {
        if (pace != 0) Transform.LocalEuler = new(0, 0, (float)(Time.RealNow * pace % 360));
    }

    protected override void Fill(Mesh mesh)
    {
        if (sprite is null || progress <= 0 || fade >= 1 || Colour.A <= 0) return;
        var place = RectTransform.Rect;
        var (half, quarter) = (place.Size with { X = place.Width / 2 }, place.Size / 2);
        var left = place.Min with { Y = place.Centre.Y };
        var right = left with { X = place.Max.X };
        Span<Rect> copies = mode switch
        {
            FlairMode.Mirror => [new(place.Min, half), new(new(right.X, place.Y), half * new Vector2(-1, 1))],
            FlairMode.Quadrants =>
            [
                new(left, quarter), new(right, quarter * new Vector2(-1, 1)), new(left, quarter * new Vector2(1, -1)), new(right, -quarter),
            ],
            _ => [place],
        };
        foreach (var copy in copies)
        {
            var first = mesh.VertexCount;
            foreach (ref readonly var vertex in sprite.Mesh.Vertices)
            {
                var at = copy.PointAt((vertex.Position.XY() - sprite.Bounds.Min) / sprite.Bounds.Size);
                mesh.Add(new(at.WithZ(), Vector3.UnitZ, vertex.Uv0, Colour) { Uv1 = new(progress, fade) });
            }
            foreach (var index in sprite.Mesh.Indices) mesh.AddIndices(1)[0] = first + index;
        }
    }
}
