using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class VillageTests : WorldTest
{
    readonly Island island;
    readonly Village village;
    readonly House house;
    readonly Torch torch = new();

    public VillageTests()
    {
        island = WholeIsland.Build(scene, 8);
        village = island.village;
        house = village.houses[0];
    }

    void Throw(int torches)
    {
        for (var i = 0; i < torches; i++)
        {
            house.TorchThrown(torch);
            house.TorchLanded(torch);
        }
    }

    [Fact]
    public void Houses_stand_on_ground_that_soldiers_can_reach()
    {
        Assert.All(village.houses, house =>
        {
            Assert.True(Vector3.Distance(house.doorVertex.position, house.Transform.Position) < 1);
            Assert.Contains(island.navigationMesh.vertices, vertex => house.distanceField.GetDistance(vertex) > 2);
            Assert.True(Physics.Raycast(house.Transform.Position + new Vector3(0, 5, 0),
                -Vector3.UnitY, out var hit, layers: GameLayers.houses.mask));
            Assert.Equal(house.houseCollider, hit.Collider);
        });
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]   // the fifth is thrown into a full fire
    public void Torches_burn_it_down(int torches, bool stands)
    {
        var left = village.housesLeft;
        Throw(torches);
        Assert.Equal((stands, !stands), (house.IsStanding, house.IsCollapsed));
        Frames(150);
        Assert.Equal(stands ? left : left - 1, village.housesLeft);

        WholeIsland.Run(village.OnIslandWipe(island));
        Frames(150);
        Assert.Equal((true, 0, left), (house.IsStanding, house.fire, village.housesLeft));
    }

    [Fact]
    public void At_the_end_of_a_battle_it_may_burn_but_not_fall()
    {
        house.MakeInvulnerable();
        Throw(8);
        Frames(150);
        Assert.Equal(village.houses.Count, village.housesLeft);
        Assert.Equal((false, true), (house.IsLost, house.IsCollapsed));    // raiders turn to another one all the same
    }

    [Fact]
    public void Fire_dies_down_once_nobody_feeds_it()
    {
        var (arsonist, sparks) = (new Arsonist(), house.Object.Child("Fire/Sparks")!.Get<ParticleEffect>()!);
        Frames();
        Assert.Equal(0, sparks.Rate);
        house.arsonists.Add(arsonist);
        Throw(2);
        Frames(60);
        Assert.Equal(0.6f, house.fire, 3);
        Assert.InRange(sparks.Rate, 5, 20);
        house.arsonists.Remove(arsonist);
        Frames(60);
        Assert.Equal(0.6f - 1 / 6f, house.fire, 3);
        Frames(240);
        Assert.Equal(0, house.fire);
    }

    [Fact]
    public void Arsonists_take_turns()
    {
        Arsonist first = new(), second = new();
        house.arsonists.AddRange([first, second]);
        Assert.False(house.TryTakeTurn(second));
        Assert.True(house.TryTakeTurn(first));
        Assert.False(house.TryTakeTurn(second));   // too early
        Frames(240);
        Assert.False(house.TryTakeTurn(first));
        Assert.True(house.TryTakeTurn(second));
    }

    [Theory]
    [InlineData(HouseState.HouseCondition.Intact, 3, 3)]
    [InlineData(HouseState.HouseCondition.Pillaged, 3, 0)]
    [InlineData(HouseState.HouseCondition.Saved, 3, 0)]
    [InlineData(HouseState.HouseCondition.Intact, 300, 255)]
    [InlineData(HouseState.HouseCondition.Pillaged, 3, 3, CampaignDifficulty.NormalMode)]
    [InlineData(HouseState.HouseCondition.Saved, 3, 3, CampaignDifficulty.NormalMode)]
    public void On_a_voyage_coins_are_there_to_be_won_once_and_in_a_chapter_each_time(
        HouseState.HouseCondition condition, int coins, int won, CampaignDifficulty difficulty = CampaignDifficulty.Normal)
    {
        var save = island.levelNode.campaign!.save;
        save.prefs = save.prefs with { difficulty = difficulty };
        house.coins = coins;
        island.levelNode.levelState.houses[0] = house.record with { condition = condition };
        WholeIsland.Run(village.OnIslandReset(island));
        Assert.Equal(won, house.coins);
    }
}
