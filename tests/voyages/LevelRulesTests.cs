using ArcConsistency;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.Chapter.CampaignAc3;

namespace Tests.Voyages;

/// <summary>Rules that choose what the levels of a generated campaign consist of.</summary>
public sealed class LevelRulesTests : WorldTest
{
    readonly SceneObject rules = new("Rules") { new LevelArcConsistency() };
    readonly CampaignSave save = new();
    readonly CampaignGraph graph = new();

    public LevelRulesTests()
    {
        scene.Add(rules);
        for (var i = 0; i < 13; i++)
        {
            save.levelStates.Add(new() { index = i, width = (byte)(6 + i % 3), posX = i + 1 });
            graph.nodes.Add(new() { enemyTypeCount = 1 + i % 2 });
        }
    }

    /// <summary>What each level gets, by the names of the choices.</summary>
    string[] Assign()
    {
        foreach (var _ in rules.Get<LevelArcConsistency>()!.AssignLevels(save, graph)) { }
        return [.. save.levelStates.Select(static level => string.Join(" ",
            LevelObjectRegistry.ReferencedNames(level, LevelObjectReference.LevelObjectKind.IntroMusic)))];
    }

    /// <summary>A yes or no that puts its name onto the levels.</summary>
    static SceneObject Choice(string name, params ReadOnlySpan<Component> more)
    {
        var choice = new SceneObject(name)
        {
            new DomainBool(), new LevelStringAssigner { toAssign = name, key = LevelObjectReference.LevelObjectKind.IntroMusic },
        };
        foreach (var part in more) choice.Add(part);
        return choice;
    }

    [Fact]
    public void Conditions_read_the_level()
    {
        rules.Add(Choice("Narrow", new LevelRule1 { condition = "value == (width < 7)" }));
        rules.Add(Choice("May", new LevelRule1 { condition = "value == (month >= 4 && month < 5)" }));
        var levels = Assign();
        Assert.Equal(["Narrow May", "", "", "Narrow"], levels[..4]);
        Assert.Equal("Narrow May", levels[12]);    // a year later
    }

    [Fact]
    public void A_number_is_the_most_that_is_left()
    {
        var range = new DomainRange { min = 0, max = 9 };
        rules.Add(new SceneObject("Range") { range, new LevelRule { condition = "3" } });
        rules.Add(Choice("Full", new LevelGuessable { probability = "1" }));
        Assert.All(Assign(), static level => Assert.Equal("Full", level));
        Assert.Equal("0, 1, 2, 3", range.ValuesText);
    }

    [Fact]
    public void Sums_keep_to_what_the_level_asks_for()
    {
        var kinds = new SceneObject("Kinds") { new LevelRuleSum { min = "enemyTypes", max = "enemyTypes" } };
        foreach (var (kind, weight) in (ReadOnlySpan<(string, string)>)[("A", "1"), ("B", "3"), ("C", "2")])
            kinds.Add(Choice(kind, new LevelGuessable { probability = weight }));
        rules.Add(kinds);
        Assert.Equal(["B", "B C", "B"], Assign()[..3]);
    }
}
