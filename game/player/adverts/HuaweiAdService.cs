namespace Varnhold.Skerrywar;

/// <summary>Films of the second store's own network, which has them sooner or not at all.</summary>
public sealed class HuaweiAdService : AdSdkService
{
    protected override double longestWait => 3;
}
