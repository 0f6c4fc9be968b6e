using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>A world with ground to walk on: made by hand from squares, or that of a whole island.</summary>
public abstract class NavMeshTest : WorldTest
{
    protected NavigationMesh NewMesh()
    {
        var ground = new SceneObject("Ground");
        scene.Add(ground);
        return ground.Add<NavigationMesh>();
    }

    protected Island NewIsland()
    {
        var island = new SceneObject("Island");
        scene.Add(island);
        return island.Add<Island>();
    }

    /// <summary>Ground of squares with an edge of 1, wherever the map has a '#'. Its last line begins at x = 0, z = 0.</summary>
    /// <param name="height">Height of the ground by x and z; if not given, it lies at 0.</param>
    protected NavigationMesh Ground(string[] map, Func<float, float, float>? height = null, Island? island = null)
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        for (var row = 0; row < map.Length; row++)
        {
            for (var x = 0; x < map[row].Length; x++)
            {
                if (map[row][x] != '#') continue;
                var z = map.Length - 1 - row;
                var first = points.Count;
                points.AddRange([At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z)]);
                triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }
        var mesh = NewMesh();
        Assert.False(Build(mesh, points, triangles, island).isBroken);
        return mesh;

        Vector3 At(float x, float z) => new(x, (height?.Invoke(x, z) ?? 0) - NavigationMesh.VertexDrop, z);
    }

    /// <returns>The last step.</returns>
    protected static GenInfo Build(NavigationMesh mesh, List<Vector3> points, List<int> triangles, Island? island = null)
    {
        var last = default(GenInfo);
        for (var steps = mesh.Build(points, triangles, island); steps.MoveNext();) last = steps.Current;
        return last;
    }

    protected static NavPos On(NavigationMesh mesh, float x, float z) => new(mesh, new(x, 0, z), isWorldPoint: false, heightWeight: 1);

    /// <summary>The ground of a whole island, with its land in the way of rays.</summary>
    protected NavigationMesh IslandGround(Int3 size, int seed)
    {
        var manager = new NavigationManager { navigationMesh = new(), navMaterial = IslandMaterials.walkable };
        _ = new BuiltIsland(scene, size, seed, new ModulesLayer(), new IslandMeshColliders(), manager.navigationMesh, manager);
        Assert.True(manager.navigationMesh.isBuilt);
        return manager.navigationMesh;
    }
}

/// <summary>Puts what is added to an island where the land belongs.</summary>
sealed class ModulesLayer : Component, IIslandAwake
{
    public void OnIslandAwake(Island island) => Object.Layer = GameLayers.modules.number;
}
