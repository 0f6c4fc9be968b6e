using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class RectPackerTests
{
    static readonly (char Name, int Width, int Height)[] items = [('A', 6, 4), ('B', 4, 4), ('C', 2, 3), ('D', 5, 8), ('E', 3, 5)];

    [Theory]
    [InlineData(10, 0, 14, "A(0,0) D(6,0) B(0,4) E(11,0) C(4,4)")]
    [InlineData(12, 1, 20, "A(1,1) D(9,1) B(1,7) E(16,1) C(16,8)")]
    public void Pictures_fill_the_sheet_column_by_column(int height, int margin, int width, string places)
    {
        var found = new List<string>();
        Assert.Equal(width, RectPacker.Pack(items, i => new(i.Width, i.Height), (i, r) =>
        {
            Assert.Equal(new(i.Width, i.Height), r.Size);
            found.Add($"{i.Name}({r.X},{r.Y})");
        }, height, margin));
        Assert.Equal(places, string.Join(" ", found));
    }

    [Fact]
    public void Nothing_overlaps_and_too_tall_pictures_still_get_a_place()
    {
        var chance = new Chance(8);
        var sizes = Enumerable.Range(0, 300).Select(i => new Vector2(chance.Int(1, 40), i == 7 ? 200 : chance.Int(1, 40))).ToArray();
        var placed = new List<Rect>();
        var width = RectPacker.Pack(sizes, s => s, (_, r) => placed.Add(r), height: 128, margin: 2);
        Assert.Equal(300, placed.Count);
        for (var i = 0; i < placed.Count; i++)
        {
            Assert.True(placed[i].X >= 2 && placed[i].Max.X <= width - 2 && (placed[i].Height == 200 || placed[i].Max.Y <= 126));
            for (var j = 0; j < i; j++) Assert.False(placed[i].Grown(2).Overlaps(placed[j].Grown(2)));
        }
        Assert.Equal(0, RectPacker.Pack<int>([], _ => default, (_, _) => { }, 10, 1));
    }
}
