using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Reports how a battle stands. The player doesn't notice it.</summary>
public sealed class BattleUpdateCommand(IEnumerable<BattleUpdate> heroes, long instanceId)
    : GameCommand("battle.update", new BattleUpdateRequest { Hero = { heroes }, InstanceId = instanceId }, showLoading: false);
