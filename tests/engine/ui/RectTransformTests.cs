/*
 * Checks how anchors, pivot, offsets and scale turn into rectangles, when components hear of new
 * sizes, and how a canvas fits the screen. Most tests build a small tree on the inherited canvas,
 * change one transform and compare what Place reports as left, bottom, width and height. Make sets
 * up a transform from bare numbers, and Listener collects the sizes it is told of. Changes to
 * transforms are mostly read back at once; frames are run where the canvas has to follow the
 * screen.
 */
namespace Tests.Engine.Interface;

public sealed class RectTransformTests : InterfaceTest
{
    sealed class Listener : Component
    {
        public readonly List<Vector2> sizes = [];

        protected override void OnRectChanged() => sizes.Add(((RectTransform)Transform).Size);
    }

    /// <summary>
    /// The size is the anchor span times the parent's size, plus the width and height given here.
    /// The pivot then sits at its share of the anchor span, moved by x and y. In a parent 200 wide,
    /// anchors 0.25 to 0.75 with a width of 0 give 100.
    /// </summary>
    static RectTransform Make(float minX, float minY, float maxX, float maxY,
        float pivotX, float pivotY, float x, float y, float width, float height) => new()
        {
            AnchorMin = new(minX, minY), AnchorMax = new(maxX, maxY), Pivot = new(pivotX, pivotY),
            AnchoredPosition = new(x, y), SizeDelta = new(width, height),
        };

    // The parent covers 200 × 100 from (300, 100)
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0, 10, 20, 30, 40, "310 120 30 40")]
    [InlineData(1, 1, 1, 1, 1, 1, -10, -20, 30, 40, "460 140 30 40")]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 50, 50, "375 125 50 50")]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, -20, -10, "310 105 180 90")]
    [InlineData(0, 0, 1, 1, 0, 1, 5, -5, -20, -10, "305 105 180 90")]
    [InlineData(0.25f, 0, 0.75f, 0, 0.5f, 0, 0, 8, 0, 16, "350 108 100 16")]
    [InlineData(0, 1, 1, 1, 0.5f, 1.5f, 0, 0, 0, 20, "300 170 200 20")]
    public void Anchors_pivot_and_offsets_give_the_place(float minX, float minY, float maxX, float maxY,
        float pivotX, float pivotY, float x, float y, float width, float height, string expected)
    {
        var parent = canvas.Add(Box("parent", 300, 100, 200, 100));
        var child = parent.Add(new SceneObject("child", Make(minX, minY, maxX, maxY, pivotX, pivotY, x, y, width, height)));
        // In the last case the anchors lie on the parent's top edge, y = 200. A pivot of 1.5 on a
        // height of 20 puts the bottom 30 below that, at 170.
        Assert.Equal(expected, Place(child));

        // The same rectangle said by its offsets, and again after a detour
        var rect = RectOf(child);
        var (offsetMin, offsetMax) = (rect.OffsetMin, rect.OffsetMax);
        // Setting one offset must leave the opposite corner alone. They are put back in the other
        // order, so a setter that disturbed its partner would show in the final place.
        rect.OffsetMin -= new Vector2(7, 9);
        rect.OffsetMax += new Vector2(11, 13);
        rect.OffsetMax = offsetMax;
        rect.OffsetMin = offsetMin;
        Assert.Equal(expected, Place(child));

        // A larger parent with another pivot, and back
        RectOf(parent).Pivot = new(0.3f, 0.6f);
        // The child must be worked out anew from its parent, without errors that add up over the
        // detour.
        RectOf(parent).SetSize(new(400, 50));
        RectOf(parent).SetSize(new(200, 100));
        RectOf(parent).Pivot = default;
        Assert.Equal(expected, Place(child));
    }

    [Fact]
    public void The_pivot_moves_the_picture_and_what_hangs_in_it_but_no_size()
    {
        var heard = new Listener();
        var panel = canvas.Add(Box("panel", 100, 100, 200, 80, heard));
        var label = panel.Add(new SceneObject("label", new RectTransform().Fill(10)));
        // The anchored position stays at (100, 100), so the rectangle moves: 100 - 1 × 200 = -100
        // and 100 - 1.5 × 80 = -20. The label, set in by 10, goes with it. As no size changes,
        // nobody is told.
        RectOf(panel).Pivot = new(1, 1.5f);
        Assert.Equal("-100 -20 200 80", Place(panel));
        Assert.Equal("-90 -10 180 60", Place(label));
        Assert.Equal(new(100, 100), RectOf(panel).AnchoredPosition);
        Assert.Empty(heard.sizes);
    }

    [Fact]
    public void Components_hear_of_each_new_size_once()
    {
        var (outer, inner, off) = (new Listener(), new Listener(), new Listener { Enabled = false });
        var panel = canvas.Add(Box("panel", 0, 0, 200, 80, outer, off));
        panel.Add(new SceneObject("stretched", new RectTransform().Fill(), 0) { inner });
        panel.Add(Box("fixed", 0, 0, 10, 10, new Listener()));

        // Only this call changes a size. Moving, scaling and setting the same width again stay
        // silent, and so does the child of fixed size. The disabled listener is told all the same.
        RectOf(panel).SetWidth(300);
        RectOf(panel).AnchoredPosition = new(5, 5);
        RectOf(panel).SetWidth(300);
        panel.Transform.LocalScale = new(2);
        Assert.Equal([new(300, 80)], outer.sizes);
        Assert.Equal([new(300, 80)], off.sizes);
        Assert.Equal([new(300, 80)], inner.sizes);
        Assert.Empty(panel.Child("fixed")!.Get<Listener>()!.sizes);
    }

    [Fact]
    public void Screen_points_find_their_way_into_flat_and_turned_rectangles()
    {
        var item = canvas.Add(Box("item", 100, 100, 100, 50));
        // The item now covers 100 to 150 across and 100 to 200 up. The point (110, 150) lies 10
        // and 50 from its corner, which is 10 / 0.5 = 20 and 50 / 2 = 25 in its own measure.
        item.Transform.LocalScale = new(0.5f, 2, 0);
        Assert.True(RectOf(item).ContainsScreenPoint(new(149, 199)));
        Assert.False(RectOf(item).ContainsScreenPoint(new(151, 199)));
        Assert.Equal(new(20, 25), RectOf(item).ScreenToLocal(new(110, 150)));
        item.Transform.LocalScale = Vector3.One;
        // A quarter turn about the lower left corner makes the item cover 50 to 100 across and 100
        // to 200 up.
        item.Transform.LocalEuler = new(0, 0, 90);
        Assert.True(RectOf(item).ContainsScreenPoint(new(60, 190)));
        Assert.False(RectOf(item).ContainsScreenPoint(new(110, 110)));
    }

    [Fact]
    public void A_scaler_counts_as_soon_as_it_is_added()
    {
        Frames();
        canvas.Add(new CanvasScaler());
        // Read without a frame in between, so adding the component has to set the scale by itself.
        Assert.Equal(1000f / 2160, canvas.Transform.LocalScale.X, 1e-5f);
    }

    [Theory]
    [InlineData(1000, 500, 1, 1000, 500)]
    [InlineData(1280, 720, 0.592593f, 2160, 1215)]
    [InlineData(3840, 2160, 1.777778f, 2160, 1215)]
    [InlineData(2160, 540, 0.5f, 4320, 1080)]
    public void A_canvas_fits_its_layout_into_any_screen(int width, int height, float scale, float across, float up)
    {
        // The scale is the smaller of width / 2160 and height / 1080, so the layout never has less
        // room than that: 1280 × 720 gives 0.5926 and a height of 1215. A scale of 1 stands for a
        // canvas without a scaler.
        if (scale != 1) canvas.Add(new CanvasScaler());
        var corner = canvas.Add(new SceneObject("corner", Make(1, 1, 1, 1, 1, 1, 0, 0, 100, 100)));
        // Settles the canvas on the old screen first, so that the change of screen itself is
        // tested.
        Frames();
        (Screen.Width, Screen.Height) = (width, height);
        Frames();
        Assert.Equal(scale, canvas.Transform.LocalScale.X, 1e-5f);
        Assert.True(Vector2.Distance(new(across, up), RectOf(canvas).Size) < 0.01f, RectOf(canvas).Size.ToString());
        Assert.True(Vector3.Distance(new(width, height, 0), corner.Transform.Position) < 0.01f, corner.Transform.Position.ToString());
    }

    [Fact]
    public void A_copy_stands_where_its_original_does()
    {
        var panel = canvas.Add(Box("panel", 100, 100, 200, 80));
        panel.Add(new SceneObject("stretched", Make(0, 0, 1, 0.5f, 1, 1, 0, -5, -10, 0)));
        var copy = panel.Clone(canvas);
        Assert.Equal(Place(panel), Place(copy));
        Assert.Equal(Place(panel.Child("stretched")!), Place(copy.Child("stretched")!));
    }

    [Fact]
    public void Workers_build_trees_while_others_change_their_sizes()
    {
        // Nothing is asserted: an exception in a worker comes out of Parallel.For and fails the
        // test. The child is stretched, so the new size of the parent has to pass down to it while
        // other threads do the same.
        Parallel.For(0, 40_000, new() { MaxDegreeOfParallelism = 4 }, static i =>
        {
            var parent = new SceneObject("parent", RectTransform.At(default, new(50)))
            {
                new SceneObject("child", new RectTransform { AnchorMax = Vector2.One }),
            };
            ((RectTransform)parent.Transform).SizeDelta = new(60 + i % 7);
        });
    }
}
