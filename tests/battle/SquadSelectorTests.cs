using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The whole battle scene, with three squads in a row from which the player chooses.</summary>
public sealed class SquadSelectorTests : BattlefieldTest
{
    readonly IslandGameplayManager manager;
    readonly SquadSelector selector;
    readonly EnglishSquad[] squads;
    readonly List<EnglishSquad?> changes = [];

    public SquadSelectorTests()
    {
        (Screen.Width, Screen.Height) = (1280, 720);
        scene.Add(new SceneObject("Clock") { new TimeManager() });
        var battle = BattleScene.Build();
        battle.Child("Sight/Hud")!.Destroy();    // it needs tables, which are not loaded here
        scene.Add(battle);
        manager = IslandGameplayManager.Instance;
        manager.islandStateTree.islandState.Activate();
        selector = manager.squadSelector;
        selector.OnSetup(island);
        squads = [Recruit(SpotAt(-3, 0), size: 3), Recruit(SpotAt(0, 0), size: 3), Recruit(SpotAt(3, 0), size: 3)];
        selector.onSquadSelectionChanged += changes.Add;
        Frames();
    }

    [Fact]
    public void One_squad_is_chosen_at_a_time_and_time_runs_slowly_meanwhile()
    {
        Assert.Equal((null, -1, 1), (selector.selected, selector.selectedIndex, Time.Scale));
        Assert.True(selector.SelectIndex(1));
        selector.SelectSquad(squads[1], playSound: true);
        Frames();
        Assert.Equal((squads[1], 1, 0.1f), (selector.selected, selector.selectedIndex, Time.Scale));
        Assert.True(squads[1].IsSelected && squads[1].selectedState.isActive);

        selector.SelectSquad(squads[2], playSound: false);
        Assert.False(squads[1].selectedState.isActive || selector.SelectIndex(3) || selector.SelectIndex(-1));
        selector.SelectSquad(null, playSound: false);
        Frames();
        Assert.Equal((null, 1, false), (selector.selected, Time.Scale, squads[2].selectedState.isActive));
        Assert.Equal([squads[1], squads[2], null], changes);

        manager.endOfLevel.resultReported = true;
        selector.SelectIndex(0);
        Frames(2);
        Assert.Equal(1, Time.Scale);    // or the card would wait for coins in slow motion
    }

    [Fact]
    public void Cycling_goes_round_and_passes_over_those_who_take_no_orders()
    {
        Assert.Equal([0, 1, 2, 0], Steps(4, selector.SelectNext));
        Assert.Equal([2, 1], Steps(2, selector.SelectPrevious));
        squads[2].HeroAgent!.alive.Deactivate();
        Assert.Equal([0, 1], Steps(2, selector.SelectNext));

        // Something hides the selection for a while. The next press brings it back.
        manager.islandStateTree.selectionState.Deactivate();
        Assert.Equal((null, false), (selector.selected, squads[1].selectedState.isActive));
        Assert.Equal([1, 0], Steps(2, selector.SelectNext));

        squads[0].Object.Destroy();
        Frames();
        Assert.Null(selector.selected);
        squads[1].Object.Destroy();
        squads[2].Object.Destroy();
        Frames();
        Assert.Equal([-1, -1], Steps(2, selector.SelectPrevious));

        int[] Steps(int count, Action step) => [.. Enumerable.Range(0, count).Select(_ =>
        {
            step();
            return selector.selectedIndex;
        })];
    }

    [Fact]
    public void Squads_keep_their_numbers_when_one_falls()
    {
        foreach (var soldier in squads[0].agents.ToArray()) soldier.LeaveSquad();
        Frames();
        Assert.False(selector.SelectIndex(0));
        Assert.True(selector.SelectIndex(1));
        Assert.Equal(squads[1], selector.selected);
    }

    [Fact]
    public void A_chosen_squad_that_can_take_no_more_orders_is_let_go()
    {
        selector.SelectSquad(squads[0], playSound: false);
        squads[0].HeroAgent!.alive.Deactivate();
        Frames(2);
        Assert.Equal((null, 1), (selector.selected, Time.Scale));
        selector.SelectSquad(squads[0], playSound: false);
        Assert.Null(selector.selected);

        selector.SelectSquad(squads[2], playSound: false);
        var soldier = squads[2].agents[^1];
        squads[2].Object.Destroy();
        Frames(2);
        Assert.Equal((null, 1, null, true), (selector.selected, Time.Scale, changes[^1], soldier.IsDestroyed));

        selector.SelectSquad(squads[1], playSound: false);
        selector.OnWipe(island);
        Frames();
        Assert.Equal((null, 0, 1), (selector.selected, selector.squads.Count, Time.Scale));
    }

    [Fact]
    public void Who_points_beside_a_squad_means_the_nearest_one()
    {
        Assert.Null(selector.GetSquadFromRaycast(default, out var isDirect));
        var ground = new BoxCollider { Size = new(8, 0.1f, 8) };
        scene.Add(new SceneObject("Rock") { ground });
        Assert.Equal((squads[0], true), At(-2.6f));
        Assert.Equal((squads[1], true), At(0.9f));
        Assert.Equal((null, false), At(-1.5f));
        selector.SelectSquad(squads[1], playSound: false);
        Assert.Equal((squads[1], false), At(0.4f));

        // The ray hits a soldier of one squad, but the hero of another stands right there.
        var hit = new RayHit { Collider = squads[0].agents[1].collider!, Point = squads[0].agents[1].worldPosition };
        Assert.Equal(squads[0], selector.GetSquadFromRaycast(hit, out isDirect));
        Assert.True(isDirect);

        (EnglishSquad?, bool) At(float x) =>
            (selector.GetSquadFromRaycast(new RayHit { Collider = ground, Point = new(x, 0, 0) }, out var direct), direct);
    }

    [Fact]
    public void Who_points_at_a_soldier_means_his_squad_even_in_a_crowd()
    {
        var camera = manager.levelCamera;
        var beside = camera.Transform.Right * 0.4f;
        var stray = squads[0].agents[1];
        stray.SetNavPos(At(beside.X, beside.Z));    // next to the hero of another squad
        Frames(2);
        var head = camera.Camera.WorldToScreen(stray.Transform.Position + new Vector3(0, 0.32f, 0)).XY();
        Assert.Equal((squads[0], true), (selector.PickSquad(head, out _, out var isDirect), isDirect));

        selector.signAt = point => point.Near(head) ? squads[2] : null;    // a face over a squad is before all others
        Assert.Equal((squads[2], true), (selector.PickSquad(head, out _, out isDirect), isDirect));
    }

    [Fact]
    public void The_view_comes_a_little_nearer_while_a_squad_is_chosen()
    {
        var camera = manager.levelCamera;
        var size = camera.Camera.OrthographicSize;
        selector.SelectSquad(squads[2], playSound: false);
        Frames(240);
        Assert.Equal(0.975f * size, camera.Camera.OrthographicSize, 1e-3f);
        selector.SelectSquad(null, playSound: false);
        Frames(240);
        Assert.Equal(size, camera.Camera.OrthographicSize, 1e-3f);
    }

    [Fact]
    public void An_order_lets_the_squad_go_and_sends_it_on_its_way_at_once()
    {
        var squad = squads[0];
        selector.SelectSquad(squad, playSound: false);
        SquadOrders.OrderMove(squad, SpotAt(-3, 3));
        Assert.Equal((null, SpotAt(-3, 3)), (selector.selected, squad.navSpotController.NavSpot));
        selector.SelectSquad(squad, playSound: false);
        SquadOrders.SwapSquads(squad, squads[1].navSpotController);
        Assert.Equal((null, SpotAt(0, 0), SpotAt(-3, 3)),
            (selector.selected, squad.navSpotController.NavSpot, squads[1].navSpotController.NavSpot));

        // A squad without a spot of its own takes the other's all the same.
        squad.navSpotController.ReleaseSpot();
        SquadOrders.SwapSquads(squad, squads[1].navSpotController);
        Assert.Equal(SpotAt(-3, 3), squad.navSpotController.NavSpot);
        Assert.NotNull(squads[1].navSpotController.NavSpot);
    }
}
