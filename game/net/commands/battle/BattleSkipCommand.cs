using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets the server decide a battle that the player has won before.</summary>
public sealed class BattleSkipCommand(int storyId) : ReplyCommand<BattleSkipResponse>("battle.skip", new BattleSkipRequest { StoryId = storyId })
{
    protected override void Apply(BattleSkipResponse reply)
    {
        if (DataManager.Player is { } player)
            player.AddWarTokenExp(reply.HeroRecord.SelectMany(hero => hero.Monster).Sum(raiders => BattleEndCommand.CountForTasks(player, raiders)));
    }
}
