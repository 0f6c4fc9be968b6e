namespace Varnhold.Skerrywar;

/// <summary>A raider who sets houses on fire.</summary>
public sealed class Arsonist : Component;
