namespace Varnhold.Skerrywar;

/// <summary>Makes the ground and the cliffs of an island solid, so that arrows, bodies and ships meet them where they are seen.</summary>
public sealed class IslandMeshColliders : IslandComponent, IIslandProcessor, IIslandDestroy
{
    /// <summary>The material by which the meshes of the modules are found that become colliders.</summary>
    public Material colliderMaterial = IslandMaterials.collider;

    readonly List<MeshCollider> colliders = [];

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var step = new GenInfo("Merging Meshes");
        foreach (var domino in wave.dominos)
        {
            yield return step;
            var matrix = domino.ToIsland(wave);
            foreach (var source in domino.orientedModule.module.meshes)
            {
                if (source.Material != colliderMaterial || source.Mesh is not { } shape) continue;
                var mesh = island.meshPool.Get();
                mesh.Append(shape, matrix);
                for (var i = 0; i < mesh.VertexCount; i++)
                {
                    mesh.Vertices[i].Position += island.voxelSpace.GetSmoothingOffset(mesh.Vertices[i].Position);
                    yield return step;
                }
                mesh.Changed();
                var collider = new MeshCollider { Mesh = mesh };
                Object.Add(collider);
                colliders.Add(collider);
            }
        }
        yield return step with { mode = GenInfo.InterruptMode.forceInterrupt };
    }

    public void OnIslandDestroy(Island island)
    {
        foreach (var collider in colliders)
        {
            var mesh = collider.Mesh;
            collider.Mesh = null;
            island.meshPool.Return(ref mesh);
        }
        colliders.Clear();
    }
}
