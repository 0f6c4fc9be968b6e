using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class IslandGameplayManagerTests : WorldTest
{
    readonly Island island = new() { fog = new(), village = new(), navSpotter = new() };
    readonly IslandGameplayManager manager;
    static readonly List<string> calls = [];

    public IslandGameplayManagerTests()
    {
        var campaign = new Campaign();
        island.levelNode = new();
        scene.Add(new SceneObject("Campaign") { campaign, new SceneObject("Level") { island.levelNode } });
        scene.Add(new SceneObject("Island") { island });
        var battle = BattleScene.Build();
        battle.Child("Sight/Hud")!.Destroy();    // it needs tables, which are not loaded here
        manager = battle.Get<IslandGameplayManager>()!;
        battle.Add(new SceneObject("First") { new Part(), new SceneObject("Inner") { new Part() } });
        battle.Add(new SceneObject("Off") { new Part() }).Active = false;
        calls.Clear();
        scene.Add(battle);
    }

    static string Take()
    {
        var taken = string.Join(' ', calls);
        calls.Clear();
        return taken;
    }

    static void Go(IEnumerator steps)
    {
        while (steps.MoveNext()) { }
    }

    [Fact]
    public void Leads_everybody_through_a_visit_in_their_order()
    {
        Assert.Equal("awake:First awake:Inner awake:Off", Take());
        var entering = manager.EnterIsland(island);
        while (!entering.Done) Frames();
        Assert.Equal("long:First long:Inner long:Off setup:First setup:Inner setup:Off", Take());
        Assert.True(manager.islandStateTree.islandState.IsActive);
        Assert.True(IslandGenerator.IsBuildingBlocked);

        Go(manager.RestartSequence());
        Assert.Equal("wipe:First wipe:Inner wipe:Off long:First long:Inner long:Off setup:First setup:Inner setup:Off", Take());
        Assert.True(island.Object.Active);

        Go(manager.LeaveSequence(reset: true));
        Assert.Equal("wipe:First wipe:Inner wipe:Off leave:First leave:Inner leave:Off", Take());
        Assert.Equal((false, null, false),
            (island.Object.Active, manager.currentIsland.Target, manager.islandStateTree.islandState.IsActive));
        Assert.False(IslandGenerator.IsBuildingBlocked);
    }

    /// <summary>Whoever shows a result or brings squads ashore may get that far while the player leaves.</summary>
    [Fact]
    public void A_state_that_is_switched_on_again_on_the_way_out_blocks_no_other_island()
    {
        var entering = manager.EnterIsland(island);
        while (!entering.Done) Frames();
        var leaving = manager.LeaveSequence(reset: true);
        leaving.MoveNext();
        manager.islandStateTree.deployState.Activate();
        Go(leaving);
        Assert.False(manager.islandStateTree.islandState.IsActive || IslandGenerator.IsBuildingBlocked);
    }

    [Fact]
    public void An_inner_phase_of_a_battle_brings_the_outer_ones_along()
    {
        var states = manager.islandStateTree;
        states.deployState.Activate();
        Assert.True(states.playState.IsActive && states.startGameState.IsActive && states.islandState.IsActive);
        states.battleState.Activate();
        Assert.False(states.deployState.IsActive);
        states.endOfLevelState.Activate();
        Assert.False(states.battleState.IsActive || states.startGameState.IsActive);
        Assert.True(states.islandState.IsActive);
    }

    sealed class Part : Component, IslandGameplayManager.IAwake,
        IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.ISetupIsland,
        IslandGameplayManager.IWipeIsland, IslandGameplayManager.ILeaveIsland
    {
        public void OnAwake(IslandGameplayManager manager)
        {
            Assert.NotNull(manager.islandStateTree);
            calls.Add($"awake:{Name}");
        }

        IEnumerator IslandGameplayManager.ISetupIslandCoroutine.OnSetup(Island island)
        {
            yield return null;
            calls.Add($"long:{Name}");
        }

        void IslandGameplayManager.ISetupIsland.OnSetup(Island island) => calls.Add($"setup:{Name}");
        public void OnWipe(Island island) => calls.Add($"wipe:{Name}");
        public void OnLeave(Island island) => calls.Add($"leave:{Name}");
    }
}
