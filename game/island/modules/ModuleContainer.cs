namespace Varnhold.Skerrywar;

/// <summary>Holds the placed modules.</summary>
public sealed class ModuleContainer : IslandComponent;
