using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Forestry;

namespace Tests.Islands;

public sealed class ForestTests : NavMeshTest
{
    static readonly string[] meadow = [.. Enumerable.Repeat("##########", 10)];

    static ForestDef Forest(ForestDef forest, params ReadOnlySpan<float> radii)
    {
        var root = new SceneObject("Forest") { forest };
        foreach (var radius in radii) root.Add(new SceneObject($"Tree {radius}") { new Tree { radius = radius } });
        return forest;
    }

    List<Tree> Plant(NavigationMesh ground, params ForestDef[] forests)
    {
        Chance.Main.Seed(5);
        var parent = new SceneObject("Planted");
        scene.Add(parent);
        foreach (var _ in ForestDef.Generate(ground.vertices, parent.Transform, forests)) { }
        return parent.AllBelow<Tree>();
    }

    [Theory]
    [InlineData(2, 4, 0.3f, true)]
    [InlineData(2, 4, 7.5f, false)]
    [InlineData(10, 2, 0.95f, true)]
    [InlineData(10, 2, 0.1f, true)]
    [InlineData(10, 2, 0.5f, false)]
    [InlineData(6, 6, 0.1f, true)]
    public void Grows_in_its_months(int from, int to, float year, bool grows) =>
        Assert.Equal(grows, new ForestDef { minMonth = from, maxMonth = to }.IsInSeason(year));

    [Fact]
    public void Covers_as_much_ground_as_it_is_dense_without_crowding()
    {
        var trees = Plant(Ground(meadow), Forest(new() { density = 0.5f, randomRadius = new(1, 1) }, 0.3f));
        Assert.InRange(trees.Count, 140, 180);   // 50 of 100 units, of which each takes 0.315
        Assert.All(trees, tree => Assert.Equal(1, tree.Transform.LocalScale.X, 3));
        var tooClose = trees.Count(a => trees.Exists(b => a != b && Vector3.Distance(a.Transform.Position, b.Transform.Position) < 0.2f));
        Assert.True(tooClose < trees.Count / 4, $"{tooClose} of {trees.Count} stand in each other");
    }

    [Fact]
    public void Forests_share_the_ground_by_their_dominance()
    {
        ForestDef weak = Forest(new(), 0.3f), strong = Forest(new() { dominance = 3 }, 0.31f);
        var trees = Plant(Ground(meadow), weak, strong);
        var share = trees.Count(tree => tree.radius == 0.31f) / (float)trees.Count;
        Assert.InRange(share, 0.68f, 0.8f);
    }

    [Fact]
    public void Rules_keep_it_where_it_belongs()
    {
        var ground = Ground(meadow, (x, _) => x / 5);
        var rule = new ForestModifier(ModifierParameter.Height, ModifierMode.Multiply, 1.2f, 1, 0, 1);   // from above: none, down to all
        var trees = Plant(ground, Forest(new() { densityModifiers = [rule] }, 0.2f));
        Assert.NotEmpty(trees);
        Assert.All(trees, tree => Assert.InRange(tree.Transform.Position.Y, 0, 1.5f));
        Assert.Empty(Plant(ground, Forest(new() { minUpNormal = 0.99f }, 0.2f)));
    }

    [Fact]
    public void Without_trees_nothing_is_planted() => Assert.Empty(Plant(Ground(["##"]), Forest(new()), Forest(new(), 0)));

    [Fact]
    public void An_island_keeps_its_forest_as_a_few_meshes()
    {
        var island = WholeIsland.Build(scene, 34);
        WholeIsland.Run(island.Enter());
        Frames();
        var merged = island.Object.AllBelow<SpriteMergerObject>();
        Assert.InRange(merged.Count, 2, 5);
        Assert.True(merged.Sum(part => part.mesh.VertexCount) > 100);
        Assert.Empty(island.Object.AllBelow<Tree>());
        Assert.DoesNotContain(merged, part => part.Name.Contains("Autumn"));
        Assert.Equal(3, island.levelNode.levelState.Forestes.Count);   // those out of season come again
    }

    [Fact]
    public void Who_comes_back_finds_the_same_trees()
    {
        List<float>[] visits = [Widths(1), Widths(2)];
        Assert.Equal(visits[0], visits[1]);

        List<float> Widths(int chance)
        {
            Chance.Main.Seed(chance);
            var island = WholeIsland.Build(scene, 34);
            Chance.Main.Seed(chance);
            WholeIsland.Run(island.Enter());
            Frames();
            return [.. island.Object.AllBelow<SpriteMergerObject>().Select(static part => part.mesh.Bounds.Size.X)];
        }
    }
}
