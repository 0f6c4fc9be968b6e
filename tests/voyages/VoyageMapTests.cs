using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.RaidPlanning;
using static Varnhold.Skerrywar.LevelObjectReference;

namespace Tests.Voyages;

public sealed class VoyageMapTests : WorldTest
{
    CampaignSave Make(CampaignDifficulty difficulty, int seed)
    {
        UpgradeTables.Prepare();
        var save = new CampaignSave { seed = seed, prefs = new(difficulty, false, false), crew = CrewMember.Muster() };
        var campaign = VoyageMap.Build(save);
        scene.Add(campaign.Object);
        for (var steps = CampaignCreation.Run(campaign); steps.MoveNext();) Chance.Main.Float();    // others draw meanwhile
        for (var steps = campaign.GetBelow<GraphGenerator>()!.OnCampaignGeneration(campaign); steps.MoveNext();) { }
        campaign.Object.Destroy();
        return save;
    }

    [Theory]
    [InlineData(CampaignDifficulty.Easy, 1)]
    [InlineData(CampaignDifficulty.VeryHard, 2)]
    public void Every_voyage_can_be_sailed(CampaignDifficulty difficulty, int seed)
    {
        var save = Make(difficulty, seed);
        var levels = save.levelStates;
        Assert.InRange(levels.Count, 60, 61);
        Assert.Equal(levels.Select(static (_, i) => i), levels.Select(static level => level.index));
        Assert.All(levels, level => Assert.All(level.connections, next => Assert.Contains(level.index, levels[next].connections)));
        Assert.All(levels, static level => Assert.InRange(level.stepsFromStart + level.stepsFromEnd, 1, 60));
        Assert.Equal((0, 0), (levels[0].stepsFromStart, levels[^1].stepsFromEnd));
        Assert.Single(levels, static level => level.unlocked);
        Assert.Equal(400, levels.Sum(static level => level.coinTarget));
        Assert.Equal(Enumerable.Range(2, 8), levels.Where(static level => level.heroId != 0).Select(static level => level.heroId));
        var (raiders, ships) = (new List<VikingReference>(), new List<RaidShipList>());
        foreach (var level in levels)
        {
            LevelObjectRegistry.CollectReferenced(level, LevelObjectKind.Enemy, raiders);
            LevelObjectRegistry.CollectReferenced(level, LevelObjectKind.ShipList, ships);
            Assert.NotEmpty(raiders);
            Assert.Single(ships);
            Assert.NotNull(level.sceneSetting);
        }
        Assert.Empty(complaints);
    }

    [Fact]
    public void Islands_go_by_their_numbers_and_names_for_them_are_in_another_order_each_time()
    {
        var orders = new List<List<string>>();
        foreach (var seed in (int[])[1, 2, 1])
        {
            var campaign = VoyageMap.Build(new() { seed = seed, prefs = new(CampaignDifficulty.Easy, false, false) });
            campaign.save.levelStates.Add(new() { nameTerm = "ISLAND_NAMES/BARNACLE", index = 4 });
            scene.Add(campaign.Object);
            var namer = campaign.GetBelow<LevelNamer>()!;
            Chance.Main.Seed(seed);
            foreach (var _ in namer.OnCampaigCreation(campaign, new())) { }
            Assert.Contains("5", campaign.save.levelStates[0].title.ToString());
            Assert.Equal(IslandNameLists.islandNames.Order(), namer.islandNames.Order());
            orders.Add([.. namer.islandNames, .. namer.genericIslandNames]);
        }
        Assert.Equal(orders[0], orders[2]);
        Assert.NotEqual(orders[0], orders[1]);
    }

    [Fact]
    public void Harder_voyages_bring_more_raiders()
    {
        var raiders = Enumerable.Range((int)CampaignDifficulty.Easy, 4)
            .Select(difficulty => Make((CampaignDifficulty)difficulty, 3).levelStates.Sum(static level => level.totalBounty)).ToList();
        Assert.Equal(raiders.Distinct().Order(), raiders);
    }

    [Fact]
    public void A_seed_always_makes_the_same_voyage()
    {
        CampaignSave first = Make(CampaignDifficulty.Normal, 5), again = Make(CampaignDifficulty.Normal, 5),
            other = Make(CampaignDifficulty.Normal, 6);
        Assert.Equal(Describe(first), Describe(again));
        Assert.Equal(Items(first), Items(again));
        Assert.NotEqual(Describe(first), Describe(other));

        // also for a friend who has found more
        var found = first.levelStates.Find(static level => level is { metaReward: true, item: not null })!.item!.definition;
        Profile.AddToMetaInventory(found, 0, starting: true);
        var friends = Make(CampaignDifficulty.Normal, 5);
        Assert.Equal(Describe(first), Describe(friends));
        Assert.NotEqual(Items(first), Items(friends));

        // and for one who has found everything, to whom nothing is new
        foreach (var thing in HeroUpgrades.All)
            if (thing.typeEnum is HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable)
                Profile.AddToMetaInventory(thing, 0, starting: true);
        var veterans = Make(CampaignDifficulty.Normal, 5);
        Profile.Reset();
        Assert.Equal(Describe(first), Describe(veterans));
        Assert.DoesNotContain(veterans.levelStates, static level => level is { metaReward: true, item: not null });

        static IEnumerable<string> Describe(CampaignSave save) => save.levelStates.Select(static level =>
            $"{level.pos} {level.seed1} {level.wavesCount} {string.Join(" ", level.objectReferences)}");

        static IEnumerable<string> Items(CampaignSave save) => save.levelStates.Select(static level => $"{level.item}");
    }
}
