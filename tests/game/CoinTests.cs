using Varnhold.Skerrywar;
using Varnhold.Skerrywar.CoinDispensing;

namespace Tests.Game;

public sealed class CoinTests : IDisposable
{
    readonly Play play = Play.OnIsland(level: 0);

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Island Island => Manager.currentIsland.Target!;

    public void Dispose() => play.Dispose();

    [Theory]
    [InlineData(7)]
    [InlineData(2)]
    [InlineData(0)]
    public void A_raider_drops_all_his_gold_and_it_comes_to_the_player(int amount)
    {
        var place = new SceneObject("Fallen");
        Island.runContainer!.Object.Add(place);
        place.Transform.Position = Island.navSpotter.spots[0].Transform.Position;
        EnemyGoldDropManager.Instance.Drop(place, amount);
        var coins = Scenes.Every<EnemyGoldPoolItem>().ToList();
        Assert.Equal((3, amount), (coins.Count, coins.Sum(static coin => coin.amount)));
        play.Seconds(0.3);
        Screen.SetSize(1280, 720);
        play.Frames();
        if (amount == 7) play.Save("gold-spilt");
        play.Seconds(0.7);
        Assert.Equal(0, Island.enemyGold);
        Assert.All(coins, static coin => Assert.InRange(coin.Get<RigidBody>()!.Velocity.Length(), 0, 0.1f));    // none rolls away
        var lastSeen = Vector2.Zero;    // in parts of the screen
        play.Until(() =>
        {
            if (Scenes.First<EnemyGoldPoolItem>() is not { } coin) return true;
            lastSeen = LevelCamera.Instance.Camera.WorldToViewport(coin.Transform.Position).XY();
            return false;
        }, seconds: 3);
        Assert.Equal(amount, Island.enemyGold);
        Assert.InRange(Vector2.Distance(lastSeen, new(0.95f, 0.95f)), 0, 0.06f);    // the counter
    }

    [Fact]
    public void Coins_do_not_pay_into_the_next_battle()
    {
        Island.enemyGold = 5;
        EnemyGoldDropManager.Instance.Drop(Island.Object, 9);    // they are still in flight
        for (var steps = Manager.RestartSequence(); steps.MoveNext();) { }
        Assert.Equal(0, Island.enemyGold);
        play.Seconds(4);
        Assert.Equal(0, Island.enemyGold);
        EnemyGoldDropManager.Instance.Drop(Island.Object, 9);
        var done = false;
        EnemyGoldDropManager.Instance.CollectAll(() => done = true);
        play.Until(() => done, seconds: 1.5);
        Assert.Equal(9, Island.enemyGold);
    }

    [Fact]
    public void Coins_can_be_shown_before_they_are_earned()
    {
        var dispenser = Manager.coinDispenser;
        dispenser.Preview();
        play.Seconds(1.5);
        Assert.NotEmpty(Scenes.Every<DispensedCoin>());
        play.Save("coins-preview");
        play.Seconds(3);
        Assert.Empty(Scenes.Every<DispensedCoin>());
        dispenser.TryPayOut();
        play.Seconds(1);
        Assert.False(dispenser.isPaying);
        Manager.endOfLevel.TriggerEndOfLevel(LevelResult.Wiped);    // the trial doesn't count
        Assert.Equal(0, dispenser.collectedCount);
    }

    [Fact]
    public void Houses_that_stand_pay_and_those_that_burnt_do_not()
    {
        var houses = Island.village.houses;
        var torch = new Torch();
        houses[0].fire = 2;
        houses[0].TorchThrown(torch);
        houses[0].TorchLanded(torch);
        var dispenser = Manager.coinDispenser;
        var expected = houses.Skip(1).Sum(static house => house.coins);
        Assert.Equal(expected, dispenser.CountReward());
        Manager.endOfLevel.TriggerEndOfLevel(LevelResult.Won);
        play.Seconds(2.6);
        Assert.True(dispenser.isPaying);
        Assert.InRange(dispenser.collectedCount, 1, expected - 1);
        Screen.SetSize(1280, 720);
        play.Seconds(0.6);
        play.Save("coins");
        var coin = Scenes.First<DispensedCoin>()!.GetBelow<BatchedSprite>()!.GetBelow<MeshRenderer>()!.Mesh!;
        var widths = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            play.Frames();
            widths.Add(coin.Vertices[1].Uv1.X - coin.Vertices[0].Uv1.X);
        }
        Assert.True(widths.Min() < 0.3f * widths.Max(), "The coin doesn't turn");
        dispenser.Finish();
        Assert.Equal((false, expected), (dispenser.isPaying, dispenser.collectedCount));
    }
}
