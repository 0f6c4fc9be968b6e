/*
 * Checks how rows, columns, grids and size fitters place children, by building small trees on the
 * inherited canvas and comparing rectangles as text. Places runs frames first, so that waiting
 * layout is done, then joins the children's rectangles in sibling order, as left, bottom, width
 * and height with y upwards. The steps of a test build on one another, so their order matters.
 * Components declared here make wishes that depend on the width, change the spacing midway or ask
 * for layout without end.
 */
namespace Tests.Engine.Interface;

public sealed class LayoutTests : InterfaceTest
{
    /// <summary>Wishes for a length across and, like a text, for a height that grows as the width falls short.</summary>
    sealed class Words(float length, float lineHeight) : Component, ILayoutElement
    {
        /// <summary>
        /// The height comes from the width held at that moment, so a layout must set widths before
        /// it asks for heights. A length of 250 in a width of 100 takes three lines; the lower
        /// bound of 1 avoids dividing by zero.
        /// </summary>
        public LayoutWish Wish(int axis) =>
            new(Preferred: axis == 0 ? length : lineHeight * MathF.Ceiling(length / Math.Max(((RectTransform)Transform).Size.X, 1)));
    }

    static string Places(SceneObject group)
    {
        Frames();
        return string.Join(", ", group.Children.Select(Place));
    }

    /// <summary>
    /// A value of -1 means no wish. The heights are left at -1, so they come from the box itself.
    /// </summary>
    static LayoutElement Wish(float min = -1, float preferred = -1, float flexible = -1) =>
        new() { MinSize = new(min, -1), PreferredSize = new(preferred, -1), FlexibleSize = new(flexible, -1) };

    [Fact]
    public void A_row_gives_what_is_wished_and_shares_what_is_left()
    {
        var row = canvas.Add(Box("row", 0, 0, 300, 50, new RowLayout { Spacing = 10, Padding = new(5, 6, 7, 8) }));
        row.Add(Box("own size", 0, 0, 40, 20));
        row.Add(Box("wished", 0, 0, 1, 20, Wish(preferred: 60)));
        Assert.Equal("5 22 40 20, 55 22 60 20", Places(row));
        // Padding reads left 5, bottom 6, right 7, top 8. The content is 40 + 10 + 60 = 110 wide
        // and now ends at 300 - 7 = 293, so it starts at 183; centring 20 in the inner height of
        // 36 gives 6 + 8 = 14.
        row.Get<RowLayout>()!.Alignment = new(1, 0.5f);
        Assert.Equal("183 14 40 20, 233 14 60 20", Places(row));
        row.Add(Box("rest", 0, 0, 1, 20, Wish(flexible: 1)));
        row.Add(Box("twice", 0, 0, 1, 20, Wish(flexible: 2)));
        Assert.Equal("5 14 40 20, 55 14 60 20, 125 14 52.67 20, 187.67 14 105.33 20", Places(row));
        row.Get<RowLayout>()!.StretchesHeight = true;
        Assert.Equal("5 6 40 36, 55 6 60 36, 125 6 52.67 36, 187.67 6 105.33 36", Places(row));
    }

    [Fact]
    public void Where_room_is_short_wishes_shrink_to_their_least_and_pictures_keep_their_size()
    {
        var row = canvas.Add(Box("row", 0, 0, 100, 50, new RowLayout()));
        row.Add(Box("picture", 0, 0, 40, 50));
        // The least widths are 40, 20 and 0, which leaves 40 of the 100 to share. The wishes go
        // 100 beyond the least, so 0.4 of that is granted: a gets 20 + 16 = 36 and b gets 24.
        row.Add(Box("a", 0, 0, 1, 50, Wish(min: 20, preferred: 60)));
        row.Add(Box("b", 0, 0, 1, 50, Wish(preferred: 60)));
        Assert.Equal("0 0 40 50, 40 0 36 50, 76 0 24 50", Places(row));
    }

    [Fact]
    public void A_column_breaks_its_texts_and_grows_with_them()
    {
        var column = canvas.Add(Box("column", 0, 0, 100, 0, new ColumnLayout { Spacing = 5 }, new SizeFitter { FitsWidth = false }));
        RectOf(column).Pivot = new(0, 1);
        RectOf(column).AnchoredPosition = new(0, 400);
        column.Add(Box("short", 0, 0, 1, 1, new Words(80, 10)));
        column.Add(Box("long", 0, 0, 1, 1, new Words(250, 10)));
        Assert.Equal("0 390 80 10, 0 355 100 30", Places(column));
        Assert.Equal("0 355 100 45", Place(column));
        RectOf(column).SetWidth(300);
        Assert.Equal("0 390 80 10, 0 375 250 10", Places(column));
    }

    [Fact]
    public void Groups_in_groups_are_settled_in_one_go_even_while_they_are_off()
    {
        var panel = Box("panel", 0, 0, 300, 100, new ColumnLayout { StretchesWidth = true });
        var row = Box("row", 0, 0, 1, 1, new RowLayout { Spacing = 10 });
        row.Add(Box("icon", 0, 0, 30, 30));
        row.Add(Box("text", 0, 0, 1, 1, new Words(540, 10)));
        panel.Add(row);
        panel.Add(Box("below", 0, 0, 10, 10));
        canvas.Add(panel);
        panel.Active = false;
        // The places below are read without Places, whose frames could hide an unfinished pass.
        // The text gets 300 - 30 - 10 = 260, so its 540 breaks into three lines, and that height
        // of 30 must reach the outer column within this one call.
        panel.Get<LayoutGroup>()!.Rebuild();
        Assert.Equal("0 70 300 30, 0 60 300 10", string.Join(", ", panel.Children.Select(Place)));
        Assert.Equal("0 70 30 30, 40 70 260 30", string.Join(", ", row.Children.Select(Place)));
    }

    [Fact]
    public void Who_comes_goes_or_is_left_out_moves_the_others()
    {
        var row = canvas.Add(Box("row", 0, 0, 300, 10, new RowLayout()));
        foreach (var name in "abc") row.Add(Box(name.ToString(), 0, 0, 20 + name - 'a', 10));
        Assert.Equal("0 0 20 10, 20 0 21 10, 41 0 22 10", Places(row));
        // A child that is off or ignored keeps its last rectangle and still shows in the text,
        // while the others close up as if it were gone.
        row.Child("a")!.Active = false;
        Assert.Equal("0 0 20 10, 0 0 21 10, 21 0 22 10", Places(row));
        row.Child("a")!.Active = true;
        row.Child("b")!.Add(new LayoutElement { IsIgnored = true });
        Assert.Equal("0 0 20 10, 0 0 21 10, 20 0 22 10", Places(row));
        row.Child("a")!.Destroy();
        Assert.Equal("0 0 21 10, 0 0 22 10", Places(row));
        row.Child("b")!.Get<LayoutElement>()!.Enabled = false;
        row.Child("b")!.SiblingIndex = 1;
        Assert.Equal("0 0 22 10, 22 0 21 10", Places(row));
        RectOf(row.Child("c")!).SetWidth(50);
        Assert.Equal("0 0 50 10, 50 0 21 10", Places(row));
        row.Get<RowLayout>()!.Enabled = false;
        RectOf(row.Child("c")!).SetWidth(5);
        Assert.Equal("0 0 5 10, 50 0 21 10", Places(row));
    }

    [Theory]
    [InlineData(330, 0, 65, "0 70 100 30, 110 70 100 30, 220 70 100 30, 0 35 100 30")]
    [InlineData(320, 0, 65, "0 70 100 30, 110 70 100 30, 220 70 100 30, 0 35 100 30")]
    [InlineData(319, 0, 65, "0 70 100 30, 110 70 100 30, 0 35 100 30, 110 35 100 30")]
    [InlineData(50, 0, 135, "0 70 100 30, 0 35 100 30, 0 0 100 30, 0 -35 100 30")]
    [InlineData(50, 4, 30, "0 70 100 30, 110 70 100 30, 220 70 100 30, 330 70 100 30")]
    public void A_grid_fills_its_rows(float width, int columns, float height, string expected)
    {
        // With Columns at 0, as many columns are taken as fit with their gaps, but at least one:
        // (320 + 10) / 110 is exactly 3, while 319 leaves room for 2. Two rows wish for 30 + 5 +
        // 30 = 65, whatever height the grid has.
        var grid =
            canvas.Add(Box("grid", 0, 0, width, 100, new GridLayout { CellSize = new(100, 30), Spacing = new(10, 5), Columns = columns }));
        for (var i = 0; i < 4; i++) grid.Add(Box("cell", 0, 0, 1, 1));
        Assert.Equal(expected, Places(grid));
        Assert.Equal(height, Layout.WishOf(RectOf(grid), 1).Preferred);
    }

    [Fact]
    public void What_slides_by_its_pivot_keeps_its_shift_through_every_layout()
    {
        var stack = canvas.Add(Box("stack", 0, 0, 100, 100, new ColumnLayout()));
        var message = stack.Add(Box("message", 0, 0, 100, 20));
        Assert.Equal("0 80 100 20", Places(stack));
        // The message drops by half its height, from 80 to 70; later layouts must neither undo
        // this nor pass it on to the next child.
        RectOf(message).Pivot = new(0, 0.5f);
        Assert.Equal("0 70 100 20", Places(stack));
        stack.Add(Box("another", 0, 0, 100, 20));
        Assert.Equal("0 70 100 20, 0 60 100 20", Places(stack));
        RectOf(message).Pivot = default;
        Assert.Equal("0 80 100 20, 0 60 100 20", Places(stack));
    }

    [Fact]
    public void Spacing_set_when_the_size_changes_counts_in_the_same_frame()
    {
        var grid = canvas.Add(Box("grid", 0, 0, 100, 100, new GridLayout { CellSize = new(100, 100) }, new Spread()));
        for (var i = 0; i < 4; i++) grid.Add(Box("cell", 0, 0, 1, 1));
        Frames();
        RectOf(grid).SetWidth(500);
        Assert.Equal("0 0 100 100, 133 0 100 100, 266 0 100 100, 399 0 100 100", Places(grid));
    }

    /// <summary>Lets the cells fill the whole width.</summary>
    sealed class Spread : Component
    {
        /// <summary>
        /// Sets the spacing in answer to a new size, before the cells are placed for it. At a width
        /// of 500, 510 / 110 gives 4 cells, and the 100 left for three gaps is floored to 33, hence
        /// the steps of 133.
        /// </summary>
        protected override void OnRectChanged()
        {
            var grid = Get<GridLayout>()!;
            var count = (int)((grid.RectTransform.Size.X + 10) / (grid.CellSize.X + 10));
            grid.Spacing = new(MathF.Floor((grid.RectTransform.Size.X - count * grid.CellSize.X) / (count - 1)), 0);
        }
    }

    [Fact]
    public void Things_that_push_each_other_around_do_not_hold_the_frame()
    {
        var row = canvas.Add(Box("row", 0, 0, 100, 10, new RowLayout(), new SizeFitter(), new Restless()));
        row.Add(Box("a", 0, 0, 1, 10));
        Frames(3);
        // The lower bound shows that layout goes on from frame to frame, the upper one that a
        // frame gives up after a limited number of passes.
        Assert.InRange(row.Get<Restless>()!.calls, 3, 60);
    }

    sealed class Restless : Component, ILayoutElement
    {
        public int calls;

        /// <summary>
        /// Marks the layout anew whenever it is asked, so that layout never comes to rest by
        /// itself.
        /// </summary>
        public LayoutWish Wish(int axis)
        {
            calls++;
            Layout.Mark((RectTransform)Transform);
            return LayoutWish.None;
        }
    }
}
