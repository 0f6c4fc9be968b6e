using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Opens a battle. The server answers which raiders come, and how strong the heroes are.</summary>
public sealed class BattleStartCommand(int storyId, IEnumerable<long> heroUuids)
    : ReplyCommand<BattleStartResponse>("battle.start", new BattleStartRequest { StoryId = storyId, HeroUuid = { heroUuids } });
