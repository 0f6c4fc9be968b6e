namespace Varnhold.Skerrywar;

/// <summary>Knows nobody and sells nothing yet.</summary>
public sealed class PlatformIOS : PlatformBase;
