using Tests.Islands;
using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class ModuleLibraryTests : IslandTest
{
    const int width = 8, height = 3;

    /// <summary>What players are going to see: many islands of the middle size.</summary>
    [Fact]
    public void Islands_have_faces_of_their_own()
    {
        var solvers = new DominoSolver[200];
        Parallel.For(0, solvers.Length, seed => Run(solvers[seed] = Solver(new(width, height, width), seed)));
        var islands = solvers.Select(solver => solver.result!).ToArray();

        var used = islands.SelectMany(island => island.dominos).SelectMany(domino => domino.placement.sets).ToHashSet();
        Assert.Empty(library.moduleSets.Where(set => set.enabledByDefault && !used.Contains(set)).Select(set => set.cachedName));
        Assert.Equal(islands.Length, islands.Select(Face).Distinct().Count());

        foreach (var name in (string[])["Waterfalls", "Caves", "Passages"])
            Assert.InRange(islands.Count(island => Uses(island, name)), islands.Length / 10, islands.Length);
        Assert.InRange(islands.Count(island => CountBeaches(island) > 1), islands.Length / 10, islands.Length);

        var houses = islands.SelectMany(island => island.dominos).Where(domino => domino.placement.house)
            .ToLookup(domino => domino.placement.firstModule.GetBelow<House>(true)!.houseType, domino => domino.offset.Y);
        Assert.Equal(3, houses.Count);
        Assert.All(houses, heights => Assert.InRange(heights.Distinct().Count(), 2, height));
    }

    /// <summary>The camera looks over the corner in the south-west first.</summary>
    [Fact]
    public void Land_rises_behind_the_beaches_that_players_see_first()
    {
        const int islands = 60;
        int welcoming = 0, narrow = 0;
        Parallel.For(0, islands, seed =>
        {
            var solver = Solver(new(width, height, width), seed);
            Run(solver);
            var heights = Heights(solver.result!);
            var (near, far) = (0, 0);
            for (var x = 0; x <= width; x++)
                for (var z = 0; z <= width; z++)
                {
                    if (x + z < width) near = Math.Max(near, heights[x, z]);
                    if (x + z > width) far = Math.Max(far, heights[x, z]);
                    if (heights[x, z] == 0) continue;
                    var isNarrow = heights[x - 1, z] + heights[x + 1, z] == 0 || heights[x, z - 1] + heights[x, z + 1] == 0;
                    if (isNarrow) Interlocked.Increment(ref narrow);
                }
            Assert.True(near <= far, $"Island {seed} turns its back on the player");
            if (solver.result!.dominos.Exists(domino => domino.placement.firstModule.beachValue > 0
                && domino.offset.X + domino.offset.Z < width - 1)) Interlocked.Increment(ref welcoming);
        });
        Assert.InRange(welcoming, islands * 9 / 10, islands);
        Assert.InRange(narrow, 0, islands * 2);   // strips with room for one soldier
    }

    static bool Uses(SavedWave island, string set) =>
        island.dominos.Exists(domino => domino.placement.sets.Exists(s => s.cachedName == set));

    /// <summary>How high the island is everywhere, seen from the side from which that reads first in the alphabet.</summary>
    static string Face(SavedWave island)
    {
        var heights = Heights(island);
        return Enumerable.Range(0, 8).Select(Side).Min(StringComparer.Ordinal)!;

        string Side(int turn) => string.Concat(
            from x in Enumerable.Range(0, width + 1)
            from z in Enumerable.Range(0, width + 1)
            select Seen(turn, x, z));

        int Seen(int turn, int x, int z)
        {
            if (turn % 2 == 1) x = width - x;
            if (turn / 2 % 2 == 1) z = width - z;
            return turn / 4 == 1 ? heights[z, x] : heights[x, z];
        }
    }

    /// <summary>How many solid corners stand on each other, at every corner of the grid.</summary>
    static int[,] Heights(SavedWave island)
    {
        var heights = new int[width + 1, width + 1];
        foreach (var domino in island.dominos)
            foreach (var corner in domino.orientedModule.corners)
                if (corner.inside)
                {
                    var (x, y, z) = (corner.pos + domino.offset + new Vector3(0.5f)).RoundToInt();
                    heights[x, z] = Math.Max(heights[x, z], y + 1);
                }
        return heights;
    }

    /// <summary>Beaches with something else between them.</summary>
    static int CountBeaches(SavedWave island)
    {
        var left = island.dominos.Where(domino => domino.placement.firstModule.beachValue > 0).Select(domino => domino.offset).ToList();
        var count = 0;
        for (; left.Count > 0; count++)
        {
            var reached = new Stack<Vector3>([left[0]]);
            while (reached.TryPop(out var at))
            {
                left.Remove(at);
                foreach (var next in left.Where(other => Vector3.Distance(other, at) < 1.5f && !reached.Contains(other)))
                    reached.Push(next);
            }
        }
        return count;
    }

    /// <summary>Stairs, passages and level ground meet at the same points, or nobody would get to the houses.</summary>
    [Fact]
    public void Soldiers_get_from_every_house_to_the_others_and_to_the_sea()
    {
        for (var seed = 0; seed < 30; seed++)
        {
            var solver = Solver(new(width, height, width), seed);
            Run(solver);
            var land = new WalkableLand(solver.result!);
            var village = solver.result!.dominos.Where(domino => domino.placement.house).SelectMany(land.PartsOf).Distinct().ToArray();
            Assert.Single(village);
            foreach (var domino in solver.result.dominos)
            {
                var hasNoAlternative = domino.placement.sets.Exists(set => set.cachedName.EndsWith("beaches", StringComparison.Ordinal));
                if (domino.placement.forcedNavigability && !hasNoAlternative)
                    Assert.Equal(Slot.State.Navigable, solver.SlotAt((Int3)domino.offset).state);
                if (domino.placement.navigable && solver.SlotAt((Int3)domino.offset).state == Slot.State.Navigable)
                    Assert.True(land.PartsOf(domino).Contains(village[0]), $"Nobody gets to {domino.orientedModule} of island {seed}");
            }
        }
    }

    [Fact]
    public void Optional_sets_stand_where_a_level_asks_for_them()
    {
        for (var seed = 0; seed < 5; seed++)
        {
            DominoSolver without = Solver(new(width, height, width), seed),
                with = Solver(new(width, height, width), seed, sets: "Checkpoint");
            Run(without);
            Run(with);
            Assert.False(Uses(without.result!, "Checkpoint"));
            Assert.Single(with.result!.dominos, domino => domino.placement.sets.Exists(set => set.cachedName == "Checkpoint"));
        }
    }

    [Fact]
    public void Modules_bring_what_islands_are_built_from()
    {
        foreach (var placement in library.placements)
        {
            foreach (var module in placement.modules.Select(oriented => oriented.module).Distinct())
            {
                Assert.Equal(placement.navigable, module.meshes.Exists(renderer => renderer.Material == IslandMaterials.walkable));
                Assert.Equal(placement.house,
                    module.GetBelow<House>(inactive: true) is { coins: > 0, houseType: > 0 } house && house.Get<BoxCollider>() is not null);
                foreach (var renderer in module.meshes)
                {
                    Assert.False(renderer.Enabled);
                    var mesh = renderer.Mesh!;
                    for (var i = 0; i < mesh.IndexCount; i += 3)
                    {
                        Vector3 a = mesh.Vertices[mesh.Indices[i]].Position,
                            b = mesh.Vertices[mesh.Indices[i + 1]].Position, c = mesh.Vertices[mesh.Indices[i + 2]].Position;
                        Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), mesh.Vertices[mesh.Indices[i]].Normal) > -1e-6f,
                            $"{module.Name} is seen from inside {a} {b} {c} {renderer.Material!.Name}");
                        if (renderer.Material == IslandMaterials.walkable) Assert.True(Vector3.Cross(b - a, c - a).Y > 0,
                            $"{module.Name} can't be walked on");
                    }
                }
            }
        }
    }
}
