namespace Varnhold;

/// <summary>A module that stands on an island.</summary>
/// <param name="offset">The cell of its origin.</param>
public readonly record struct SavedModule(OrientedModule orientedModule, Placement placement, Vector3 offset)
{
    /// <summary>From the module's own space to the island's.</summary>
    public Matrix4x4 ToIsland(SavedWave wave) => orientedModule.settings.matrix * Matrix4x4.CreateTranslation(offset) * wave.module2World;
}
