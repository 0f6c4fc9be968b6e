namespace Varnhold.Skerrywar;

/// <summary>Shows the player where a squad is going: the spot, and a dotted line that leads there.</summary>
public sealed class EnglishPatherVisualizer : SquadComponent, NavSpot.IHighlight, ISquadSetup
{
    /// <summary>The most dots in a route, and how far apart they are.</summary>
    const int MaxQuads = 256;
    const float dotDistance = 0.2f;

    const int longestTrace = 1024;

    /// <summary>How quickly the picture follows the squad, a second.</summary>
    const float easing = 10;

    /// <summary>How high above the ground the end of the route lies.</summary>
    static readonly Vector3 endLift = new(0, 0.05f, 0);

    static readonly ShaderId fillId = "_Fill", outlineId = "_Outline", shadeId = "_Shade", navDistId = "_NavDist", radiusId = "_Radius";

    /// <summary>Meshes of displays that are gone, to be used again.</summary>
    static readonly Stack<Mesh> meshPool = [];

    static int meshCount;

    // Set by the template

    public MeshRenderer pathEnd = null!, path = null!;

    readonly PropertyBlock endBlock = new(), pathBlock = new();

    /// <summary>How well the route (x) and its end (y) are seen.</summary>
    Vector2 visibility;

    float shownDistance, radiusBlend;
    NavSpot? highlightedSpot;

    /// <summary>The squad's colour, as strong as the end is seen.</summary>
    public Colour highlightColor { get; private set; }

    EnglishSquad? playerSquad => squad as EnglishSquad;

    public void SquadSetup(Squad squad)
    {
        squad.onWipedOut += ClearHighlight;
        path.Mesh = TakeRouteMesh();
    }

    protected override void OnStart()
    {
        highlightColor = ((playerSquad?.hero?.color ?? Colour.White) * 1.2f).WithAlpha(1);
        endBlock.Set(ShaderId.colorId, highlightColor);
        pathBlock.Set(ShaderId.colorId, highlightColor);
    }

    /// <summary>Makes a diamond for each dot. All its corners are on one point: the shader gives it a size.</summary>
    static Mesh TakeRouteMesh()
    {
        if (meshPool.TryPop(out var used)) return used;
        var mesh = new Mesh { Name = $"PathMesh {++meshCount}" };
        mesh.AddVertices(4 * MaxQuads).Clear();
        var indices = mesh.AddIndices(6 * MaxQuads);
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 3, 0];
        for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + corners[i % 6];
        mesh.Bounds = new(default, new(500));
        return mesh;
    }

    /// <param name="target">Where the squad goes. Null: the display fades, as after a walk.</param>
    /// <param name="drawRoute">Whether the whole route is shown, not only its end.</param>
    public void ShowPath(IPathTarget? target, bool drawRoute)
    {
        SetHighlightedSpot(target as NavSpot);
        if (target is null) return;
        pathEnd.Transform.Position = target.endPointPosition + endLift;
        pathEnd.Mesh = target.endPointMesh;
        var dots = drawRoute ? TraceRoute(target) : 0;
        path.Mesh!.Vertices[(4 * dots)..].Clear();
        path.Mesh.Changed();
    }

    /// <returns>The number of dots in the route.</returns>
    int TraceRoute(IPathTarget target)
    {
        var place = Start();
        if (!place.isValid || target.GetDistanceFrom(place) is not (var whole and < float.PositiveInfinity)) return 0;
        shownDistance = whole;
        var dots = 0;
        var carry = 0f;
        for (var i = 0; i < longestTrace && dots < MaxQuads; i++)
        {
            var before = place.worldPosition;
            target.SampleDistanceDir(place, out var direction, out var distance);
            place.Move(direction.Normalised() * dotDistance);
            var now = place.worldPosition;
            if (target.endPointBounds.Contains(now) || distance < dotDistance) break;
            var step = Vector3.Distance(before, now);
            for (carry += step; carry > dotDistance && dots < MaxQuads; dots++)
            {
                carry -= dotDistance;
                WriteDot(dots, Maths.MoveTowards(now, before, carry) + endLift, distance - step + carry);
            }
        }
        return dots;
    }

    NavPos Start()
    {
        if (playerSquad?.HeroAgent is not { } hero) return squad!.GetNavPos();
        return hero.navPos.isValid
            ? hero.navPos
            : new(squad!.faction.island!.navigationMesh, hero.Transform.Position, isWorldPoint: true, heightWeight: 1);
    }

    void WriteDot(int dot, Vector3 point, float distance)
    {
        ReadOnlySpan<Vector2> corners = [new(-1, 0), new(0, -1), new(1, 0), new(0, 1)];
        var vertices = path.Mesh!.Vertices.Slice(4 * dot, 4);
        for (var i = 0; i < 4; i++) vertices[i] = new(point) { Uv0 = corners[i], Uv1 = new(distance, 0) };
    }

    void SetHighlightedSpot(NavSpot? spot)
    {
        if (spot == highlightedSpot) return;
        highlightedSpot?.RemoveHighlight(this);
        highlightedSpot = spot;
        spot?.AddHighlight(this);
    }

    void ClearHighlight() => SetHighlightedSpot(null);

    protected override void OnLateUpdate()
    {
        var left = DistanceLeft();
        if (left < shownDistance) shownDistance = Maths.Lerp(shownDistance, left, Time.RealDelta * easing);

        var selected = EnglishSquad.SelectedSquad;
        var selectionVisibility = selected is null ? Vector2.Zero : selected == squad ? new(1, 0.8f) : new(1, 0);
        var distanceVisibility = new Vector2(1, 0.2f) * Math.Clamp((shownDistance - 0.5f) / 0.5f, 0, 1);
        visibility = Maths.Lerp(visibility, VectorUtility.Screen(selectionVisibility, distanceVisibility), Time.RealDelta * easing);
        radiusBlend = Maths.Lerp(radiusBlend, selected == squad ? 1 : 0, Time.RealDelta * easing);
        highlightColor = highlightColor.WithAlpha(visibility.Y);

        pathEnd.Object.Active = !visibility.Near(Vector2.Zero);
        path.Object.Active = shownDistance > 0.01f;
        endBlock.Set(outlineId, visibility.X);
        endBlock.Set(fillId, visibility.Y);
        endBlock.Set(shadeId, visibility.Y * 0.3f);
        pathEnd.SetProperties(endBlock);
        pathBlock.Set(navDistId, shownDistance);
        pathBlock.Set(fillId, visibility.X);
        pathBlock.Set(shadeId, visibility.X * 0.3f);
        pathBlock.Set(radiusId, radiusBlend);
        path.SetProperties(pathBlock);
    }

    /// <summary>How far the squad still has to go: the mean of the hero's way and the shortest one.</summary>
    float DistanceLeft()
    {
        if (squad is not { agents.Count: > 0 }) return 0;
        var least = float.MaxValue;
        foreach (var agent in squad.agents) least = Math.Min(least, agent.orderDistance);
        return playerSquad?.HeroAgent is { } hero ? (least + hero.orderDistance) / 2 : least;
    }

    protected override void OnDestroy()
    {
        ClearHighlight();
        if (path.Alive()?.Mesh is { } mesh) meshPool.Push(mesh);
    }
}
