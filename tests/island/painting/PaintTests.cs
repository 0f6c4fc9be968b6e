using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class PaintTests : WorldTest
{
    [Fact]
    public void Marks_stay_on_their_island_until_it_is_reset()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 1);
        var painter = built.island.painter;
        var paint = built.campaign.GetBelow<PaintAtlas>()!.tex3d;
        built.Enter();
        var clean = paint.pixels.ToArray();
        Assert.Equal(51, At(Vector3.Zero).B, 1.0);   // ground that can take paint

        // The cells of the paint lie between those of the island.
        painter.Paint(new(new(0, 0.5f, 0), new(0.5f)), Painter.sootColor);
        Assert.Equal(255, At(new(0, 0.5f, 0)).G, 1.0);
        painter.PaintBlood(new(1, 0, 1));
        Assert.Equal(63, At(new(1, 0.25f, 1)).R, 2.0);
        for (var i = 0; i < 9; i++) painter.PaintBlood(new(1, 0, 1));
        Assert.Equal(255, At(new(1, 0.25f, 1)).R);
        painter.Paint(new(new(90, 0, 0), new(3)), Painter.sootColor);   // far out at sea

        for (var steps = painter.OnIslandReset(built.island); steps.MoveNext();) { }
        Assert.Equal(clean, paint.pixels);

        Colour32 At(Vector3 place) =>
            paint.pixels[paint.PixelIndex((place + Shader.Globals.GetVector("_PaintTexOffset").AsVector3()).FloorToInt())];
    }

    [Fact]
    public void Every_level_has_a_block_of_its_own()
    {
        var campaign = new Campaign { meshPool = new() };
        for (var i = 0; i < 30; i++) campaign.levels.Add(new() { levelState = { index = i + 1, width = (byte)(6 + i % 5), height = 4 } });
        var atlas = new PaintAtlas();
        for (var steps = atlas.OnCampaignGeneration(campaign); steps.MoveNext();) { }
        var blocks = campaign.levels.ConvertAll(level => level.levelState.spriteRect);
        for (var i = 0; i < blocks.Count; i++)
        {
            Assert.Equal(campaign.levels[i].levelState.width + 1, blocks[i].Width);
            Assert.DoesNotContain(blocks.Skip(i + 1), blocks[i].Overlaps);
            Assert.InRange(blocks[i].Max.X, 1, atlas.tex3d.size.x);
            Assert.InRange(blocks[i].Max.Y, 1, atlas.tex3d.size.z);
        }

        var levels = new List<LevelState> { new() { rectWidth = 40, rectHeight = 30, height = 6 } };
        Assert.Equal(new Int3(40, 8, 30), PaintAtlas.AtlasSize(levels));

        campaign.levels.Clear();
        for (var steps = atlas.OnCampaignGeneration(campaign); steps.MoveNext();) { }
        Assert.Equal(new Vector2(100), Shader.Globals.GetTexture("_PaintTex")!.Size);
    }
}
