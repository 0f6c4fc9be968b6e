namespace Varnhold.Skerrywar;

/// <summary>Keeps the faces of the mesh on its object for whoever covers them.</summary>
public sealed class GraphMesh : Component
{
    [NotCloned] public SquareGraph graph { get; private set; } = null!;

    protected override void OnCreate() => graph = MeshGraphBuilder.BuildMeshGraph(Get<MeshRenderer>()!.Mesh!);
}
