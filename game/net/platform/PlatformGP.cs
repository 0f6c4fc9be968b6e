namespace Varnhold.Skerrywar;

/// <summary>The platform that the game's tables are written for. Desktops use it too, without its shop.</summary>
public sealed class PlatformGP : SdkPlatform
{
    public override PlatformKind platformKind => PlatformKind.GooglePlay;

    public override string PlatformName => "GooglePlay";
}
