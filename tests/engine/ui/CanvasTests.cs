namespace Tests.Engine.Interface;

public sealed class CanvasTests : InterfaceTest
{
    /// <summary>A plain rectangle that counts how often it was filled.</summary>
    sealed class Patch(Texture? texture = null) : Graphic
    {
        public int fills;

        public override Texture? MainTexture => texture;

        protected override void Fill(Mesh mesh)
        {
            fills++;
            base.Fill(mesh);
        }
    }

    static readonly Texture stone = new(1, 1) { Name = "stone" }, wood = new(1, 1) { Name = "wood" };
    static readonly Material glow = new(Shader.Named("interface"), "glow");

    static ReadOnlySpan<Batch> Batches => Canvases.OverScreen.Batches;

    /// <summary>The batches in their order, each as texture or material and the left edges of its rectangles.</summary>
    static string Drawn()
    {
        var all = new List<string>();
        foreach (var batch in Batches)
        {
            var edges = batch.Mesh.Vertices.ToArray().Chunk(4)
                .Select(corners => FormattableString.Invariant($"{corners[0].Position.X:0.##}"));
            var look = batch.Material == glow ? "glow" : batch.Texture.Name;
            all.Add($"{look} {string.Join(" ", edges)}");
        }
        return string.Join(", ", all);
    }

    static SceneObject PatchAt(float x, Texture? texture = null, float width = 10, float y = 0) =>
        Box(FormattableString.Invariant($"patch {x}"), x, y, width, 10, new Patch(texture));

    [Fact]
    public void Neighbours_of_one_kind_go_together_unless_something_lies_between()
    {
        foreach (var x in (ReadOnlySpan<int>)[0, 20, 40])
        {
            canvas.Add(PatchAt(x));
            canvas.Add(Box("glowing", x + 2, 2, 5, 5, new Patch { Material = glow }));
        }
        Frames();
        Assert.Equal("White 0 20 40, glow 2 22 42", Drawn());

        canvas.Add(PatchAt(23));       // covers one that glows, so it must come after it
        canvas.Add(PatchAt(60));       // covers nothing
        canvas.Add(Box("glowing", 80, 0, 10, 10, new Patch { Material = glow }));
        Frames();
        Assert.Equal("White 0 20 40, glow 2 22 42 80, White 23 60", Drawn());
    }

    [Fact]
    public void Pictures_of_one_texture_go_together()
    {
        for (var i = 0; i < 6; i++) canvas.Add(Box("picture", i * 20, 0, 10, 10, new RawImage { Texture = i % 2 == 0 ? stone : wood }));
        Frames();
        Assert.Equal("stone 0 40 80, wood 20 60 100", Drawn());
    }

    [Fact]
    public void Two_hundred_elements_of_two_kinds_take_two_calls()
    {
        for (var i = 0; i < 100; i++)
        {
            var button = canvas.Add(Box("button", i % 10 * 90, i / 10 * 45, 80, 40, new RoundedBox { Line = 4, Edge = 6 }));
            button.Add(Box("picture", 10, 10, 20, 20, new RawImage { Texture = wood }));
        }
        Frames();
        Assert.Equal(2, Batches.Length);
    }

    [Fact]
    public void The_order_follows_the_tree_and_the_canvases()
    {
        var low = canvas.Add(PatchAt(1));
        canvas.Add(PatchAt(2));
        var own = canvas.Add(Box("own", 0, 0, 10, 10, new Canvas { OverridesSorting = true, SortingOrder = 1 }));
        own.Add(PatchAt(3));
        var other = scene.Add(new SceneObject("other", new RectTransform()) { new Canvas { SortingOrder = -1 }, PatchAt(4) });
        canvas.Add(PatchAt(5));
        Frames();
        Assert.Equal("White 4 1 2 5 3", Drawn());

        low.SiblingIndex = 1;
        own.Get<Canvas>()!.SortingOrder = -2;
        other.Active = false;
        Frames();
        Assert.Equal("White 3 2 1 5", Drawn());
        other.Active = true;
        low.Destroy();
        Frames();
        Assert.Equal("White 3 4 2 5", Drawn());
    }

    [Fact]
    public void Only_what_changed_is_filled_again()
    {
        var panel = canvas.Add(Box("panel", 100, 0, 100, 100));
        var first = panel.Add(PatchAt(0)).Get<Patch>()!;
        var second = panel.Add(PatchAt(20)).Get<Patch>()!;
        Frames(3);
        Assert.Equal((1, 1), (first.fills, second.fills));

        panel.Transform.LocalPosition += new Vector3(5, 0, 0);
        first.RendererColour = new(1, 0, 0, 0.5f);
        second.RectTransform.SetWidth(30);
        Frames();
        Assert.Equal((1, 2), (first.fills, second.fills));
        Assert.Equal("White 105 125", Drawn());
        Assert.Equal(new Colour32(255, 0, 0, 128), Batches[0].Mesh.Vertices[0].Colour);
        Assert.Equal(155, Batches[0].Mesh.Vertices[7].Position.X);

        var version = Batches[0].Mesh.Version;
        panel.Transform.LocalPosition = panel.Transform.LocalPosition;
        Frames();
        Assert.Equal(version, Batches[0].Mesh.Version);
    }

    [Fact]
    public void Groups_fade_everything_below_and_hide_what_is_left_of_nothing()
    {
        var (outer, inner) = (new CanvasGroup { Alpha = 0.5f }, new CanvasGroup { Alpha = 0.5f });
        var panel = canvas.Add(Box("panel", 0, 0, 100, 100, outer, new Patch()));
        panel.Add(Box("inner", 20, 0, 50, 50, inner)).Add(PatchAt(0));
        Frames();
        Assert.Equal([128, 64], Batches[0].Mesh.Vertices.ToArray().Chunk(4).Select(c => (int)c[0].Colour.A));
        inner.Alpha = 0;
        Frames();
        Assert.Equal("White 0", Drawn());
        inner.Enabled = false;
        Frames();
        Assert.Equal([128, 128], Batches[0].Mesh.Vertices.ToArray().Chunk(4).Select(c => (int)c[0].Colour.A));
    }

    [Fact]
    public void Masks_mark_their_shape_for_what_hangs_below_and_take_it_away()
    {
        var outer = canvas.Add(Box("outer", 0, 0, 100, 100, new Patch(), new Mask()));
        var inner = outer.Add(Box("inner", 10, 10, 50, 50, new Patch(), new Mask { ShowsGraphic = false }));
        inner.Add(PatchAt(11));
        inner.Add(PatchAt(12)).Get<Patch>()!.Maskable = false;
        outer.Add(PatchAt(13));
        canvas.Add(PatchAt(14));
        Frames();
        var steps = new List<string>();
        foreach (var batch in Batches)
        {
            var s = batch.Material.Stencil;
            var rule = s is not { } stencil
                ? "free"
                : $"{stencil.Test} {stencil.Value}&{stencil.ReadMask} {stencil.Write} {stencil.WriteMask}";
            steps.Add($"{batch.Mesh.Vertices[0].Position.X}: {rule}{(batch.Material.IsInvisible ? " unseen" : "")}");
        }
        Assert.Equal(
            [
                "0: Always 1&0 Replace 1 unseen", "0: free", "10: Equal 3&1 Replace 3 unseen",
                "21: Equal 3&3 Keep 0", "22: free", "10: Always 1&0 Replace 2 unseen",
                "13: Equal 1&1 Keep 0", "0: Always 0&0 Replace 1 unseen", "14: free",
            ], steps);
    }

    [Fact]
    public void Variants_for_masks_are_shared_and_follow_their_material()
    {
        var one = glow.With(Mask.Inside(1));
        Assert.Same(one, glow.With(Mask.Inside(1)));
        Assert.NotSame(one, glow.With(Mask.Inside(2)));
        glow.Set("_GlowSize", 7f);
        StencilMaterials.Find(one)!.Update();
        Assert.Equal(7, one.GetFloat("_GlowSize"));
    }

    [Fact]
    public void A_rectangle_cuts_only_what_crosses_its_edge_and_drops_the_rest()
    {
        var view = canvas.Add(Box("view", 100, 0, 100, 100, new RectMask()));
        var rows = view.Add(Box("rows", 0, 0, 100, 100));
        foreach (var x in (ReadOnlySpan<int>)[-50, -5, 20, 95, 120]) rows.Add(PatchAt(x));
        Frames();
        Assert.Equal("White 95 195, White 120", Drawn());
        Assert.Equal((new Rect(100, 0, 100, 100), null), (Batches[0].Cut, Batches[1].Cut));
        rows.Transform.LocalPosition = new(30, 0, 0);
        Frames();
        Assert.Equal("White 125 150", Drawn());
        Assert.Null(Batches[0].Cut);
    }

    [Fact]
    public void Shaders_find_the_height_and_turned_directions()
    {
        var patch = canvas.Add(PatchAt(50));
        patch.Transform.LocalScale = new(2, 2, 1.5f);
        patch.Transform.LocalEuler = new(0, 0, 90);
        patch.Add(new Bent());
        Frames();
        var corner = Batches[0].Mesh.Vertices[0];
        Assert.True(corner.Normal.Near(new(-1, 0, 1.5f)), corner.Normal.ToString());
        Assert.True(corner.Tangent.Near(new(0, 1, 3, 7)), corner.Tangent.ToString());
    }

    sealed class Bent : MeshEffect
    {
        protected override void Modify(Mesh mesh)
        {
            foreach (ref var vertex in mesh.Vertices) (vertex.Normal, vertex.Tangent) = (new(0, 1, 1), new(1, 0, 2, 7));
        }
    }

    sealed class Writer(string letter) : MeshEffect
    {
        public static string written = "";

        protected override void Modify(Mesh mesh) => written += letter;
    }

    [Fact]
    public void Effects_act_in_their_order_while_they_are_on()
    {
        Writer.written = "";
        var patch = canvas.Add(Box("patch", 0, 0, 10, 10, new Writer("a"), new Patch(), new Writer("b")));
        Frames();
        Assert.Equal("ab", Writer.written);
        patch.Get<Writer>()!.Enabled = false;
        Frames();
        Assert.Equal("abb", Writer.written);
    }

    [Fact]
    public void A_graphic_that_fails_is_named_and_the_others_are_drawn()
    {
        canvas.Add(Box("broken", 0, 0, 10, 10, new Broken()));
        canvas.Add(PatchAt(20));
        Frames(3);
        Assert.Contains("canvas/broken", Assert.Single(TakeExceptions()));
        Assert.Equal("White 20", Drawn());
    }

    sealed class Broken : Graphic
    {
        protected override void Fill(Mesh mesh) => throw new InvalidOperationException("no paint");
    }

    [Fact]
    public void A_still_frame_allocates_nothing_and_neither_does_a_moving_one()
    {
        var moving = canvas.Add(Box("moving", 0, 0, 100, 100));
        for (var i = 0; i < 100; i++)
        {
            canvas.Add(PatchAt(i * 8, i % 3 == 0 ? stone : null));
            moving.Add(PatchAt(i, i % 2 == 0 ? wood : null, y: 20));
        }
        Assert.Equal((0, 0), (Allocations.Of(() => Run(isMoving: false)), Allocations.Of(() => Run(isMoving: true))));

        void Run(bool isMoving)
        {
            for (var i = 0; i < 50; i++)
            {
                if (isMoving) moving.Transform.LocalPosition = new(i % 7, 0, 0);
                GameLoop.Frame(0.02);
            }
        }
    }
}
