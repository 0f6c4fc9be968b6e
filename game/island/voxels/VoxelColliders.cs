namespace Varnhold.Skerrywar;

/// <summary>Fills the rock of an island with boxes, as few as a simple search finds. Nobody sees through them.</summary>
public sealed class VoxelColliders : Component, IIslandProcessor
{
    static readonly Int3[] waysToGrow = [new(0, 0, 1), new(1, 0, 0), new(0, 1, 0)];

    public List<BoxCollider> colliders { get; } = [];

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var step = new GenInfo("Consolidating colliders");
        var space = island.voxelSpace;
        // From here on the object's own space is that of the voxels.
        Transform.Position = space.voxelOffset;
        var grid = (Int3)space.voxelGridSize;
        var isOpen = Array.ConvertAll(space.voxels, voxel => voxel.IsFull);   // full voxels that are in no box yet
        yield return step;
        for (var i = 0; i < isOpen.Length; i++)
        {
            if (isOpen[i]) AddBox(VectorUtility.UnflattenIndex(i, grid), isOpen, grid);
            yield return step;
        }
    }

    /// <summary>Grows a box from its first voxel forward, to the right and up, while whole layers of full voxels lie there.</summary>
    void AddBox(Int3 first, bool[] isOpen, Int3 grid)
    {
        var last = first;
        for (var hasGrown = true; hasGrown;)
        {
            hasGrown = false;
            foreach (var way in waysToGrow)
            {
                var end = last + way;
                if (end.x >= grid.x || end.y >= grid.y || end.z >= grid.z) break;
                var start = new Int3(way.x > 0 ? end.x : first.x, way.y > 0 ? end.y : first.y, way.z > 0 ? end.z : first.z);
                if (!Take(start, end, isOpen, grid)) continue;
                last = end;
                hasGrown = true;
            }
        }
        Vector3 size = last - first + new Int3(1, 1, 1);
        var box = new BoxCollider { Centre = ((Vector3)first + last) / 2, Size = size };
        Object.Add(box);
        colliders.Add(box);
    }

    /// <summary>Takes a layer of voxels if all of them are there to be taken.</summary>
    static bool Take(Int3 start, Int3 end, bool[] isOpen, Int3 grid)
    {
        for (var pass = 0; pass < 2; pass++)
            for (var z = start.z; z <= end.z; z++)
                for (var y = start.y; y <= end.y; y++)
                    for (var x = start.x; x <= end.x; x++)
                    {
                        ref var open = ref isOpen[VectorUtility.FlatIndex(new(x, y, z), grid)];
                        if (pass == 1) open = false;
                        else if (!open) return false;
                    }
        return true;
    }
}
