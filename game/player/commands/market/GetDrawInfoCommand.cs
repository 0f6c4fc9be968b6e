using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks how the market's chests stand with the player.</summary>
public sealed class GetDrawInfoCommand() : ReplyCommand<GetDrawInfoResponse>("draw.drawInfo")
{
    protected override void Apply(GetDrawInfoResponse reply)
    {
        foreach (var chest in reply.DrawCardInfo) DataManager.Player!.chests[chest.Id] = chest;
    }
}
