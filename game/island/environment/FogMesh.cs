namespace Varnhold.Skerrywar;

/// <summary>Continues the mesh that the <see cref="MeshMerger2"/> above has merged to far beyond the fog.</summary>
public sealed class FogMesh : IslandComponent, IIslandFirstEnter
{
    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        if (GetAbove<MeshMerger2>()?.mesh is { VertexCount: > 0 } merged) FogSkirt.AddTo(merged, island.size);
        yield return new("FogMesh");
    }
}
