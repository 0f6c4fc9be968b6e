namespace Varnhold;

/// <summary>A corner of a cell, and whether it lies in solid ground.</summary>
public readonly record struct Corner(Vector3 pos, bool inside = false);
