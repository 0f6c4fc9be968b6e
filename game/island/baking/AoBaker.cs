namespace Varnhold.Skerrywar;

/// <summary>Bakes how much light reaches each voxel of an island, and which way the ground faces there, for all shaders to read.</summary>
public sealed class AoBaker : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandDestroyEntered
{
    const int reach = 5;

    static readonly Stack<AoKernel> kernelPool = new(2);

    /// <summary>
    /// The light, a texel for each voxel: from the +x side, from above and from the −x side; then how high up it comes from.
    /// </summary>
    public Fake3dTex? aoTex { get; private set; }

    /// <summary>The ground, a texel for each cell: normal and openness.</summary>
    public Fake3dTex? normalTex { get; private set; }

    VoxelSpace voxelSpace => island!.voxelSpace;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("AoBaker");
        aoTex = new((Int3)voxelSpace.voxelGridSize, Colour.Black, island.texturePool);
        yield return step;
        normalTex = new((Int3)voxelSpace.size, new(0.5f, 0.5f, 0.5f, 0), island.texturePool);
        yield return step;
        for (var steps = BakeAo(aoTex); steps.MoveNext();) yield return steps.Current;
        // Houses and trees have added their volume to the voxels by now.
        voxelSpace.UpdateVoxelNormals();
        yield return new("Updating Normals");
        for (var steps = BakeNormals(normalTex); steps.MoveNext();) yield return steps.Current;
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        SetShaderGlobals();
        yield return new("AoBaker");
    }

    public void OnIslandDestroyEntered(Island island)
    {
        aoTex?.Release();
        normalTex?.Release();
    }

    public void SetShaderGlobals()
    {
        Shader.Globals.Set("_AoTexVolume", voxelSpace.voxelGridSize);
        aoTex?.PublishGlobals("_AoTex", "", "_AoTexSize");
        normalTex?.PublishGlobals("_NormalTex", "_NormalTexVolume", "_NormalTexSize");
        Shader.Globals.Set("_World2Voxel", voxelSpace.world2Voxel);
        Shader.Globals.Set("_Voxel2World", voxelSpace.voxel2World);
    }

    IEnumerator<GenInfo> BakeAo(Fake3dTex into)
    {
        var step = new GenInfo("Baking light");
        var kernel = kernelPool.TryPop(out var used) ? used : new(reach);
        ComputeLight(kernel.root);
        yield return step;
        foreach (var voxel in voxelSpace.voxels)
        {
            var light = GatherLight(kernel.root, voxel.pos);
            into.SetColor(voxel.pos, new(Encode(light.X), Encode(light.Y), Encode(light.Z), light.W));
            yield return step;
        }
        into.Upload();
        kernelPool.Push(kernel);
    }

    IEnumerator<GenInfo> BakeNormals(Fake3dTex into)
    {
        var step = new GenInfo("Baking Normal");
        foreach (var cell in voxelSpace.cells)
        {
            var normal = (cell.normal + Vector3.One) / 2;
            into.SetColor(cell.pos, new(normal.X, normal.Y, normal.Z, cell.openness));
            yield return step;
        }
        into.Upload();
    }

    /// <summary>Works out the light that comes through a node and all behind it while nothing is in the way.</summary>
    static void ComputeLight(AoKernelNode node)
    {
        node.color = node.children.Count == 0 ? SkyLight(node.normal) * node.weight : Vector4.Zero;
        foreach (var child in node.children)
        {
            ComputeLight(child);
            node.color += child.color;
        }
    }

    /// <summary>The light that reaches a voxel through a node.</summary>
    Vector4 GatherLight(AoKernelNode node, Vector3 centre)
    {
        var at = node.pos + centre;
        at.Y = Math.Abs(at.Y);   // the sea mirrors the island
        if (!voxelSpace.voxelBounds.Contains(at)) return node.color;
        var voxel = voxelSpace.GetVoxel(at);
        if (voxel.IsFull) return Vector4.Zero;
        if (node.children.Count == 0) return node.color;
        var light = Vector4.Zero;
        foreach (var child in node.children) light += GatherLight(child, centre);
        return light * (1 - voxel.Area);
    }

    /// <summary>The light from a direction: three narrow lobes, and its height.</summary>
    static Vector4 SkyLight(Vector3 direction)
    {
        return new(Lobe(new(1, 0.2f, 0)), Lobe(Vector3.UnitY), Lobe(new(-1, 0.2f, 0)), (direction.Y + 1) / 2);

        float Lobe(Vector3 towards) => MathF.Pow(Math.Clamp(Vector3.Dot(direction, towards.Normalised()), 0, 1), 5);
    }

    /// <summary>Writes light so that its dark tones get more of a byte's steps.</summary>
    static float Encode(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
}
