using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The marks that a battle keeps for the spots of an island.</summary>
public sealed class NavSpotPoolTests : BattlefieldTest
{
    readonly IslandGameplayManager manager;
    readonly TargetNavSpot template = GroundMarks.Spot().Get<TargetNavSpot>()!;

    public NavSpotPoolTests()
    {
        manager = Battle();
        manager.navSpotPoolManager.GetPool(template);
        complaints.Clear();
        Enter();
    }

    int spots => island.navSpotter.spots.Count;

    List<TargetNavSpot> Shown => [.. manager.navigatorNavSpotPool.AllBelow<TargetNavSpot>()];

    TargetNavSpot MarkOn(NavSpot spot) =>
        manager.navigatorNavSpotPool.AllBelow<TargetNavSpot>(inactive: true).Single(mark => mark.GetNavSpot() == spot);

    /// <returns>The number of frames that it took.</returns>
    int Enter()
    {
        var frames = 0;
        for (var entering = manager.EnterIsland(island); !entering.Done; frames++) Frames();
        return frames;
    }

    [Fact]
    public void Marks_are_made_once_and_many_in_a_frame()
    {
        var pool = manager.navSpotPoolManager.GetPool(template);
        Assert.Equal((spots, spots), (pool.GetTotalCount(), pool.available.Count));
        var mark = pool.Get();
        mark.Setup(SpotAt(0, 0));
        Go(manager.WipeSequence());
        Assert.InRange(Enter(), 0, spots / 2);
        Assert.Equal((spots, spots), (pool.GetTotalCount(), pool.available.Count));
        Assert.Equal(spots + 1, manager.navigatorNavSpotPool.AllBelow<TargetNavSpot>(inactive: true).Count);    // one more for the template

        complaints.Clear();
        var other = GroundMarks.Spot().Get<TargetNavSpot>()!;
        Assert.Equal(manager.navSpotPoolManager.GetPool(other), manager.navSpotPoolManager.GetPool(other));
        Assert.Equal(["NavSpotPoolManager - creating NavSpotPool on-the-fly for Mark, please add to the default pools list"], complaints);
    }

    [Fact]
    public void They_show_while_a_squad_can_be_sent()
    {
        var squad = Recruit(SpotAt(0, 0), size: 2);
        Frames();
        Assert.Empty(Shown);
        manager.squadSelector.SelectSquad(squad, playSound: false);
        Frames(60);
        Assert.Equal(spots, Shown.Count);
        Assert.All(Shown, static mark => Assert.Equal(1, mark.alpha));

        manager.GetBelow<Navigator>()!.Enabled = false;    // the mouse must not point at any spot
        NavSpot own = SpotAt(0, 0), other = SpotAt(2, 0);
        manager.navigatorNavSpotPool.SetFocusSpot(own);
        Frames(60);
        Assert.Equal(0, MarkOn(own).hover);
        manager.navigatorNavSpotPool.SetFocusSpot(other);
        Frames(60);
        Assert.Equal(1, MarkOn(other).hover);
        manager.navigatorNavSpotPool.SetFocusSpot(null);
        Frames(60);
        Assert.Equal(0, MarkOn(other).hover);

        Go(manager.WipeSequence());
        Assert.Empty(Shown);
        Assert.Equal(0, other.GetHighlightColor().A);
    }
}
