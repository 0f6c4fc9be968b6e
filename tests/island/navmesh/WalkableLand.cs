using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>The ground of an island, welded together from the pieces that its modules bring, as soldiers walk on it.</summary>
sealed class WalkableLand
{
    readonly Dictionary<Int3, int> numbers = [];
    readonly List<int> parents = [];

    /// <summary>Every triangle by its first corner, with the module that brought it.</summary>
    readonly List<(int corner, SavedModule module)> triangles = [];

    public WalkableLand(SavedWave island)
    {
        var edges = new Dictionary<(int, int), int>();
        foreach (var domino in island.dominos)
        {
            var matrix = domino.orientedModule.settings.matrix * Matrix4x4.CreateTranslation(domino.offset) * island.module2World;
            foreach (var renderer in domino.orientedModule.module.meshes.Where(renderer => renderer.Material == IslandMaterials.walkable))
            {
                var mesh = renderer.Mesh!;
                for (var i = 0; i < mesh.IndexCount; i += 3)
                {
                    var triangle = parents.Count;
                    parents.Add(triangle);
                    var corners = new int[3];
                    for (var j = 0; j < 3; j++) corners[j] = Number(matrix.TransformPoint(mesh.Vertices[mesh.Indices[i + j]].Position));
                    for (var j = 0; j < 3; j++)
                    {
                        var (a, b) = (corners[j], corners[(j + 1) % 3]);
                        var edge = (Math.Min(a, b), Math.Max(a, b));
                        if (edges.TryGetValue(edge, out var other)) parents[Part(triangle)] = Part(other);
                        else edges[edge] = triangle;
                    }
                    triangles.Add((triangle, domino));
                }
            }
        }
    }

    int Number(Vector3 point)
    {
        var key = (point * 1000).RoundToInt();
        if (!numbers.TryGetValue(key, out var number)) numbers[key] = number = numbers.Count;
        return number;
    }

    int Part(int triangle) => parents[triangle] == triangle ? triangle : parents[triangle] = Part(parents[triangle]);

    /// <summary>The connected parts of the land that a module lies on.</summary>
    public IEnumerable<int> PartsOf(SavedModule module) => triangles.Where(t => t.module == module).Select(t => Part(t.corner)).Distinct();
}
