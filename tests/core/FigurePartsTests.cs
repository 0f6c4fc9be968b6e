using ControlledRandomness;
using SpriteComposing;

namespace Tests.Core;

/// <summary>Parts that chance moves and swaps, the same way each time.</summary>
public sealed class FigurePartsTests : WorldTest
{
    static SceneObject Part(string name, Vector3 at = default, string[]? names = null)
    {
        var part = new SceneObject(name) { new Swappable() };
        if (names is not null) part.Add(new PsdGroup { names = [.. names] });
        part.Transform.LocalPosition = at;
        return part;
    }

    [Fact]
    public void A_part_is_what_its_name_says()
    {
        var helmet = Part("helmet .iron #horned $left level:2-5").Get<Swappable>()!;
        Assert.Equal(("helmet", "helmet.iron", "horned", "left"),
            (helmet.baseName, helmet.groupKey, helmet.variantValue, helmet.qualifier));
        var old = new PropertyBank();
        old.AddRange("level", 6, 9);
        Assert.False(old.Accepts(helmet));

        var arm = Part("arm");
        _ = new SceneObject("body #dark") { arm };
        Assert.Equal("dark", arm.Get<Swappable>()!.variantValue);
    }

    [Fact]
    public void Slots_of_one_kind_get_the_same_variant_and_game_chance_is_left_alone()
    {
        var library = new SceneObject("Library") { Part("ear #round"), Part("ear #long"), Part("ear #torn"), Part("ear #none PLACEHOLDER"),
            Part("horn #long") };
        var swapper = new SpriteSwapper();
        swapper.Collect(library);
        var before = Chance.Main.State;
        var seen = new HashSet<string>();
        for (var seed = 0; seed < 40; seed++)
        {
            var figure = new SceneObject("Figure") { Part("ear placeholder", new(-1, 0, 0)), Part("ear placeholder", new(1, 0, 0)) };
            swapper.SwapAll(new(), figure, seed);
            Assert.Equal(figure.Children[0].Name, figure.Children[1].Name);
            Assert.Equal([-1, 1], figure.Children.Select(static ear => ear.Transform.LocalPosition.X));
            seen.Add(figure.Children[0].Name);
        }
        Assert.Equal(3, seen.Count);
        Assert.Equal(before, Chance.Main.State);
    }

    [Fact]
    public void Parts_that_share_a_word_move_together_and_back()
    {
        var bank = new PropertyBank();
        RandomTransform[] parts = [new() { randomOffset = new(0.5f), randomScale = 1, randomRotation = 30 },
            new() { uniqueSeed = 7, randomOffset = new(0.5f), randomScale = 1, randomRotation = 30 }];
        var (left, right) = (new SceneObject("left #eye") { parts[0] }, new SceneObject("right #eye") { parts[1] });
        left.Transform.LocalPosition = new(-2, 0, 0);
        right.Transform.LocalPosition = new(2, 0, 0);
        foreach (var part in parts) part.OnGenerate(bank, 11);
        Assert.Equal(left.Transform.LocalScale.X, right.Transform.LocalScale.X, 1e-5f);
        Assert.Equal(-left.Transform.LocalPosition.X, right.Transform.LocalPosition.X, 1e-5f);
        Assert.Equal(left.Transform.LocalEuler.Z, (360 - right.Transform.LocalEuler.Z) % 360, 0.01f);
        Assert.InRange(left.Transform.LocalScale.X, 0.5f, 2);
        Assert.NotEqual(-2, left.Transform.LocalPosition.X);
        foreach (var part in parts) part.OnReset();
        Assert.Equal((new Vector3(-2, 0, 0), Vector3.One), (left.Transform.LocalPosition, right.Transform.LocalScale));
    }
}
