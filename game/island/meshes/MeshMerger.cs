namespace Varnhold.Skerrywar;

/// <summary>Turns the many small meshes of an island's modules into one for each material, and softens them.</summary>
/// <remarks>
/// A material may have three variants, told by a keyword: as it stands, as the water shows it, and as an outline around it.
/// </remarks>
public sealed class MeshMerger : IslandComponent, IIslandProcessor, IIslandFirstEnter
{
    const int verticesPerStep = 40;

    /// <summary>The share of the softening that goes sideways. With more of it, cliffs would lean.</summary>
    const float upright = 0.35f;

    /// <summary>Copies of materials with a keyword switched on. All islands share them.</summary>
    static readonly Dictionary<(Material, string), Material> materialVariants = [];

    /// <summary>Empty meshes, which all mergers share.</summary>
    static readonly GenericPool<Mesh> meshPool = new(onGet: null, onRelease: static mesh => mesh.Clear());

    static readonly ShaderId mirrorId = "_Mirror";

    /// <summary>The material whose mesh gets an outline.</summary>
    public Material? outlineMaterial;

    /// <summary>
    /// The material whose mesh goes on to beyond the fog, and the one that it has there, which also takes over its water.
    /// </summary>
    public Material? fogSourceMaterial, fogMaterial;

    readonly List<Mesh> ownMeshes = new(6);

    /// <summary>The renderers that show the island as it stands.</summary>
    public List<MeshRenderer> renderers { get; } = new(3);

    /// <summary>The mesh with the outline, once there is one.</summary>
    Mesh? outlined;

    /// <summary>The parent of all that is merged.</summary>
    public Transform container { get; private set; } = null!;

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var step = new GenInfo("Merging Meshes");
        container = Object.Add(new SceneObject("Mesh Merger Container")).Transform;
        yield return step;

        // The merged meshes, in the order in which the materials were met
        var merged = new List<(Material material, Mesh mesh)>();
        foreach (var domino in wave.dominos)
        {
            var matrix = domino.ToIsland(wave);
            foreach (var source in domino.orientedModule.module.meshes)
            {
                if (source is not { Mesh: { } mesh, Material: { IsInvisible: false } material }) continue;
                var index = merged.FindIndex(entry => entry.material == material);
                if (index < 0)
                {
                    index = merged.Count;
                    merged.Add((material, GetPooledMesh()));
                }
                merged[index].mesh.AppendWeathered(mesh, matrix);
                yield return step;
            }
        }
        foreach (var (material, mesh) in merged)
        {
            for (var steps = Soften(mesh, island.voxelSpace); steps.MoveNext();) yield return steps.Current;
            for (var steps = Show(material, mesh); steps.MoveNext();) yield return steps.Current;
        }
    }

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island) =>
        outlined is null ? Enumerable.Empty<GenInfo>().GetEnumerator() : BakeTangents(outlined);

    /// <summary>Moves all vertices onto the island's soft surface, and notes how open they lie.</summary>
    static IEnumerator<GenInfo> Soften(Mesh mesh, VoxelSpace space)
    {
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            ref var vertex = ref mesh.Vertices[i];
            vertex.Position += space.GetSmoothingOffset(vertex.Position) * new Vector3(upright, 1, upright);
            vertex.Tangent = new(0, 0, 0, space.GetNormalLinear(vertex.Position).W);
            if (i % verticesPerStep == 0) yield return new("SoftenTangents");
        }
        mesh.Changed();
    }

    /// <summary>Writes into a mesh which way the island faces around each vertex, and how open it lies.</summary>
    public IEnumerator<GenInfo> BakeTangents(Mesh mesh)
    {
        var space = island!.voxelSpace;
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            space.GetNormal(mesh.Vertices[i].Position, out var normal, out var openness);
            mesh.Vertices[i].Tangent = new(normal.Normalised(), openness);
            if (i % verticesPerStep == 0) yield return new("SoftenTangents");
        }
        mesh.Changed();
    }

    IEnumerator<GenInfo> Show(Material material, Mesh mesh)
    {
        var step = new GenInfo("Merging Meshes");
        ownMeshes.Add(mesh);
        var group = new SceneObject(material.Name);
        container.Object.Add(group);
        renderers.Add(AddVariant(group, GameLayers.modules.number, material, "_STATIC_ON", "_Static", mesh));
        yield return step;
        if (material == fogSourceMaterial && material != outlineMaterial)
            for (var steps = SpreadFog(mesh); steps.MoveNext();) yield return step;
        if (!material.Has(mirrorId) && material != outlineMaterial) yield break;

        // Mirror image and outline show the land from behind, and the outline is blown up along soft normals.
        var back = GetPooledMesh();
        back.Append(mesh, Matrix4x4.Identity);
        ownMeshes.Add(back);
        for (var steps = back.SoftNormalsToTangentsStepwise(); steps.MoveNext();) yield return step;
        Mesh.FlipWinding(back.Indices);
        if (material.Has(mirrorId)) AddVariant(group, GameLayers.mirror.number, material, "_MIRROR_ON", "_Mirror", back);
        if (material != outlineMaterial) yield break;
        AddVariant(group, 0, material, "_OUTLINE_ON", "_Outline", back);
        outlined = mesh;
        yield return step;
    }

    IEnumerator SpreadFog(Mesh mesh)
    {
        var fog = GetPooledMesh();
        ownMeshes.Add(fog);
        fog.Append(mesh, Matrix4x4.Identity);
        FogSkirt.AddTo(fog, island!.size);
        var renderer = new MeshRenderer(fog, fogMaterial!);
        container.Object.Add(new SceneObject("Fog", GameLayers.background.number) { renderer });
        renderers.Add(renderer);
        yield return null;

        const float waterLine = 0.1f;   // below this, a module's texture coordinate marks water
        var kept = 0;
        for (var i = 0; i < mesh.IndexCount; i += 3)
        {
            var (a, b, c) = (mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            if (Math.Max(mesh.Vertices[a].Uv0.Y, Math.Max(mesh.Vertices[b].Uv0.Y, mesh.Vertices[c].Uv0.Y)) >= waterLine)
            {
                (mesh.Indices[kept], mesh.Indices[kept + 1], mesh.Indices[kept + 2]) = (a, b, c);
                kept += 3;
            }
            if (i % verticesPerStep == 0) yield return null;
        }
        mesh.KeepIndices(kept);
        mesh.Changed();
    }

    static MeshRenderer AddVariant(SceneObject group, int layer, Material material, string keyword, string property, Mesh mesh)
    {
        var renderer = new MeshRenderer(mesh, GetMaterialVariant(material, keyword, property));
        group.Add(new SceneObject(keyword, layer) { renderer });
        return renderer;
    }

    protected override void OnDestroy()
    {
        foreach (var mesh in ownMeshes) meshPool.Release(mesh);
        ownMeshes.Clear();
        renderers.Clear();
    }

    public static Mesh GetPooledMesh() => meshPool.Get();

    /// <summary>The material with a keyword on, and a value that says so. Each time it is the same copy.</summary>
    public static Material GetMaterialVariant(Material material, string keyword, string property)
    {
        if (materialVariants.TryGetValue((material, keyword), out var known)) return known;
        var variant = material.Copy().Switch(keyword);
        variant.Name = $"{material.Name} {keyword}";
        variant.Set(property, 1f);
        return materialVariants[(material, keyword)] = variant;
    }
}
