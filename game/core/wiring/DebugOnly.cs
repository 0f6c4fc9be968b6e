namespace Varnhold.Skerrywar;

/// <summary>Marks an object that only developers need.</summary>
public sealed class DebugOnly : Component;
