namespace Varnhold;

/// <summary>A module that stands on an island.</summary>
/// <param name="offset">The cell of the module's origin.</param>
public readonly record struct SavedModule(OrientedModule orientedModule, Placement placement, Vector3 offset)
{
    /// <summary>The matrix from the module's own space to the island's.</summary>
    public Matrix4x4 ToIsland(SavedWave wave) => orientedModule.settings.matrix * Matrix4x4.CreateTranslation(offset) * wave.module2World;
}
