namespace Varnhold.Skerrywar;

/// <summary>Meshes to be used again. Each campaign has one such pool.</summary>
public sealed class MeshPool : Component
{
    readonly List<Mesh> pool = [];

    /// <summary>An empty mesh, which belongs to the caller until it is given back.</summary>
    public Mesh Get() => pool.PopLast() ?? new Mesh();

    /// <summary>Takes a mesh back, if there is one, and clears the holder's reference to it.</summary>
    public void Return(ref Mesh? mesh)
    {
        if (mesh is null) return;
        mesh.Clear();
        pool.Add(mesh);
        mesh = null;
    }

    public void ClearPool()
    {
        Log.Info("MeshPool.ClearPool " + pool.Count);
        pool.Clear();
    }
}
