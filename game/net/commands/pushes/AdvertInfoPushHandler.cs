using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Rewards for films come with the reply to a command, so there is nothing to do here.</summary>
public sealed class AdvertInfoPushHandler() : PushHandler<AdvertInfoPush>("push.advertInfo")
{
    protected override void Apply(AdvertInfoPush message) { }
}
