namespace Varnhold.Skerrywar;

/// <summary>
/// Where an island is solid, as a coarse grid with some room around it: a smooth idea of the island's shape for wind, light
/// and forests.
/// </summary>
/// <remarks>
/// Points are given in the island's own space. In voxel coordinates the voxels, which are the corners of the cells, lie on
/// whole numbers; the middles of the cells do in cell coordinates. Baked textures and volumes count in cubes around the
/// voxels: the first one reaches from 0 to 1.
/// </remarks>
public sealed class VoxelSpace : IslandComponent, IIslandProcessor
{
    const float seaFloorFill = 0.5f;

    /// <summary>The openness at which vertices stay where they are. In closed places they move out, in open ones inwards.</summary>
    const float openSurface = 0.6f;

    /// <summary>Cells added to the island's: half of it on each side, and all of it on top.</summary>
    public Vector3 margin = new(4, 2, 4);

    /// <summary>Size of the space, in cells.</summary>
    public Vector3 size { get; private set; }

    public Vector3 voxelGridSize { get; private set; }

    /// <summary>The place of the first cell and of the first voxel on the island.</summary>
    public Vector3 cellOffset { get; private set; }
    public Vector3 voxelOffset { get; private set; }

    public Matrix4x4 cell2World { get; private set; }
    public Matrix4x4 world2Cell { get; private set; }

    /// <summary>The matrix from cubes around voxels to places on the island, whose inverse leads back.</summary>
    public Matrix4x4 voxel2World { get; private set; }
    public Matrix4x4 world2Voxel { get; private set; }

    /// <summary>The box around the space, in cell coordinates.</summary>
    public Box bounds { get; private set; }

    /// <summary>The box around the space, in voxel coordinates.</summary>
    public Box voxelBounds { get; private set; }

    public Voxel[] voxels { get; private set; } = [];
    public VoxelCell[] cells { get; private set; } = [];

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var step = new GenInfo("Building Voxel Space");
        Lay(new Vector3(island.size.X, Maths.Round(HighestOf(wave)), island.size.Z) + margin);
        foreach (var domino in wave.dominos)
        {
            foreach (var claim in domino.placement.claims)
            {
                var cell = world2Cell.TransformPoint(wave.module2World.TransformPoint(claim.pos + domino.offset));
                for (var i = 0; i < 8; i++) GetVoxel(cell + WorldConstants.cubeCornerCells[i]).fill = claim.cornersInside[i] ? 1 : 0;
            }
            yield return step;
        }
        foreach (var voxel in voxels)
            if (voxel.pos.y == 0) voxel.fill = Math.Max(voxel.fill, seaFloorFill);
        UpdateVoxelNormals();
        yield return step;
    }

    static float HighestOf(SavedWave wave)
    {
        var highest = 0f;
        foreach (var domino in wave.dominos)
            if (!domino.orientedModule.module.empty) highest = Math.Max(highest, domino.offset.Y + domino.placement.bounds.Max.Y);
        return highest;
    }

    /// <summary>Makes empty grids.</summary>
    void Lay(Vector3 cellCount)
    {
        size = cellCount;
        voxelGridSize = size + Vector3.One;
        cells = new VoxelCell[((Int3)size).CellCount()];
        voxels = new Voxel[((Int3)voxelGridSize).CellCount()];
        for (var i = 0; i < cells.Length; i++) cells[i] = new(VectorUtility.UnflattenIndex(i, (Int3)size));
        for (var i = 0; i < voxels.Length; i++) voxels[i] = new(VectorUtility.UnflattenIndex(i, (Int3)voxelGridSize), i);

        cellOffset = new((size.X - 1) * -0.5f, 0, (size.Z - 1) * -0.5f);
        voxelOffset = cellOffset - new Vector3(0.5f);
        cell2World = Matrix4x4.CreateTranslation(cellOffset);
        world2Cell = Matrix4x4.CreateTranslation(-cellOffset);
        voxel2World = Matrix4x4.CreateTranslation(cellOffset - Vector3.One);
        world2Voxel = Matrix4x4.CreateTranslation(Vector3.One - cellOffset);
        bounds = new((size - Vector3.One) / 2, size / 2);
        voxelBounds = new(size / 2, voxelGridSize / 2);
    }

    // For coordinates inside the grids only. A tenth more keeps what lies a little below a whole number from the cell before it.

    public int VoxelIndex(Vector3 voxel) => Index(voxel, voxelGridSize);

    public Voxel GetVoxel(Vector3 voxel) => voxels[VoxelIndex(voxel)];

    public int CellIndex(Vector3 cell) => Index(cell, size);

    public VoxelCell GetCell(Vector3 cell) => cells[CellIndex(cell)];

    static int Index(Vector3 at, Vector3 grid) => VectorUtility.FlatIndex((Int3)(at + new Vector3(0.1f)), (Int3)grid);

    /// <summary>Normal and openness of a cell.</summary>
    public Vector4 GetCellValue(Vector3 cell) => ValueOf(GetCell(cell));

    static Vector4 ValueOf(VoxelCell cell) => new(cell.normal, cell.openness);

    /// <summary>Normal and openness at a point, blended from the cells around it. Near the border of the grid it fades.</summary>
    public Vector4 GetNormalLinear(Vector3 point)
    {
        var result = Vector4.Zero;
        var grid = (Int3)size;
        var (lowest, inside) = Split(point - cellOffset);
        for (var i = 0; i < 8; i++)
            if (IndexAround(lowest, i, grid) is >= 0 and var index) result += ValueOf(cells[index]) * Share(inside, i);
        return result;
    }

    public void GetNormal(Vector3 point, out Vector3 normal, out float openness)
    {
        var value = GetNormalLinear(point);
        (normal, openness) = (value.AsVector3(), value.W);
    }

    /// <summary>How solid the island is at a point, 0 to 1.</summary>
    public float GetFillLinear(Vector3 point)
    {
        var result = 0f;
        var grid = (Int3)voxelGridSize;
        var (lowest, inside) = Split(point - voxelOffset);
        for (var i = 0; i < 8; i++)
            if (IndexAround(lowest, i, grid) is >= 0 and var index) result += voxels[index].fill * Share(inside, i);
        return result;
    }

    /// <summary>The lowest of the eight whole points around a place, and the way from there.</summary>
    static (Int3 lowest, Vector3 inside) Split(Vector3 at)
    {
        var lowest = at.Floor();
        return ((Int3)lowest, at - lowest);
    }

    /// <summary>One of the eight points around a place; −1 outside the grid.</summary>
    static int IndexAround(Int3 lowest, int corner, Int3 grid)
    {
        int x = lowest.x + (corner & 1), y = lowest.y + (corner >> 1 & 1), z = lowest.z + (corner >> 2);
        return (uint)x < (uint)grid.x && (uint)y < (uint)grid.y && (uint)z < (uint)grid.z ? x + grid.x * (y + grid.y * z) : -1;
    }

    /// <summary>How much a corner of a unit cube counts for a point inside it.</summary>
    static float Share(Vector3 inside, int corner) =>
        ((corner & 1) != 0 ? inside.X : 1 - inside.X) * ((corner & 2) != 0 ? inside.Y : 1 - inside.Y)
        * ((corner & 4) != 0 ? inside.Z : 1 - inside.Z);

    /// <summary>How far a vertex at a point moves to make the island soft. Everything that stands on it moves alike.</summary>
    public Vector3 GetSmoothingOffset(Vector3 point)
    {
        const float dryLand = -0.005f;
        var value = GetNormalLinear(point);
        var offset = value.AsVector3() * (openSurface - value.W) * 0.5f;
        return offset with { Y = offset.Y * Maths.InverseLerp(WorldConstants.waterLevel, dryLand, point.Y) };
    }

    public bool IsSolid(Vector3 point) => GetVoxel((point - voxelOffset).Round()).IsFull;

    /// <summary>Makes room on the island solid, such as that of a house or a tree. Several volumes add up.</summary>
    public void AddVolume(Box box, float weight)
    {
        box = box with { Centre = world2Voxel.TransformPoint(box.Centre) };
        var from = box.Min.FloorToInt();
        for (var x = from.x; x < box.Max.X; x++)
            for (var y = from.y; y < box.Max.Y; y++)
                for (var z = from.z; z < box.Max.Z; z++)
                {
                    var at = new Vector3(x, y, z);
                    if (!voxelBounds.Contains(at)) continue;
                    var shared = Vector3.Min(at + Vector3.One, box.Max) - Vector3.Max(at, box.Min);
                    var voxel = GetVoxel(at);
                    voxel.SetVolume(shared.X * shared.Y * shared.Z * weight + voxel.fill * voxel.fill * voxel.fill);
                }
    }

    /// <summary>To be called after the voxels changed.</summary>
    public void UpdateVoxelNormals()
    {
        foreach (var cell in cells)
        {
            var solid = 0f;
            var normal = Vector3.Zero;
            for (var i = 0; i < 8; i++)
            {
                var fill = GetVoxel(cell.pos + WorldConstants.cubeCornerCells[i]).fill;
                normal += WorldConstants.cubeCorners[i] * (0.5f - fill);
                solid += fill / 8;
            }
            cell.openness = 1 - solid;
            cell.normal = normal.Normalised();
        }
    }
}
