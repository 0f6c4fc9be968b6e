namespace Tests.Engine.Drawing;

public sealed class DrawListTests : DrawingTest
{
    static readonly Colour32 red = new(255, 0, 0), green = new(0, 255, 0), black = new(0, 0, 0);
    static readonly Mesh square = new Sprite(Texture.White, new(0, 0, 1, 1), Vector2.Zero, 1).Mesh;

    readonly RenderTexture target = new(8, 8);
    readonly DrawList list = new();

    public DrawListTests() =>
        list.SetTarget(target).Clear(Colour.Black).SetProjection(Matrix4x4.Identity, Maths.Orthographic(new(0, 0, 8, 8), -10, 10));

    static Material Plain(Colour colour, string shader = "plain")
    {
        var material = new Material(Shader.Named(shader));
        material.Set("_Color", colour);
        return material;
    }

    static Matrix4x4 At(float x, float y, float width, float height, float z = 0) =>
        Maths.Pose(new(x, y, z), Quaternion.Identity, new(width, height, 1));

    /// <summary>Runs the list and gives one row of the target: r, g, w, or a dot for black.</summary>
    string Row(int y = 0)
    {
        list.Execute();
        var seen = target.ReadBack(new(0, y, 8, 1));
        return string.Concat(seen.Pixels.Select(p =>
            p == red ? 'r' : p == green ? 'g' : p == Colour32.White ? 'w' : p == black ? '.' : '?'));
    }

    /// <summary>On the device, two pixels become one there; lines between them are no longer seen.</summary>
    [Fact]
    public void A_texture_is_halved_and_whole_again()
    {
        var lines = new Texture(8, 8) { Filter = TextureFilter.Point, HasMipmaps = true };
        for (var i = 0; i < lines.Pixels.Length; i++) lines.Pixels[i] = i % 2 == 0 ? red : green;
        list.Copy(lines, target);
        Assert.Equal("rgrgrgrg", Row());
        lines.IsHalved = true;
        Assert.Equal("????????", Row());
        lines.IsHalved = false;
        Assert.Equal("rgrgrgrg", Row());
    }

    [Fact]
    public void Row_0_is_the_bottom_one_all_the_way()
    {
        var picture = new Texture(1, 2) { Filter = TextureFilter.Point, Pixels = { [0] = red, [1] = green } };
        var material = Plain(Colour.White);
        material.Set("_MainTex", picture);
        list.Draw(square, At(2, 0, 1, 2), material);
        Assert.Equal("..r.....", Row(0));
        Assert.Equal("..g.....", Row(1));
        Assert.Equal("........", Row(2));

        var png = new Texture(0, 0);
        Assert.True(png.Decode(target.ReadBack().EncodePng()));
        Assert.Equal(green, png[2, 1]);
    }

    [Fact]
    public void Changed_rows_reach_the_device_and_others_stay()
    {
        var picture = new Texture(1, 4) { Filter = TextureFilter.Point };
        Array.Fill(picture.Pixels, red);
        var material = Plain(Colour.White);
        material.Set("_MainTex", picture);
        list.Draw(square, At(0, 0, 1, 4), material);
        Assert.Equal("r.......", Row(3));
        Array.Fill(picture.Pixels, green);
        picture.Changed(1, 2);
        picture.Changed(2, 3);
        Assert.Equal("rggr", string.Concat(Enumerable.Range(0, 4).Select(y => Row(y)[0])));
        picture.Changed();
        Assert.Equal("gggg", string.Concat(Enumerable.Range(0, 4).Select(y => Row(y)[0])));
    }

    [Theory]
    [InlineData(128, 256, 70, 90)]
    [InlineData(100, 203, 130, 203)]
    public void Changed_rows_are_seen_from_afar(int width, int height, int first, int end)
    {
        var picture = Sheet();
        var before = FromAfar(picture);
        Change(picture);
        picture.Changed(first, end);
        var after = FromAfar(picture);
        Assert.NotEqual(before, after);
        var same = Sheet();
        Change(same);
        Assert.Equal(FromAfar(same), after);

        Texture Sheet()
        {
            var sheet = new Texture(width, height) { HasMipmaps = true };
            Array.Fill(sheet.Pixels, red);
            return sheet;
        }

        void Change(Texture sheet) => sheet.Pixels.AsSpan(first * width, (end - first) * width).Fill(green);

        Colour32[] FromAfar(Texture sheet)
        {
            new DrawList().Copy(sheet, target).Execute();
            return target.ReadBack().Pixels;
        }
    }

    [Fact]
    public void Near_things_hide_far_ones_whatever_comes_first()
    {
        list.Draw(square, At(0, 0, 4, 1, z: 1), Plain(red)).Draw(square, At(2, 0, 4, 1, z: 2), Plain(green));
        Assert.Equal("rrrrgg..", Row());
    }

    [Fact]
    public void Only_clockwise_faces_are_seen_also_where_mirrored()
    {
        var back = square.Copy();
        Mesh.FlipWinding(back.Indices);
        list.Draw(square, At(0, 0, 1, 1), Plain(red, "copy")).Draw(back, At(2, 0, 1, 1), Plain(red, "copy"))
            .Draw(square, At(5, 0, -1, 1), Plain(red, "copy"));
        Assert.Equal("w...w...", Row());
    }

    [Fact]
    public void Blends_by_opacity_and_keeps_the_picture_opaque()
    {
        list.Draw(square, At(0, 0, 8, 8), Plain(new Colour(1, 1, 1, 0.5f)).Switch("_BLENDED"));
        list.Execute();
        var seen = target.ReadBack()[3, 3];
        Assert.InRange(seen.R, 127, 128);
        Assert.Equal(255, seen.A);
    }

    [Fact]
    public void Stencil_marks_cut_what_follows()
    {
        var mask = Plain(Colour.White, "interface");
        mask.Stencil = new(StencilTest.Always, 1, StencilWrite.Replace);
        mask.IsInvisible = true;
        var inside = Plain(red, "interface");
        inside.Stencil = new(StencilTest.Equal, 1);
        list.Draw(square, At(2, 0, 3, 1), mask).Draw(square, At(0, 0, 8, 1), inside)
            .Draw(square, At(7, 0, 1, 1), Plain(green, "interface"));
        Assert.Equal("..rrr..g", Row());
    }

    [Fact]
    public void Scissor_and_viewport_count_from_the_lower_left_corner()
    {
        list.SetScissor(new(1, 0, 2, 1)).Draw(square, At(0, 0, 8, 8), Plain(red)).SetScissor(null)
            .SetViewport(new(4, 0, 4, 4)).Draw(square, At(0, 0, 4, 8), Plain(green));
        Assert.Equal(".rr.gg..", Row(0));
        Assert.Equal("....gg..", Row(1));
        Assert.Equal("........", Row(4));
    }

    [Fact]
    public void Copies_fill_their_target_and_leave_the_list_where_it_was()
    {
        var half = new RenderTexture(4, 4, TargetFormat.RgbaHalf, depth: false);
        var through = Plain(green);
        var whole = Plain(Colour.White);
        whole.Set("_MainTex", half);
        list.Copy(Texture.White, half, through).Draw(square, At(0, 0, 2, 1), whole);
        Assert.Equal("gg......", Row());
        Assert.Equal(green, half.ReadBack()[3, 3]);
    }

    [Fact]
    public void Bright_colours_outlive_a_half_float_target()
    {
        var bright = new RenderTexture(1, 1, TargetFormat.RgbaHalf);
        var dimmed = Plain(new Colour(0.25f, 0, 0));
        dimmed.Set("_MainTex", bright);
        list.SetTarget(bright).Clear(new Colour(4, 0, 0)).SetTarget(target)
            .SetProjection(Matrix4x4.Identity, Maths.Orthographic(new(0, 0, 8, 8), -1, 1))
            .Draw(square, At(0, 0, 1, 1), dimmed);
        Assert.Equal("r.......", Row());
    }

    [Fact]
    public void Takes_over_what_changed_and_what_was_true_when_recorded()
    {
        var block = new PropertyBlock();
        block.Set("_Color", red);
        var mesh = square.Copy();
        var picture = new Texture(1, 1) { Pixels = { [0] = Colour32.White } };
        var material = Plain(green);
        material.Set("_MainTex", picture);
        list.Draw(mesh, At(0, 0, 1, 1), material, block).Draw(mesh, At(4, 0, 1, 1), material);
        block.Set("_Color", green);
        Assert.Equal("r...g...", Row());

        foreach (ref var vertex in mesh.Vertices) vertex.Position.X *= 2;
        mesh.Changed();
        Assert.Equal("rr..gg..", Row());
        picture[0, 0] = black;
        picture.Changed();
        Assert.Equal("........", Row());
    }

    [Fact]
    public void Global_values_fill_in_for_materials()
    {
        Shader.Globals.Set("_Color", green);
        list.Draw(square, At(0, 0, 1, 1), new(Shader.Named("plain"))).Draw(square, At(1, 0, 1, 1), Plain(red));
        Assert.Equal("gr......", Row());
        GameLoop.Reset();
        Assert.Equal("wr......", Row());
    }

    [Fact]
    public void Broken_and_missing_shaders_are_named_and_seen()
    {
        Written("broken", "#include \"common.glsl\"\nvoid main()\n{\n    gl_Position = nothing;\n}\n");
        var messages = new List<string>();
        void Listen(LogKind kind, string text, string trace) => messages.Add(text);
        Log.Written += Listen;
        list.Draw(square, At(0, 0, 1, 1), Plain(red, "broken")).Draw(square, At(1, 0, 1, 1), Plain(red, "broken"))
            .Draw(square, At(2, 0, 1, 1), Plain(red, "absent"));
        list.Execute();
        Log.Written -= Listen;
        Assert.Equal(2, messages.Count);
        Assert.StartsWith("shaders/broken.glsl:4: ", messages[0]);
        Assert.DoesNotContain('\n', messages[0]);
        Assert.Contains("shaders/absent.glsl", messages[1]);
        Assert.All(target.ReadBack().Pixels[..3], p => Assert.Equal(new Colour32(255, 0, 255), p));
    }
}
