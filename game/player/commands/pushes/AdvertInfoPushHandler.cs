using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Does nothing, since rewards for films come with the reply to a command.</summary>
public sealed class AdvertInfoPushHandler() : PushHandler<AdvertInfoPush>("push.advertInfo")
{
    protected override void Apply(AdvertInfoPush message) { }
}
