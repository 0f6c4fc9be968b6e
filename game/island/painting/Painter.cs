/*
 * Colours the ground in the level's block of the shared paint volume. OnIslandProcess has to run
 * first: it finds the atlas and works out the offsets that Paint and OnIslandEnter rely on, then
 * lays the ground colour. Entering keeps that state and a reset brings it back, so blood painted
 * in between is lost but the ground colour stays. Without an atlas, painting does nothing.
 */
namespace Varnhold.Skerrywar;

/// <summary>Paints blood and soot onto the ground.</summary>
public sealed class Painter : IslandComponent, IIslandProcessor, IIslandEnter, IIslandReset
{
    public static readonly Colour sootColor = new(0, 1, 0, 0);

    static readonly Colour bloodColor = new(0.5f, 0, 0, 0), groundColor = new(0, 0, 0.2f, 0);

    Int3 gridSize, atlasOrigin;
    Box gridBounds;

    /// <summary>The way from a place on the island to the level's block in the paint.</summary>
    Vector3 gridOffset;

    PaintAtlas? atlas;

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        atlas = island.levelNode.campaign!.GetBelow<PaintAtlas>();
        if (atlas is null) yield break;
        var level = island.levelNode.levelState;
        gridSize = island.size.RoundToInt() with { y = atlas.tex3d.size.y };
        // Reaches half a cell beyond the grid at both ends, so cells 0 to gridSize count, both
        // included.
        gridBounds = new((Vector3)gridSize / 2, (gridSize + Vector3.One) / 2);
        // Puts the island's origin in the middle of the block and one layer up: at size 10, x = 0
        // becomes 5.5, in cell 5 of 0 to 10.
        gridOffset = new((gridSize.x + 1) / 2f, 1, (gridSize.z + 1) / 2f);
        atlasOrigin = new(level.rectMinX, 0, level.rectMinY);
        Paint(new(Vector3.Zero, gridSize), groundColor);
        yield return new("Painter");
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        atlas?.SnapshotPixels();
        Shader.Globals.Set("_PaintTexOffset", gridOffset + atlasOrigin);
        yield return new("Painter");
    }

    public IEnumerator<GenInfo> OnIslandReset(Island island)
    {
        atlas?.RestorePixels();
        yield return default;
    }

    /// <summary>Adds a colour to all cells that a box on the island touches, the more of each cell it covers the more.</summary>
    public void Paint(Box box, Colour colour)
    {
        if (atlas is null) return;
        var (paint, from) = (atlas.tex3d, (box.Min + gridOffset).FloorToInt());
        Vector3 min = box.Min + gridOffset, max = box.Max + gridOffset;
        for (var x = from.x; x < max.X; x++)
            for (var y = from.y; y < max.Y; y++)
                for (var z = from.z; z < max.Z; z++)
                {
                    var cell = new Int3(x, y, z);
                    if (!gridBounds.Contains(cell) || !VectorUtility.InBox(Vector3.Zero, paint.size - Vector3.One, cell + atlasOrigin))
                        continue;
                    // The overlaps along the three axes are averaged, not multiplied: blood wholly
                    // inside one cell has 0.5 on each, so it adds 0.5 × 0.5 = 0.25 red.
                    var shared = Vector3.Min(cell + Vector3.One, max) - Vector3.Max(cell, min);
                    paint.AddColor(cell + atlasOrigin, colour * ((shared.X + shared.Y + shared.Z) / 3));
                }
        paint.Upload();
    }

    public void PaintBlood(Vector3 position) => Paint(new(position + new Vector3(0, 0.25f, 0), new(0.25f)), bloodColor);
}
