namespace Varnhold.Skerrywar;

/// <summary>Agents that belong together.</summary>
public abstract class Squad : Component;
