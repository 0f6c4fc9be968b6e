namespace Varnhold.Skerrywar;

/// <summary>
/// Turns all that the modules show of one material into one mesh of its own look: a part of the land picked out, a mirror
/// image, an outline.
/// </summary>
public sealed class MeshMerger2 : IslandComponent, IIslandProcessor, IIslandFirstEnter, IIslandDestroy
{
    /// <summary>When the mesh is made.</summary>
    public enum ProcessOn { OnIslandFirstEnter = 0, OnIslandProcess = 1 }

    /// <summary>Which triangles are kept: all; the grass where nobody walks; all but that grass; all above the water.</summary>
    public enum CullTriangles { All = 0, Grass = 1, Cliffs = 2, Water = 3 }

    /// <summary>What the tangents carry for the shader.</summary>
    public enum TangentMode
    {
        None = 0,

        /// <summary>Which way the island faces, and how full it is there.</summary>
        VoxelsNormals = 1,

        /// <summary>The directions into which an outline is blown up.</summary>
        SoftNormals = 2,
    }

    const int workPerStep = 40;

    /// <summary>Below this, a module's texture coordinate marks water.</summary>
    const float waterLine = 0.1f;

    /// <summary>Above this, the texture is green with grass.</summary>
    const float green = 0.1f;

    /// <summary>How near to walkable ground a place counts as on it.</summary>
    static readonly Vector3 touch = new(0.02f, 0.1f, 0.02f);

    static readonly ShaderId mainTextureId = "_MainTex", stencilId = "_Stencil";
    static readonly Dictionary<(Material source, int stencil, string keywords), Material> materialCache = new(8);

    public Material srcMaterial = null!;

    /// <summary>The material to draw with instead of <see cref="srcMaterial"/>.</summary>
    public Material? overrideMaterial;

    public List<string> keywords = [];
    public ProcessOn processOn;
    public CullTriangles cullTriangles;
    public TangentMode tangentMode;

    /// <summary>Whether the mesh is seen from behind.</summary>
    public bool invertTriangles;

    /// <summary>Whether the mesh is drawn upside down, below the water.</summary>
    public bool invertBounds;

    public int stencil;

    Mesh? merged;

    public Mesh? mesh => merged;

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave) => RunOn(ProcessOn.OnIslandProcess, island, wave);

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island) => RunOn(ProcessOn.OnIslandFirstEnter, island, island.savedWave!);

    public void OnIslandDestroy(Island island) => island.meshPool.Return(ref merged);

    IEnumerator<GenInfo> RunOn(ProcessOn moment, Island island, SavedWave wave) =>
        moment == processOn ? CombineTerrainPass(island, wave) : Enumerable.Empty<GenInfo>().GetEnumerator();

    IEnumerator<GenInfo> CombineTerrainPass(Island island, SavedWave wave)
    {
        var step = new GenInfo("MeshMerger");
        var result = island.meshPool.Get();
        foreach (var domino in wave.dominos)
        {
            foreach (var source in domino.orientedModule.module.meshes)
                if (source.Material == srcMaterial) result.Append(source.Mesh!, domino.ToIsland(wave));
            yield return step;
        }
        merged = result;
        if (result.VertexCount == 0) yield break;

        for (var i = 0; i < result.VertexCount; i++)
        {
            result.Vertices[i].Position += island.voxelSpace.GetSmoothingOffset(result.Vertices[i].Position);
            if (i % workPerStep == 0) yield return step;
        }

        for (var cull = Cull(result, island); cull.MoveNext();) yield return step;
        if (invertTriangles) Mesh.FlipWinding(result.Indices);
        result.Bounds = BoundsOf(result);
        yield return step;

        if (tangentMode == TangentMode.SoftNormals)
            for (var steps = result.SoftNormalsToTangentsStepwise(); steps.MoveNext();) yield return step;
        for (var i = 0; tangentMode == TangentMode.VoxelsNormals && i < result.VertexCount; i++)
        {
            var value = island.voxelSpace.GetNormalLinear(result.Vertices[i].Position);
            var length = value.Length();
            result.Vertices[i].Tangent = length > 0 ? (value / length) with { W = value.W } : default;
            if (i % workPerStep == 0) yield return step;
        }
        result.Changed();

        var renderer = Object.GetOrAdd<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (result, Look());
        yield return step;
    }

    /// <summary>Closes up the triangles that stay.</summary>
    IEnumerator Cull(Mesh result, Island island)
    {
        if (cullTriangles == CullTriangles.All) yield break;
        var picture = srcMaterial.GetTexture(mainTextureId);
        if (cullTriangles != CullTriangles.Water && picture is null)
        {
            Log.Error($"{this}: {srcMaterial} has no picture that tells grass from rock");
            yield break;
        }

        var kept = 0;
        for (var i = 0; i < result.IndexCount; i += 3)
        {
            var corners = result.Indices.Slice(i, 3);
            if (cullTriangles == CullTriangles.Water
                ? !IsWater(result, corners)
                : StaysOnLand(result, corners, picture!, island.navigationMesh))
            {
                corners.CopyTo(result.Indices[kept..]);
                kept += 3;
            }
            if (i / 3 % workPerStep == 0) yield return null;
        }
        result.KeepIndices(kept);
    }

    static bool IsWater(Mesh mesh, ReadOnlySpan<int> corners)
    {
        foreach (var corner in corners)
            if (mesh.Vertices[corner].Uv0.Y > waterLine) return false;
        return true;
    }

    bool StaysOnLand(Mesh mesh, ReadOnlySpan<int> corners, Texture picture, NavigationMesh ground)
    {
        Vertex a = mesh.Vertices[corners[0]], b = mesh.Vertices[corners[1]], c = mesh.Vertices[corners[2]];
        var onlyGrass = cullTriangles == CullTriangles.Grass;
        if (!IsGreen(a.Uv0) && !IsGreen(b.Uv0) && !IsGreen(c.Uv0) && !IsGreen((a.Uv0 + b.Uv0 + c.Uv0) / 3)) return !onlyGrass;

        var box = Box.Around([a.Position, b.Position, c.Position]);
        box = box with { HalfSize = box.HalfSize + touch };
        foreach (var triangle in ground.triangles)
        {
            var (first, second, third) = (triangle.vertices.first, triangle.vertices.second, triangle.vertices.third);
            if (box.Intersects(Box.Around([first.position, second.position, third.position]))) return !onlyGrass;
        }
        return onlyGrass;

        bool IsGreen(Vector2 at) => picture.Sample(at).G > green;
    }

    Box BoundsOf(Mesh result)
    {
        var bounds = new Box(Upright(result.Vertices[0].Position), Vector3.Zero);
        foreach (ref var vertex in result.Vertices) bounds = bounds.Including(Upright(vertex.Position));
        return bounds.Grown(0.1f);

        Vector3 Upright(Vector3 point) => invertBounds ? point with { Y = -point.Y } : point;
    }

    /// <summary>The material to draw with. Mergers of the same look share it.</summary>
    Material Look()
    {
        var source = overrideMaterial ?? srcMaterial;
        var key = (source, stencil, string.Join(' ', keywords));
        if (materialCache.TryGetValue(key, out var known)) return known;
        var look = source.Copy().Switch("_CLIFF_ON", false);
        look.Set(stencilId, (float)stencil);
        if (stencil != 0) look.Stencil = new(StencilTest.Always, (byte)stencil, StencilWrite.Replace);
        foreach (var keyword in keywords) look.Switch(keyword);
        return materialCache[key] = look.Switch("_STATIC_ON");
    }
}
