namespace Varnhold.Skerrywar.Flag;

/// <summary>The cloth of a flag: a strip with a hero's picture, laid along the points of <see cref="FlagPhysics"/>.</summary>
/// <remarks>
/// The picture's left border is wound around the pole, and its top border says how far above the points the cloth ends.
/// Where a corner is in the world stands in its third and fourth coordinates, for the shader to put it there.
/// </remarks>
public sealed class FlagMesh : AgentComponent
{
    const int segments = 12, columns = segments + 1;

    /// <summary>Columns lie closer where the cloth bends.</summary>
    const float stretch = 1.5f;

    /// <summary>A frame: how quickly the box follows the cloth.</summary>
    const float colliderEasing = 0.4f;

    const string mirrorKeyword = "_MIRROR_ON";

    /// <summary>Of flags that are gone.</summary>
    static readonly Stack<Mesh> meshPool = [];

    /// <summary>Of the flag that is being laid: lower and upper corner of each column.</summary>
    static readonly Vector3[] vertices = new Vector3[2 * columns];
    static readonly Vector2[] uvs = new Vector2[2 * columns];

    readonly PropertyBlock propertyBlock = new();
    FlagPhysics physics = null!;
    MeshRenderer meshRenderer = null!;
    MeshRenderer? mirrorRenderer;
    BoxCollider? boxCollider;
    Mesh? mesh;
    Sprite? sprite;
    SpriteBounds spriteBounds;

    protected override void OnCreate()
    {
        physics = Get<FlagPhysics>()!;
        meshRenderer = Get<MeshRenderer>()!;
        boxCollider = GetBelow<BoxCollider>();
        mesh = meshPool.TryPop(out var used) ? used : NewMesh();
        meshRenderer.Mesh = mesh;
        mirrorRenderer = new(mesh, MeshMerger.GetMaterialVariant(meshRenderer.Material!, mirrorKeyword, "_Mirror"));
        Object.Add(new SceneObject("Mirror", Object.Layer) { mirrorRenderer });
    }

    static Mesh NewMesh()
    {
        var mesh = new Mesh { Name = "Flag" };
        mesh.AddVertices(2 * columns).Clear();
        for (var v = 0; v < 2 * segments; v += 2)
        {
            mesh.AddTriangle(v, v + 1, v + 2);
            mesh.AddTriangle(v + 2, v + 1, v + 3);
            mesh.AddTriangle(v, v + 2, v + 1);
            mesh.AddTriangle(v + 2, v + 3, v + 1);
        }
        mesh.Bounds = new(default, new(5000));   // its shader puts it elsewhere
        return mesh;
    }

    protected override void Setup()
    {
        if (GetEnglishSquad()?.hero is { } hero) SetHero(hero);
    }

    /// <summary>Gives it a hero's picture and colour.</summary>
    public void SetHero(HeroDefinition hero)
    {
        var flag = hero.monoHero!.flag;
        if (flag == sprite || mesh is null) return;
        sprite = flag;
        spriteBounds = new(flag);
        foreach (ref var vertex in mesh.Vertices) vertex.Colour = hero.color;
        propertyBlock.Set(ShaderId.mainTexId, flag.Texture);
        meshRenderer.SetProperties(propertyBlock);
        mirrorRenderer!.SetProperties(propertyBlock);
        FitCollider(spriteBounds.vertexBounds.Width * 0.7f);
    }

    protected override void OnLateUpdate()
    {
        if (sprite is null || mesh is null) return;
        BuildCloth();
        FollowCloth();
        Upload(mesh);
    }

    void BuildCloth()
    {
        var bounds = spriteBounds.vertexBounds;
        var border = sprite!.Border;
        var perPixel = bounds.Size / sprite.Area.Size;
        float rolled = border.Left * perPixel.X, above = border.Top * perPixel.Y;
        var step = (bounds.Width - rolled) / segments * stretch;

        Vector3 start = Transform.Position, up = Transform.Up, last = start;
        var points = physics.points;
        var tangent = points.Count > 0 ? (points[0].position - start) / 6 : default;
        var length = rolled;
        var column = 0;
        foreach (var point in points)
        {
            // From halfway to the last point to halfway to this one.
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
                    Finish(column, Maths.MoveTowards(at, last, length - bounds.Width), lean, above);
                    return;
                }
                Put(column++, at, lean, above, length / bounds.Width);
                if (column == columns) return;
                last = at;
            }
            (start, tangent, up) = (end, third, nextUp);
        }
        Finish(column, start, up, above);
    }

    /// <summary>All that is left of the cloth ends on one line.</summary>
    void Finish(int column, Vector3 at, Vector3 up, float above)
    {
        for (; column < columns; column++) Put(column, at, up, above, 1);
    }

    void Put(int column, Vector3 at, Vector3 up, float above, float along)
    {
        var uv = spriteBounds.uvRect;
        vertices[2 * column] = at + up * (above - spriteBounds.vertexBounds.Height);
        vertices[2 * column + 1] = at + up * above;
        uvs[2 * column] = new(uv.X + along * uv.Width, uv.Y);
        uvs[2 * column + 1] = new(uv.X + along * uv.Width, uv.Max.Y);
    }

    void FollowCloth()
    {
        if (boxCollider is null) return;
        var sum = Vector3.Zero;
        for (var v = 0; v < vertices.Length; v += 2) sum += vertices[v] - vertices[3];
        FitCollider(Maths.Lerp(boxCollider.Size.Z, sum.Length() / columns, colliderEasing));
        var way = sum.Flatten();
        if (!way.Near(Vector3.Zero)) boxCollider.Transform.Rotation = Maths.LookRotation(way);
    }

    void FitCollider(float reach)
    {
        if (boxCollider is null) return;
        var corner = new Vector3(0, -spriteBounds.vertexBounds.Height, reach);
        boxCollider.Centre = corner / 2;
        boxCollider.Size = Vector3.Abs(corner) + new Vector3(0.1f, 0, 0);
    }

    static void Upload(Mesh mesh)
    {
        var corners = mesh.Vertices;
        for (var i = 0; i < corners.Length; i++)
        {
            corners[i].Uv0 = uvs[i];
            corners[i].Uv2 = vertices[i].XY();
            corners[i].Uv3 = new(vertices[i].Z, 1);
        }
        mesh.Changed();
    }

    protected override void OnDestroy()
    {
        if (mesh is not null) meshPool.Push(mesh);
        mesh = null;
    }
}
