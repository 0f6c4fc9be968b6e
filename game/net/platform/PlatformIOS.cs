namespace Varnhold.Skerrywar;

/// <summary>A platform without any services yet.</summary>
public sealed class PlatformIOS : PlatformBase;
