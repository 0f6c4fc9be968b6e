using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>A whole battle on the small flat island, with a squad that learns things.</summary>
public abstract class AbilityTest : BattlefieldTest
{
    protected readonly IslandGameplayManager manager;

    protected AbilityTest()
    {
        manager = Battle();
        for (var entering = manager.EnterIsland(island); !entering.Done;) Frames();
    }

    /// <summary>Gives the squad an ability and a button for it.</summary>
    protected T Teach<T>(EnglishSquad squad, T template, int level = 0) where T : ActiveAbility
    {
        var ability = squad.upgradeManager.AddUpgrade(template, level);
        ability.BindIsland(manager);
        return ability;
    }

    /// <summary>Chooses the squad and the button of one of its abilities, as the player does.</summary>
    protected void Aim(ActiveAbility ability)
    {
        manager.squadSelector.SelectSquad(ability.squad, playSound: false);
        ability.focusState.Activate();
    }

    protected static void Seconds(double seconds) => Frames((int)(seconds * 60));
}
