using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class RefillHintTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Fact]
    public void The_refill_lights_up_for_a_squad_with_losses_until_the_player_has_used_it_once()
    {
        var squads = SquadSelector.Instance;
        var squad = (EnglishSquad)squads.squads[0];
        Assert.False(IsLit());
        squad.agents[^1].LeaveSquad();
        island.play.Frames(3);
        Assert.True(IsLit());
        StoredPreferences.SetString(PlayerPrefKey.FirstReplenish, "True");
        Assert.False(IsLit());

        bool IsLit()
        {
            squads.SelectSquad(squad, playSound: false);
            island.play.Frames(3);
            var refill = Scenes.Every<ActiveAbilityButton>()
                .Single(button => button.Ability is { abilityFrom: AbilitySource.Replenish } ability && ability.squad == squad);
            squads.SelectSquad(null, playSound: false);
            return refill.m_EffectObj.Active;
        }
    }
}
