namespace Varnhold.Skerrywar;

/// <summary>Draws the mesh of its <see cref="TargetMesh"/> with the renderer on its own object.</summary>
public sealed class TargetMeshCopy : Component, TargetMesh.IMeshComponent
{
    public void Init(TargetMesh owner) { }

    public void SetMesh(Mesh? mesh) => Get<MeshRenderer>()!.Mesh = mesh;
}
