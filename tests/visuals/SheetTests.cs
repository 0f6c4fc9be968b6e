using SpriteComposing;

namespace Tests.Visuals;

public sealed class SheetTests
{
    readonly Sheet sheet = new(new(2048, 2048));

    [Theory]
    [InlineData(2, 4, 0, 0, 4, 4, 56, 36)]
    [InlineData(2, 4, 10, 5, 12, 8, 64, 40)]
    [InlineData(2, 0, 10, 5, 12, 7, 64, 39)]
    public void Pictures_begin_where_they_are_aligned(int margin, int alignment, int x, int y, int left, int bottom, int right, int top)
    {
        var request = new CellRequest(50, 30, margin, alignment);
        Assert.Equal(new Rect(left, bottom, 50, 30), request.ContentRect(new(x, y)));
        Assert.Equal(new(right, top), request.FarCorner(new(x, y)));
    }

    [Fact]
    public void Cells_lie_side_by_side_and_grow_together_again()
    {
        var request = new CellRequest(128, 128, 2, 1);
        Assert.Equal(new Rect(0, 0, 132, 132), sheet.Allocate(request));
        Assert.Equal(new Rect(0, 132, 132, 132), sheet.Allocate(request));
        sheet.Release(new(0, 0, 132, 132));
        sheet.Release(new(0, 132, 132, 132));
        Assert.Equal([new(0, 0, 2048, 2048)], sheet.avaliableSquares);
    }

    [Fact]
    public void What_is_not_out_can_not_come_back()
    {
        var cell = sheet.Allocate(new(100, 100, 0, 0));
        sheet.Release(cell);
        sheet.Release(cell);
        sheet.Release(new(5, 5, 10, 10));
        Assert.Equal([new(0, 0, 2048, 2048)], sheet.avaliableSquares);
    }

    [Fact]
    public void Many_cells_never_overlap_and_a_full_sheet_says_so()
    {
        var chance = new Chance(5);
        var cells = new List<Rect>();
        for (var i = 0; i < 600; i++)
        {
            if (cells.Count > 60 && chance.Bool())
            {
                var gone = cells[chance.Int(cells.Count)];
                cells.Remove(gone);
                sheet.Release(gone);
                continue;
            }
            var cell = sheet.Allocate(new(chance.Int(20, 160), chance.Int(20, 160), 2, chance.Int(9)));
            Assert.DoesNotContain(cells, cell.Overlaps);
            Assert.DoesNotContain(sheet.avaliableSquares, cell.Overlaps);
            cells.Add(cell);
        }
        var free = sheet.avaliableSquares.Count;
        Assert.Throws<InvalidOperationException>(() => sheet.Allocate(new(2049, 1, 0, 0)));
        Assert.Equal(free, sheet.avaliableSquares.Count);
    }
}
