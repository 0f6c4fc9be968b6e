namespace Varnhold;

/// <summary>A solved island: its modules, and how their grid lies in the world.</summary>
public sealed class SavedWave
{
    /// <summary>Size of the island, in cells.</summary>
    public readonly Vector3 size;

    public readonly List<SavedModule> dominos;

    /// <summary>The place of cell (0, 0, 0): the island stands around the origin.</summary>
    public readonly Vector3 moduleOffset;

    public readonly Matrix4x4 module2World;
    public readonly Matrix4x4 world2Module;
    public readonly Matrix4x4 voxel2world;
    public readonly Matrix4x4 world2Voxel;

    public SavedWave(Vector3 size, int capacity)
    {
        this.size = size;
        dominos = new(capacity);
        moduleOffset = new((size.X - 1) * -0.5f, 0, (size.Z - 1) * -0.5f);
        module2World = Matrix4x4.CreateTranslation(moduleOffset);
        world2Module = Matrix4x4.CreateTranslation(-moduleOffset);
        // A voxel lies one further than the cell of the same numbers.
        voxel2world = Matrix4x4.CreateTranslation(moduleOffset - Vector3.One);
        world2Voxel = Matrix4x4.CreateTranslation(Vector3.One - moduleOffset);
    }

    /// <summary>The box around the cells, by their numbers.</summary>
    public Box bounds => new((size - Vector3.One) / 2, size / 2);

    /// <summary>The box around the voxels, which stand one at each corner of a cell.</summary>
    public Box voxelBounds => new(size / 2, (size + Vector3.One) / 2);

    /// <summary>Puts copies of all modules below <paramref name="parent"/>.</summary>
    public IEnumerator<GenInfo> Place(Transform parent)
    {
        foreach (var domino in dominos)
        {
            if (domino.orientedModule.Instantiate() is not { } copy) continue;
            copy.Transform.LocalPosition += moduleOffset + domino.offset;
            copy.SetParent(parent.Object, keepWorldPose: false);
            yield return new("Placing");
        }
        yield return new("Placing");
    }
}
