namespace Varnhold.Skerrywar;

/// <summary>Draws the latest sprites of one kind that were left somewhere, all at once.</summary>
public sealed class SpriteStamper : Component
{
    static readonly ShaderId mirrorId = "_Mirror";
    static readonly Dictionary<(Material, bool Loose), Material[]> variants = [];

    SpriteQuadMesh quads = null!;
    int nextIndex;

    public static SpriteStamper Create(SceneObject parent, StampRecord record, int capacity, bool loose)
    {
        var stamper = new SpriteStamper { quads = new(capacity) };
        var renderer = new MeshRenderer(stamper.quads.mesh, VariantsOf(record.material!, loose));
        var picture = new PropertyBlock();
        picture.Set(ShaderId.mainTexId, record.texture);
        renderer.SetProperties(picture);
        parent.Add(new SceneObject($"SpriteStamper {record.material!.Name}", record.layer) { stamper, renderer });
        return stamper;
    }

    /// <summary>
    /// The materials to draw with. Sprites that stay in their place are also mirrored in the water, if the material can do that.
    /// </summary>
    static Material[] VariantsOf(Material material, bool loose)
    {
        if (variants.TryGetValue((material, loose), out var known)) return known;
        return variants[(material, loose)] = !loose && material.Has(mirrorId)
            ? [material.Copy().Switch("_STATIC_ON"), material.Copy().Switch("_STATIC_ON").Switch("_MIRROR_ON")]
            : [material.Copy().Switch("_LOOSE_ON")];
    }

    public void Add(StampRecord record)
    {
        quads.SetVerts(nextIndex, record with { matrix = record.matrix * Transform.InverseMatrix });
        quads.Apply();
        nextIndex = (nextIndex + 1) % quads.capacity;
    }

    public void Clear() => quads.ClearQuads();
}
