using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Battle;

/// <summary>A whole battle on the small flat island, with a squad that learns things.</summary>
public abstract class AbilityTest : BattlefieldTest
{
    protected readonly IslandGameplayManager manager;

    protected AbilityTest()
    {
        island.fog = new();
        island.painter = new();
        island.raid = new();
        TablesConfig.LoadAll(Content.Folder);
        updater.Object.Destroy();    // the battle brings its own
        var battle = BattleScene.Build();
        battle.GetBelow<RaidDriver>(inactive: true)!.Destroy();
        battle.Get<IslandWinConditions>()!.Destroy();
        manager = battle.Get<IslandGameplayManager>()!;
        scene.Add(new SceneObject("Pools") { new PooledPrefabManager() });
        scene.Add(new SceneObject("Interface", new RectTransform()) { new GameSetup(), HeroIconPoolManager.Build() });
        scene.Add(battle);
        for (var entering = manager.EnterIsland(island); !entering.Done;) Frames();
        manager.islandStateTree.battleState.Activate();
    }

    /// <summary>The squad can do it from now on, and there is a button for it.</summary>
    protected T Teach<T>(EnglishSquad squad, T template, int level = 0) where T : ActiveAbility
    {
        var ability = squad.upgradeManager.AddUpgrade(template, level);
        ability.BindIsland(manager);
        return ability;
    }

    /// <summary>The player chooses the squad, and the button of one of its abilities.</summary>
    protected void Aim(ActiveAbility ability)
    {
        manager.squadSelector.SelectSquad(ability.squad, playSound: false);
        ability.focusState.Activate();
    }

    protected static void Seconds(double seconds) => Frames((int)(seconds * 60));
}
