namespace Varnhold.Skerrywar;

/// <summary>A platform for trying things on one's own server: nothing can be bought, and no film is ever ready.</summary>
public sealed class PlatformTest : SdkPlatform
{
    public override PlatformKind platformKind => PlatformKind.Test;

    public override string PlatformName => "Test";
}
