using Tests.Engine.Interface;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.UI.GridScrolling;

namespace Tests.UI;

/// <summary>A row of seven places, the middle three in the focus, and a list that moves through them.</summary>
public sealed class ScrollGridTests : InterfaceTest
{
    readonly ScrollGrid grid = new();

    public ScrollGridTests()
    {
        RectTransform cell = new() { SizeDelta = new(100, 100) }, focus = new() { SizeDelta = new(300, 100) };
        var field = new ScrollGridField { left = true, right = true };
        grid.gridSetup = new() { center = focus, fields = [field] };
        grid.itemContainer = new("Items", new RectTransform().Fill());
        grid.trashcan = new("Bin", new RectTransform());
        canvas.Add(new SceneObject("Grid", new RectTransform { SizeDelta = new(750, 100) })
        {
            grid, new SceneObject("Cell", cell) { field }, new SceneObject("Focus", focus), grid.itemContainer, grid.trashcan,
        });
        Frames();
    }

    ScrollGridItem[] Add(int count)
    {
        var items = Enumerable.Range(0, count).Select(i => new ScrollGridItem { sortKey = -i }).ToArray();
        foreach (var item in items)
        {
            _ = new SceneObject("Item", new RectTransform()) { item, new CanvasGroup() };
            canvas.Add(item.Object);
            grid.AddItem(item);
        }
        Frames(60);
        return items;
    }

    static string Xs(IEnumerable<ScrollGridItem> items) => string.Join(" ", items.Select(i => MathF.Round(i.Transform.LocalPosition.X)));

    [Fact]
    public void The_list_goes_as_far_as_its_ends_stand_in_the_focus()
    {
        var items = Add(5);
        Assert.Equal((2, 4), (grid.focusFirst, grid.focusLast));
        Assert.Equal("-300 -200 -100 0 100", Xs(items));
        grid.ScrollTo(10);
        Assert.Equal(2, grid.targetOffset);
        Assert.False(grid.Step(1));
        Frames(60);
        Assert.Equal("-100 0 100 200 300", Xs(items));
        grid.ScrollTo(-10);
        Assert.Equal(0, grid.targetOffset);
        Assert.Same(items[2], grid.ItemAtFocus(0));
        Assert.Equal([false, false, true, true, true], items.Select(i => i.isInFocusWindow));
        items[0].Focus();
        Assert.Equal(2, grid.targetOffset);
    }

    [Fact]
    public void What_is_beyond_the_ends_fades_and_cannot_be_pressed()
    {
        var items = Add(12);
        grid.ScrollTo(-7);
        Frames(120);
        Assert.Equal("-331 -330 -328 -324 -316", Xs(items[2..7]).Replace("-332", "-331"));
        Assert.Equal((0, false), (items[6].visibility, items[6].Get<CanvasGroup>()!.BlocksPointer));
        Assert.Equal((1, true), (items[7].visibility, items[7].Get<CanvasGroup>()!.BlocksPointer));
        Assert.Same(items[11].Object, grid.itemContainer.Children[^1]);    // items in the focus are drawn on top
    }

    [Fact]
    public void In_a_mirrored_menu_the_list_begins_on_the_right()
    {
        Mirror.TurnOver(canvas.Child("Grid")!);
        grid.Setup(grid.gridSetup);
        var items = Add(9);
        Assert.Equal("300 200 100 0", string.Join(" ", items.Take(4).Select(i => MathF.Round(i.Transform.Position.X - 500))));
        Assert.InRange(items[8].Transform.Position.X - 500, -332, -310);    // pushed out beyond the last place, on the left
    }

    [Fact]
    public void A_finger_pulls_it_and_it_settles_on_a_place()
    {
        var items = Add(9);
        var start = grid.Transform.Position.XY();
        InputQueue.BeginTouch(1, start);
        Frames();
        for (var i = 1; i <= 30; i++)
        {
            InputQueue.MoveTouch(1, start - new Vector2(5 * i, 0));
            Frames();
        }
        Frames(2);
        Assert.Equal(-1.5f, grid.currentOffset - 0, 0.11f);
        InputQueue.EndTouch(1, start - new Vector2(150, 0));
        Frames(60);
        Assert.Equal(grid.targetOffset, grid.currentOffset);
        Assert.InRange(grid.targetOffset, -2, -1);
        Assert.Equal(0, MathF.Round(items[3].Transform.LocalPosition.X) % 100);
    }

    [Fact]
    public void A_second_finger_does_not_take_it_from_the_first()
    {
        Add(9);
        Vector2 first = grid.Transform.Position.XY(), second = first + new Vector2(200, 0);
        InputQueue.BeginTouch(1, first);
        InputQueue.BeginTouch(2, second);
        Frames();
        InputQueue.MoveTouch(1, first -= new Vector2(50, 0));
        Frames();
        InputQueue.MoveTouch(2, second += new Vector2(50, 0));
        Frames();
        InputQueue.MoveTouch(1, first -= new Vector2(50, 0));
        Frames();
        Assert.Equal(-0.5f, grid.currentOffset, 0.01f);    // the way up to the start of the drag doesn't count
        InputQueue.EndTouch(2, second);
        Frames();
        InputQueue.MoveTouch(1, first -= new Vector2(50, 0));
        Frames();
        Assert.Equal(-1, grid.currentOffset, 0.01f);
        InputQueue.EndTouch(1, first);
    }

    [Fact]
    public void Filled_anew_it_holds_each_item_once_and_an_empty_one_has_no_focus()
    {
        Assert.Null(grid.ItemAtFocus(0));
        var seen = new List<ScrollGridItem?>();
        grid.onTargetChanged += offset => seen.Add(grid.ItemAtFocus(offset));
        var items = Add(4);
        grid.Clear();
        Frames(5);
        Assert.All(items, i => Assert.False(i.hasGridState.isActive));
        foreach (var item in items) grid.AddItem(item);
        Frames(60);
        Assert.Equal(items, grid.Items);
        grid.RemoveItem(items[0]);
        Frames(60);
        Assert.Equal("-100 0 100", Xs(items[1..]));
        grid.Setup(grid.gridSetup, sort: true, focusItem: items[3]);
        Frames(60);
        Assert.Equal("100 0 -100", Xs(items[1..]));
    }
}
