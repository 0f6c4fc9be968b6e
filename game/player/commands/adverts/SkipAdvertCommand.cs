using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets a film count as watched. Only players who have bought that right may do so.</summary>
public sealed class SkipAdvertCommand(int film, string context)
    : GameCommand("advert.skipAdvert", new SkipAdvertRequest { AdvertId = film, Param = context })
{
    public required Action onSkipped;

    protected override void OnReply(Any detail) => onSkipped();
}
