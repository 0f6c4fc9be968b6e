using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Opens a battle. The server answers which raiders come, and how strong the heroes are.</summary>
public sealed class BattleStartCommand(int storyId, IEnumerable<long> heroUuids)
    : ReplyCommand<BattleStartResponse>("battle.start", new BattleStartRequest { StoryId = storyId, HeroUuid = { heroUuids } })
{
    /// <summary>What a film has added to the heroes' blows was for this battle.</summary>
    protected override void Apply(BattleStartResponse reply) => DataManager.Player?.isAttackBoosted = false;
}
