namespace Varnhold.Skerrywar;

/// <summary>A soldier or raider.</summary>
public sealed class Agent : Component;
