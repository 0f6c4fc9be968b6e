namespace Varnhold.Skerrywar;

/// <summary>Gives each soldier one of several shapes of a thing that he carries.</summary>
public sealed class RandomMesh : AgentComponent
{
    public Mesh[] meshes = [];

    protected override void Setup()
    {
        if (meshes.Length > 0 && Get<MeshRenderer>() is { } renderer) renderer.Mesh = meshes[Chance.Main.Int(meshes.Length)];
    }
}
