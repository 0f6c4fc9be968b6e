namespace Varnhold.Skerrywar.Flag;

/// <summary>The cloth of a flag: a strip with a hero's picture, laid along the points of <see cref="FlagPhysics"/>.</summary>
/// <remarks>
/// The picture's left border is wound around the pole, and its top border says how far above the points the cloth ends.
/// Where a corner is in the world stands in its third and fourth coordinates, for the shader to put it there. The second
/// ones say how far along the cloth it is.
/// </remarks>
public sealed class FlagMesh : AgentComponent
{
    const int segments = 12, columns = segments + 1;

    /// <summary>Distance of the columns on straight cloth, compared with an even split. Where the cloth bends they lie closer.</summary>
    const float stretch = 1.5f;

    /// <summary>How quickly the box that pointers hit follows the cloth, a frame.</summary>
    const float colliderEasing = 0.4f;

    /// <summary>Meshes of flags that are gone, to be used again.</summary>
    static readonly Stack<Mesh> meshPool = [];

    readonly PropertyBlock propertyBlock = new();
    FlagPhysics physics = null!;
    BoxCollider? boxCollider;
    Mesh? mesh;
    Sprite? sprite;
    SpriteBounds spriteBounds;

    /// <summary>The direction to the right, as the camera sees it.</summary>
    Vector3 right;

    /// <summary>The corners at the free end of the cloth, in the world.</summary>
    public Vector3 lowerEnd { get; private set; }

    public Vector3 upperEnd { get; private set; }

    protected override void OnCreate() => StartDrawing();

    /// <summary>Begins to draw, if the flag has not yet: a hero gets his flag before he is seen.</summary>
    Mesh StartDrawing()
    {
        if (mesh is not null) return mesh;
        mesh = meshPool.TryPop(out var used) ? used : NewMesh();
        mesh.Vertices.Clear();   // clear until the flag has a hero's picture
        mesh.Changed();
        physics = Get<FlagPhysics>()!;
        boxCollider = GetBelow<BoxCollider>(inactive: true);
        var renderer = Get<MeshRenderer>()!;
        renderer.Mesh = mesh;
        Object.Add(new SceneObject("Mirror", GameLayers.mirror.number) { new MeshRenderer(mesh, renderer.Material!) });
        return mesh;
    }

    static Mesh NewMesh()
    {
        var mesh = new Mesh { Name = "Flag" };
        mesh.AddVertices(2 * columns);
        for (var v = 0; v < 2 * segments; v += 2)
        {
            mesh.AddTriangle(v, v + 1, v + 2);
            mesh.AddTriangle(v + 2, v + 1, v + 3);
            mesh.AddTriangle(v, v + 2, v + 1);
            mesh.AddTriangle(v + 2, v + 3, v + 1);
        }
        mesh.Bounds = new(default, new(5000));   // the shader moves the corners elsewhere
        return mesh;
    }

    protected override void Setup()
    {
        if (GetEnglishSquad()?.hero is { } hero) SetHero(hero);
    }

    /// <summary>Gives the flag a hero's picture and colour.</summary>
    public void SetHero(HeroDefinition hero)
    {
        var flag = hero.monoHero!.flag;
        if (flag == sprite) return;
        sprite = flag;
        spriteBounds = new(flag);
        foreach (ref var vertex in StartDrawing().Vertices) vertex.Colour = hero.color;
        propertyBlock.Set(ShaderId.mainTexId, flag.Texture);
        foreach (var renderer in AllBelow<MeshRenderer>(inactive: true)) renderer.SetProperties(propertyBlock);
        FitCollider(spriteBounds.vertexBounds.Width * 0.7f);
    }

    protected override void OnLateUpdate()
    {
        if (sprite is null || mesh is null) return;
        BuildCloth(mesh.Vertices);
        FollowCloth(mesh.Vertices);
        (lowerEnd, upperEnd) = (PlaceOf(mesh.Vertices[^2]), PlaceOf(mesh.Vertices[^1]));
        mesh.Changed();
    }

    void BuildCloth(Span<Vertex> cloth)
    {
        right = LevelCamera.HasInstance ? LevelCamera.Instance.Transform.Right : default;
        var bounds = spriteBounds.vertexBounds;
        var border = sprite!.Border;
        var perPixel = bounds.Size / sprite.Area.Size;
        float rolled = border.Left * perPixel.X, above = border.Top * perPixel.Y;
        var step = (bounds.Width - rolled) / segments * stretch;

        Vector3 start = Transform.Position, up = Transform.Up, last = start;
        var points = physics.points;
        var tangent = points.Count > 0 ? (points[0].position - start) / 6 : default;
        var length = rolled;
        foreach (var point in points)
        {
            // Each stretch of cloth goes from halfway to the last point to halfway to this one.
            var third = (point.position - start) / 3;
            var end = (start + point.position) / 2;
            var nextUp = (up + point.up) / 2;
            var progress = step / Math.Max(Vector3.Distance(start, end), 1e-4f);
            for (var t = 0f; t < 1; t += progress)
            {
                var at = VectorUtility.Bezier(start, start + tangent, end - third, end, t);
                var lean = Maths.Lerp(up, nextUp, t);
                length += Vector3.Distance(last, at);
                if (length > bounds.Width)
                {
                    Finish(cloth, Maths.MoveTowards(at, last, length - bounds.Width), lean, above);
                    return;
                }
                Put(cloth, at, lean, above, length / bounds.Width);
                cloth = cloth[2..];
                if (cloth.IsEmpty) return;
                last = at;
            }
            (start, tangent, up) = (end, third, nextUp);
        }
        var tooLong = length + Vector3.Distance(last, start) - bounds.Width;
        Finish(cloth, Maths.MoveTowards(start, last, Math.Max(0, tooLong)), up, above);
    }

    /// <summary>Puts all columns that are left onto one line, at the end of the cloth.</summary>
    void Finish(Span<Vertex> cloth, Vector3 at, Vector3 up, float above)
    {
        for (; !cloth.IsEmpty; cloth = cloth[2..]) Put(cloth, at, up, above, 1);
    }

    /// <summary>
    /// Turns the cloth about its pole, so that most of its width is seen even by those who look along the wind. It is narrow only while it
    /// swings from one side to the other.
    /// </summary>
    Vector3 Shown(Vector3 at)
    {
        const float better = 0.7f, swing = 0.12f;
        var way = at - Transform.Position;
        float across = Vector3.Dot(way, right), length = way.GroundLength(), hidden = length * length - across * across;
        if (hidden <= 0) return at;
        var shown = Math.Clamp(across / (swing * length), -1, 1) * MathF.Sqrt(length * length - (1 - better) * hidden);
        return at + right * (shown - across)
            + (way.Flatten() - right * across) * (MathF.Sqrt(Math.Max(0, length * length - shown * shown) / hidden) - 1);
    }

    /// <summary>Writes the lower and the upper corner of a column.</summary>
    void Put(Span<Vertex> column, Vector3 at, Vector3 up, float above, float along)
    {
        at = Shown(at);
        for (var i = 0; i < 2; i++)
        {
            var corner = at + up * (above - (1 - i) * spriteBounds.vertexBounds.Height);
            column[i].Uv0 = spriteBounds.uvRect.PointAt(new(along, i));
            column[i].Uv1 = new(along, 0);
            column[i].Uv2 = corner.XY();
            column[i].Uv3 = new(corner.Z, 1);
        }
    }

    void FollowCloth(ReadOnlySpan<Vertex> cloth)
    {
        if (boxCollider is null) return;
        var sum = Vector3.Zero;
        for (var v = 0; v < cloth.Length; v += 2) sum += PlaceOf(cloth[v]) - PlaceOf(cloth[3]);
        FitCollider(Maths.Lerp(boxCollider.Size.Z, sum.Length() / columns, colliderEasing));
        var way = sum.Flatten();
        if (!way.Near(Vector3.Zero)) boxCollider.Transform.Rotation = Maths.LookRotation(way);
    }

    static Vector3 PlaceOf(in Vertex corner) => new(corner.Uv2, corner.Uv3.X);

    void FitCollider(float reach)
    {
        if (boxCollider is null) return;
        var corner = new Vector3(0, -spriteBounds.vertexBounds.Height / boxCollider.Transform.WorldScale.Y, reach);
        boxCollider.Centre = corner / 2;
        boxCollider.Size = Vector3.Abs(corner) + new Vector3(0.1f, 0, 0);
    }

    protected override void OnDestroy()
    {
        if (mesh is not null) meshPool.Push(mesh);
        mesh = null;
    }
}
