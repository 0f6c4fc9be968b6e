namespace Varnhold.Skerrywar;

/// <summary>Draws all corpses that look alike.</summary>
public sealed class CorpseObject : ChildComponent<CorpseManager>
{
    /// <summary>Empty meshes by the number of their corpses. Copies share all data that doesn't change.</summary>
    static readonly Dictionary<int, CorpseMesh> templates = [];

    public CorpseMesh? corpseMesh { get; private set; }

    CorpseMesh Template
    {
        get
        {
            var count = GetParent()!.corpsesPerObject;
            if (!templates.TryGetValue(count, out var template))
                templates[count] = template = new(count, PrefabManager.Instance.corpseMeshes);
            return template;
        }
    }

    public void Prepare() => _ = Template;

    public void AddCorpse(Matrix4x4 placement, SpriteAnimator looks, NavPos place)
    {
        if (corpseMesh is null) Init(looks, place.mesh!);
        corpseMesh!.AddCorpse(placement, looks, place);
    }

    void Init(SpriteAnimator looks, NavigationMesh ground)
    {
        corpseMesh = new(Template);
        corpseMesh.mesh.Bounds = ground.bounds.Grown(0.05f);
        var material = PrefabManager.Instance.corpseMaterial;
        var renderer = new MeshRenderer(corpseMesh.mesh,
            GetParent()!.onIsland ? MeshMerger.GetMaterialVariant(material, "_ISLAND_ON", "_OnIsland") : material);
        var properties = new PropertyBlock();    // not the soldier's own properties, which may say that he was chosen
        properties.Set(ShaderId.mainTexId, looks.fallenSprite?.Texture);
        properties.Set("_PartTex", looks.partTexture);
        renderer.SetProperties(properties);
        Object.Add(renderer);
    }
}
