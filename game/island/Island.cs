namespace Varnhold.Skerrywar;

/// <summary>An island with all that stands on it.</summary>
public sealed class Island : Component;
