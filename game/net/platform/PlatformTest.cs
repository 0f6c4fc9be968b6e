namespace Varnhold.Skerrywar;

/// <summary>For trying things on a server of one's own: nothing can be bought, and no film is ever ready.</summary>
public sealed class PlatformTest : SdkPlatform
{
    public override PlatformKind platformKind => PlatformKind.Test;

    public override string PlatformName => "Test";
}
