namespace Varnhold.Skerrywar;

/// <summary>Many sprites with one material and picture, drawn as one.</summary>
public sealed class SpriteMergerObject : Component
{
    readonly SpriteQuadMesh quads = new(0);
    readonly List<MergeableSprite> sprites = [];

    public Mesh mesh => quads.mesh;

    /// <summary>Makes an object for all sprites that look like this one.</summary>
    public static SpriteMergerObject Create(MergeableSprite example)
    {
        var (material, texture) = (example.spriteRenderer!.Material!, example.spriteRenderer.Sprite!.Texture);
        var merger = new SpriteMergerObject();
        _ = new SceneObject($"MergedSprites {material.Name} {texture.Name}", example.Object.Layer)
        {
            merger,
            new MeshRenderer(merger.mesh, MaterialsFor(material, texture)),
        };
        return merger;
    }

    /// <summary>
    /// The materials to draw with. Bushes and the like stand out from the grass by an outline; grass and flowers are part of it.
    /// </summary>
    static Material[] MaterialsFor(Material source, Texture texture)
    {
        var plain = source.Copy().Switch("_STATIC_ON");
        plain.Set(ShaderId.mainTexId, texture);
        if (!IsCalled(source.Shader.Name, "grass") || IsCalled(source.Name, "grass") || IsCalled(source.Name, "flower")) return [plain];
        var (inner, outer) = (plain.Copy().Switch("_OUTLINE_INNER"), plain.Copy().Switch("_OUTLINE_OUTER"));
        return source.Has("_Mirror") ? [inner, plain.Switch("_MIRROR_ON"), outer] : [inner, outer];

        static bool IsCalled(string name, string part) => name.Contains(part, StringComparison.OrdinalIgnoreCase);
    }

    public void Add(MergeableSprite sprite) => sprites.Add(sprite);

    /// <summary>Draws the sprites as they now are, without those that are gone.</summary>
    public void Rebuild()
    {
        quads.Reset(sprites.Count);
        Matrix4x4.Invert(Transform.WorldMatrix, out var fromWorld);
        for (var i = 0; i < sprites.Count; i++)
        {
            if (sprites[i].Alive()?.spriteRenderer.Alive() is not { } renderer) continue;
            var record = new StampRecord(renderer, sprites[i].navPos);
            quads.SetVerts(i, record with { matrix = record.matrix * fromWorld });
        }
        quads.Apply();
    }

    public void Clear()
    {
        quads.Reset(0);
        sprites.Clear();
    }
}
