namespace Varnhold;

/// <summary>A module that stands on an island.</summary>
/// <param name="offset">The cell of its origin.</param>
public readonly record struct SavedModule(OrientedModule orientedModule, Placement placement, Vector3 offset);
