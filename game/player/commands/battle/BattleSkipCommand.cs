using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets the server decide a battle that the player has won before.</summary>
public sealed class BattleSkipCommand(int storyId)
    : ReplyCommand<BattleSkipResponse>("battle.skip", new BattleSkipRequest { StoryId = storyId })
{
    protected override void Apply(BattleSkipResponse reply)
    {
        if (DataManager.Player is not { } player) return;
        var killed = reply.HeroRecord.SelectMany(static hero => hero.Monster);
        player.AddWarTokenExp(killed.Sum(raiders => BattleEndCommand.CountForTasks(player, raiders)));
    }
}
