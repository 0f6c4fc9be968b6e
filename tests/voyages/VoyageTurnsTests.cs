using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Voyages;

public sealed class VoyageTurnsTests : WorldTest
{
    readonly Campaign campaign;

    /// <summary>Five islands in a row, of which the first two are open. On the second lives somebody.</summary>
    public VoyageTurnsTests()
    {
        const int islands = 5;
        campaign = new()
        {
            save = new() { prefs = new(CampaignDifficulty.Easy, skipTutorial: true, allowReplays: false), crew = CrewMember.Muster() },
            levels = [.. Enumerable.Range(0, islands).Select(static i => new LevelNode
            {
                levelState =
                {
                    index = i, unlocked = i < 2, frontierDepth = (byte)i, stepsFromStart = (byte)i, stepsFromEnd = (byte)(islands - 1 - i),
                    connections = [.. new[] { i - 1, i + 1 }.Where(static next => next is >= 0 and < islands)], heroId = i == 1 ? 2 : 0,
                },
            })],
        };
        campaign.save.levelStates.AddRange(campaign.levels.Select(static level => level.levelState));
        scene.Add(new SceneObject("Voyage") { campaign });
        foreach (var level in campaign.levels) campaign.Object.Add(new SceneObject("Level") { level });
        foreach (var level in campaign.levels)
            for (var steps = level.Setup(); steps.MoveNext();) { }
    }

    CampaignSave Save => campaign.save;

    void Fight(int island, LevelResult result)
    {
        var level = campaign.levels[island];
        var heroes = VoyageTurns.Landing(level);
        VoyageTurns.OpenWays(level, result);
        VoyageTurns.EndBattle(level, heroes, result);
    }

    [Fact]
    public void When_nobody_is_rested_night_falls_and_after_two_nights_the_raiders_come_nearer()
    {
        foreach (var id in (int[])[3, 4, 5, 6]) Save.FindHero(id)!.recruited = true;
        Assert.Equal([1, 10, 11, 3], VoyageTurns.Landing(campaign.levels[0]).Select(static hero => hero.id));
        Fight(0, LevelResult.Won);
        Assert.Equal((0, -2), (Save.turnCount, Save.vikingFrontierPosition));
        Assert.Equal([4, 5, 6], VoyageTurns.Landing(campaign.levels[0]).Select(static hero => hero.id));
        for (var i = 0; i < 3; i++) Fight(0, LevelResult.Won);
        Assert.Equal((2, -1), (Save.turnCount, Save.vikingFrontierPosition));
        Assert.True(Save.heroes.TrueForAll(static hero => hero.sortiesUsed == 0));
    }

    [Fact]
    public void Who_can_fight_twice_does_so_beside_others()
    {
        Save.FindHero(10)!.sortiesAllowed = 2;
        foreach (var pair in (int[][])[[10, 1], [10, 11]])
        {
            Assert.Equal(pair, VoyageTurns.Landing(campaign.levels[0]).Select(static hero => hero.id));
            Fight(0, LevelResult.Won);
        }
        Assert.Equal(1, Save.turnCount);
    }

    [Fact]
    public void Who_lives_on_an_island_fights_for_it_and_joins_after_a_victory()
    {
        Assert.Equal([1, 10, 11, 2], VoyageTurns.Landing(campaign.levels[1]).Select(static hero => hero.id));
        Fight(1, LevelResult.Wiped);
        Assert.False(Save.FindHero(2)!.recruited);
        var ever = Profile.user.stats.heroesRecruited;
        Fight(1, LevelResult.Won);
        Assert.True(Save.FindHero(2)!.recruited);
        Assert.Equal((1, ever + 1), (Save.stats.heroesRecruited, Profile.user.stats.heroesRecruited));
        Assert.Equal([1, 10, 11, 2], VoyageTurns.Landing(campaign.levels[1]).Select(static hero => hero.id));
    }

    /// <summary>Elsewhere the fourth and the seventh level in a class wake one.</summary>
    [Fact]
    public void Training_promises_no_traits()
    {
        UpgradeTables.Prepare();
        foreach (var level in (int[])[4, 7])
        {
            Assert.Equal(new Words("VOYAGE/BETTER_GEAR"), ClassOf(level - 1).next);
            Assert.Equal(new Words("VOYAGE/BETTER_GEAR"), ClassOf(level).story);
        }

        Lesson ClassOf(int level) => VoyageLessons.Of(new(Save), new CrewMember { id = 1, recruited = true, classLevel = level }.hero,
            HeroUpgradeTypeEnum.Class, choice: 0).lesson;
    }

    /// <summary>The first hero of a voyage may begin it with the trait of somebody who joined an earlier one.</summary>
    [Fact]
    public void Training_counts_the_pots_in_the_deep_pockets_that_a_hero_was_given()
    {
        const int firePots = 2, deepPockets = 17;
        UpgradeTables.Prepare();
        var pots = HeroUpgrades.Find(HeroUpgradeTypeEnum.Item, firePots)!;
        pots.AbilityPrefab = Gear.firePot.Object;
        var eira = new CrewMember { id = 1, recruited = true, gear = new(pots) };
        Assert.Equal("2", Uses());
        eira.GiveTrait(HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, deepPockets)!);
        Assert.Equal("3", Uses());

        string Uses() => VoyageLessons.Of(new(Save), eira.hero, HeroUpgradeTypeEnum.Item, choice: 0).lesson.changes.Single().now;
    }

    [Fact]
    public void A_lost_island_opens_the_shortest_way_on()
    {
        Fight(1, LevelResult.Wiped);
        Assert.Equal([true, true, true, false, false], Save.levelStates.Select(static level => level.unlocked));
        Assert.Same(campaign.levels[1], campaign.Next);    // who lives there is worth another battle
        Save.FindHero(2)!.recruited = true;
        Assert.Same(campaign.levels[2], campaign.Next);
    }

    [Theory]
    [InlineData(-2, false, GameOverReason.None)]
    [InlineData(0, false, GameOverReason.None)]
    [InlineData(1, false, GameOverReason.NoLevels)]
    [InlineData(4, false, GameOverReason.VikingFrontier)]
    [InlineData(-2, true, GameOverReason.AllDead)]
    public void A_voyage_is_lost_with_its_last_hero_or_island(int front, bool isDead, GameOverReason expected)
    {
        var level = campaign.levels[0];
        (level.levelState.isWon, level.levelState.checkpointState) = (true, CheckpointState.Current);    // a harbour alone leads nowhere
        Save.vikingFrontierPosition = front;
        if (isDead)
            foreach (var hero in Save.heroes) hero.IsAlive = false;
        VoyageTurns.EndBattle(level, [], LevelResult.Won);
        Assert.Equal(expected, Save.gameOverReason);
    }
}
