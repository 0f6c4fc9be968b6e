/*
 * Gives the renderer one mesh at creation, then fills that mesh from the navigation mesh when the
 * island is processed.
 */
namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Shows the walkable ground, for developers.</summary>
public sealed class TriFlowVisualizer : IslandComponent, IIslandProcessor
{
    readonly Mesh mesh = new() { Name = "Walkable ground" };

    protected override void OnCreate() => Get<MeshRenderer>()!.Mesh = mesh;

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        // Written into the instance already assigned, so the renderer needs no new reference.
        island.navigationMesh.ToRenderMesh(mesh);
        yield return new("TriflowVis");
    }
}
