using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks which of the first seven days' gifts the player can take.</summary>
public sealed class SevenDayInfoCommand() : ReplyCommand<SevenDayInfoResponse>("activity.sevenDayInfo")
{
    protected override void Apply(SevenDayInfoResponse reply) => DataManager.Player?.signIn.ApplyInfo(reply);
}
