namespace Varnhold.Skerrywar;

/// <summary>What was painted onto the islands of a campaign, in one volume. Each level has a block of it.</summary>
public sealed class PaintAtlas : ChildComponent<Campaign>, ICampaignGenerator
{
    /// <summary>The longest column of blocks, in cells.</summary>
    const int columnLength = 128;

    /// <summary>Size of the volume for a campaign without levels, so that shaders always have one to read.</summary>
    const int emptySize = 100;

    Colour32[] savedPixels = [];

    /// <summary>The volume: red is blood, green soot, blue the ground that can take them.</summary>
    public Fake3dTex tex3d { get; private set; } = null!;

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var levels = campaign.levels.ConvertAll(level => level.levelState);
        if (levels.Exists(level => level.rectWidth == 0)) LayBlocks(levels);
        var size = AtlasSize(levels);
        var texture = size.CellCount() == 0
            ? new Texture(emptySize, emptySize)
            : new Texture(Maths.NextPowerOfTwo(size.x * size.y), Maths.NextPowerOfTwo(size.z));
        texture.Name = "Paint";
        tex3d = new(size, texture);
        tex3d.Fill(Colour.Black);
        // neighbouring heights stand side by side in the texture, and shaders blend each of them smoothly
        texture.Filter = TextureFilter.Linear;
        tex3d.PublishGlobals("_PaintTex", "_PaintTexVolume", "_PaintTexSize");
        savedPixels = new Colour32[tex3d.pixels.Length];
        yield return new("PaintAtlas");
    }

    /// <summary>Gives each level a square, the smallest ones first.</summary>
    static void LayBlocks(List<LevelState> levels)
    {
        int left = 0, right = 0, top = 0;
        foreach (var level in levels.OrderBy(level => level.width).ThenBy(level => level.index))
        {
            var side = level.width + 1;
            if (top + side > columnLength) (left, top) = (right, 0);
            (level.rectMinX, level.rectMinY, level.rectWidth, level.rectHeight) = (left, top, side, side);
            right = Math.Max(right, left + side + 1);
            top += side + 1;
        }
    }

    public static Int3 AtlasSize(List<LevelState> levels) => levels.Count == 0 ? default
        : new(levels.Max(level => level.rectMaxX), levels.Max(level => level.height) + 2, levels.Max(level => level.rectMaxY));

    /// <summary>Keeps what is painted now, for <see cref="RestorePixels"/>.</summary>
    public void SnapshotPixels() => tex3d.pixels.CopyTo(savedPixels, 0);

    /// <summary>Forgets what was painted since <see cref="SnapshotPixels"/>.</summary>
    public void RestorePixels()
    {
        savedPixels.CopyTo(tex3d.pixels, 0);
        tex3d.Upload();
    }
}
