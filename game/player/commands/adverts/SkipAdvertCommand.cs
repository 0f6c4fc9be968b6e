using Google.Protobuf.WellKnownTypes;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets a film count as watched. Only players who have bought that right may do so.</summary>
public sealed class SkipAdvertCommand(Film film, string context)
    : GameCommand("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)film, Param = context })
{
    public required Action onSkipped;

    protected override void OnReply(Any detail) => onSkipped();
}
