namespace Varnhold.Skerrywar;

/// <summary>A campaign with its islands and the ways between them.</summary>
public sealed class Campaign : Component;
