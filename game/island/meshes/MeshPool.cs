namespace Varnhold.Skerrywar;

/// <summary>Meshes to be used again. One pool a campaign.</summary>
public sealed class MeshPool : Component
{
    readonly List<Mesh> pool = [];

    /// <summary>An empty mesh, which belongs to the caller until it is given back.</summary>
    public Mesh Get() => pool.PopLast() ?? new Mesh();

    /// <summary>Takes a mesh back, if there is one, and the holder's reference with it.</summary>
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
