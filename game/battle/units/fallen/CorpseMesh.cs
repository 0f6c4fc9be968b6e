namespace Varnhold.Skerrywar;

/// <summary>Up to a fixed number of corpses in one mesh, which has as many triangles as there are dead.</summary>
public sealed class CorpseMesh
{
    /// <summary>How far a limb may hang over the rim of the ground.</summary>
    const float overhang = 0.08f;

    /// <summary>A corpse counts as on a spot up to that height above it.</summary>
    const float spotHeight = 0.2f;

    readonly record struct CorpseSlot(int meshIndex, int firstVertex, int vertexCount);

    readonly CorpseSlot[] slots;
    readonly Mesh[] sources;
    int next;

    public readonly Mesh mesh = new() { Name = "Corpses" };

    /// <param name="shapes">The shapes of a lying body. Each corpse has one of them, by chance.</param>
    public CorpseMesh(int count, Mesh[] shapes)
    {
        sources = shapes;
        slots = new CorpseSlot[count];
        var vertices = 0;
        for (var i = 0; i < count; i++)
        {
            var shape = Chance.Main.Int(shapes.Length);
            slots[i] = new(shape, vertices, shapes[shape].VertexCount);
            vertices += shapes[shape].VertexCount;
        }
    }

    public CorpseMesh(CorpseMesh template) => (slots, sources) = (template.slots, template.sources);

    public void Clear()
    {
        foreach (ref var vertex in mesh.Vertices) vertex.Position = default;
        mesh.Changed();
    }

    /// <param name="looks">The dead man's clothes, and how he lies.</param>
    /// <param name="place">The place where he died.</param>
    public void AddCorpse(Matrix4x4 placement, SpriteAnimator looks, NavPos place)
    {
        if (looks.fallenSprite is not { } picture) return;
        var slot = slots[next];
        next = (next + 1) % slots.Length;
        var isAtRim = place.borderWeight > 0;
        var spot = place.hasIsland && NavSpot.FindNearest(place.worldPosition, includeOccupied: true) is { } nearest
            ? nearest.footprintBounds : default;
        spot = Box.Between(spot.Min, spot.Max + Vector3.UnitY * spotHeight);

        var (toLocal, toWorld) = (place.transform!.InverseMatrix, place.transform.WorldMatrix);
        if (mesh.VertexCount == slot.firstVertex) mesh.Append(sources[slot.meshIndex], default);
        var source = sources[slot.meshIndex].Vertices;
        var vertices = mesh.Vertices.Slice(slot.firstVertex, slot.vertexCount);
        for (var i = 0; i < vertices.Length; i++)
        {
            ref var vertex = ref vertices[i];
            var onPicture = picture.Bounds.PointAt(source[i].Position.ToGround2D());
            var point = Vector3.Transform(Vector3.Transform(new(onPicture.X, 0, onPicture.Y), placement), toLocal);
            if (isAtRim) point = KeptOnGround(point, place);
            vertex.Position = point;
            vertex.Uv0 = picture.UvArea.PointAt(source[i].Uv0);
            vertex.Colour = new Colour(looks.color.R, looks.color.G,
                spot.Contains(Vector3.Transform(point, toWorld)) ? 1 : 0, place.surfaceShade);
            vertex.Uv2 = new(looks.luck, 0);
        }
        mesh.Changed();
    }

    static Vector3 KeptOnGround(Vector3 point, NavPos from)
    {
        if (from.SetPosition(point)) return point;
        var beyond = (point - from.position).ClampMagnitude(overhang);
        return from.position with { Y = point.Y } + beyond with { Y = 0 };
    }
}
