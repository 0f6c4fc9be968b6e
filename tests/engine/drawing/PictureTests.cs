namespace Tests.Engine.Drawing;

public sealed class PictureTests : DrawingTest
{
    readonly string usualFolder = Content.Folder;
    readonly List<string> logged = [];

    public PictureTests()
    {
        Content.Folder = Directory.CreateTempSubdirectory("pictures").FullName;
        Pictures.Reset();
        Log.Written += Note;
    }

    void Note(LogKind kind, string message, string trace) => logged.Add(message);

    public override void Dispose()
    {
        Log.Written -= Note;
        Directory.Delete(Content.Folder, recursive: true);
        Content.Folder = usualFolder;
        base.Dispose();
    }

    static void Write(string path, int width, int height, string shapes, string attributes = "")
    {
        var file = Content.FullPath($"pictures/{path}.svg");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 {width} {height}' {attributes}>{shapes}</svg>");
    }

    /// <summary>What the device shows at a point of the sprite, 0 to 1.</summary>
    static Colour ColourAt(Sprite sprite, float x, float y) => sprite.Texture.Sample(sprite.UvArea.PointAt(new(x, y)));

    [Fact]
    public void Pictures_of_a_folder_share_a_texture_and_keep_to_their_place_in_it()
    {
        var colours = new Dictionary<string, Colour>();
        for (var i = 0; i < 40; i++)
        {
            var colour = Colour.FromHsv(i / 40f, 1, 1);
            colours[$"p{i}"] = colour;
            Write($"many/p{i}", 7 + i * 13 % 60, 9 + i * 7 % 50, $"<rect width='100' height='100' fill='#{colour.ToHex()}'/>");
        }
        foreach (var (name, colour) in colours)
        {
            var sprite = Pictures.Named(name);
            Assert.Equal(name, sprite.Name);
            Assert.Same(Pictures.Named("p0").Texture, sprite.Texture);
            foreach (var corner in new[] { new Vector2(0, 0), new(1, 0), new(0, 1), new(1, 1), new(0.5f) })
                Assert.True(Vector4.Distance(colour.Vector, ColourAt(sprite, corner.X, corner.Y).Vector) < 0.02f, $"{name} at {corner}");
        }
        Assert.Empty(logged);
    }

    [Fact]
    public void A_larger_screen_gets_finer_pixels_for_the_same_sprite()
    {
        Write("icon", 40, 20, "<rect x='20' width='20' height='20' fill='#00ff00'/>",
            "data-pivot='0.5 0' data-border='4 1 2 3' data-pixels-per-unit='20'");
        var sprite = Pictures.Named("icon");
        var (width, uv) = (sprite.Texture.Width, sprite.UvArea);
        Screen.SetSize(3840, 2160);
        Assert.Equal(width * 2, sprite.Texture.Width);
        Assert.Equal((uv, new Rect(-1, 0, 2, 1), new Border(4, 1, 2, 3)), (sprite.UvArea, sprite.Bounds, sprite.Border));
        Assert.Equal((0, 1), (ColourAt(sprite, 0.48f, 0.5f).A, ColourAt(sprite, 0.52f, 0.5f).A));
    }

    [Fact]
    public void A_small_screen_keeps_no_finer_people_than_it_can_show()
    {
        Write("people/man", 64, 64, "<rect width='64' height='64'/>");
        Pictures.TellSizes(large: [], world: ["people"], width: 10);
        try
        {
            var sheet = Pictures.Named("man").Texture;
            Assert.True(sheet.IsHalved);
            Screen.SetSize(1920, 1080);
            Assert.False(sheet.IsHalved);
        }
        finally { Pictures.TellSizes([], [], 1); }
    }

    [Fact]
    public void A_screen_that_grows_while_pictures_are_painted_gets_fine_ones()
    {
        using ManualResetEventSlim painted = new(), larger = new();
        foreach (var folder in (string[])["one", "other"]) Write($"{folder}/icon", 40, 20, "<rect width='20' height='20'/>");
        var width = Pictures.In("one").Sprites[0].Texture.Width;
        Log.Written += Wait;    // that there are two of the same name is told when they are painted
        try
        {
            var worker = new Thread(static () => Pictures.In("other"));
            worker.Start();
            painted.Wait();
            Screen.SetSize(3840, 2160);
            larger.Set();
            worker.Join();
            Assert.Equal(width * 2, Pictures.In("other").Sprites[0].Texture.Width);
        }
        finally { Log.Written -= Wait; }

        void Wait(LogKind kind, string message, string trace)
        {
            painted.Set();
            larger.Wait();
        }
    }

    [Fact]
    public void Groups_of_a_layered_drawing_are_pictures_that_lie_on_each_other()
    {
        Write("face", 40, 20,
            "<defs><rect id='half' width='20' height='20'/></defs><g id='light' fill='#f00'><use href='#half'/></g>"
            + "<g id='line' fill='#00f'><rect x='20' width='20' height='20'/></g>",
            "data-layers='true' data-origin='10 5'");
        var (light, line) = (Pictures.Named("face.light"), Pictures.Named("face.line"));
        Assert.Equal((new(1, 0, 0), 0), (ColourAt(light, 0.25f, 0.5f), ColourAt(light, 0.75f, 0.5f).A));
        Assert.Equal((0, new(0, 0, 1)), (ColourAt(line, 0.25f, 0.5f).A, ColourAt(line, 0.75f, 0.5f)));
        Assert.Equal((new(0.25f, 0.75f), light.Bounds), (light.Pivot, line.Bounds));
        Assert.Empty(logged);
        Assert.Equal(64, Pictures.Named("face.hair").Area.Width);
        Assert.Single(logged);
    }

    [Fact]
    public void Clear_pixels_beside_a_shape_have_its_colour()
    {
        Write("spot", 32, 32, "<circle cx='16' cy='16' r='10' fill='#ff8000'/>");
        var sprite = Pictures.Named("spot");
        const int padding = 4;
        using var room = sprite.Texture.ToBitmap(sprite.Area.Grown(padding));
        foreach (var pixel in System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Colour32>(room.GetPixelSpan()))
            Assert.True(pixel.R > 240 && Math.Abs(pixel.G - 128) < 12 && pixel.B < 5, pixel.ToString());
    }

    [Fact]
    public void Pixels_that_the_device_has_can_still_be_read_and_taken_to_another()
    {
        Write("one/icon", 40, 20, "<rect width='40' height='20' fill='#f00'/>");
        var icon = Pictures.Named("icon");
        var red = new Colour(1, 0, 0);
        for (var opened = 0; opened < 2; opened++)
        {
            Device.Current!.Bind(icon.Texture, 0);
            Assert.True(icon.Texture.ArePixelsGone);
            Assert.Equal(red, ColourAt(icon, 0.5f, 0.5f));
            Screen.Close();
            Assert.True(Screen.Open("Test", 320, 200, offscreen: true));
        }
    }

    [Theory]
    [InlineData(4, 2)]
    [InlineData(5, 3)]
    [InlineData(1, 2)]
    public void Smaller_versions_keep_the_colour(int width, int height)
    {
        var large = new Colour32[width * height];
        for (var i = 0; i < large.Length; i++) large[i] = new((byte)(i % width % 2 * 100), 200, (byte)(i / width % 2 * 50), 255);
        var small = Texture.Halve(large, width, height);
        Assert.Equal(Math.Max(1, width / 2) * Math.Max(1, height / 2), small.Length);
        Assert.All(small, pixel => Assert.Equal(new(width > 1 ? (byte)50 : (byte)0, 200, 25, 255), pixel));
    }

    [Fact]
    public void The_next_start_shows_the_same_pictures_but_those_that_have_changed()
    {
        const string half = "<rect id='half' width='20' height='20' fill='#f00'/>";
        var red = new Colour(1, 0, 0);
        Write("one/icon", 40, 20, half, "data-pivot='0.5 0' data-border='4 1 2 3' data-pixels-per-unit='20' data-mesh='tight'");
        Write("other/like", 40, 20, "", "data-like='one/icon.svg'");
        var first = Start();
        Assert.Equal(first, Start());
        Assert.Equal((red, red), (first.colour, first.colourOfLike));
        Write("one/icon", 40, 20, half.Replace("#f00", "#00f"));
        var changed = Start();
        Assert.Equal((new(0, 0, 1), new(0, 0, 1)), (changed.colour, changed.colourOfLike));

        static (Rect bounds, Border border, Rect uv, int corners, Colour colour, Colour colourOfLike) Start()
        {
            Pictures.Reset();
            Screen.SetSize(3840, 2160);    // pictures are only forgotten if the next screen may be smaller
            var icon = Pictures.Named("icon");
            return (icon.Bounds, icon.Border, icon.UvArea, icon.Mesh.VertexCount,
                ColourAt(icon, 0.25f, 0.5f), ColourAt(Pictures.Named("like"), 0.25f, 0.5f));
        }
    }

    [Theory]
    [InlineData("<svg><path", "pictures/odd.svg")]
    [InlineData("no picture at all", "pictures/odd.svg")]
    [InlineData(null, "pictures/**/odd.svg")]
    public void A_broken_or_missing_picture_is_a_checker_and_one_line(string? text, string named)
    {
        Write("good", 8, 8, "<rect width='8' height='8'/>");
        if (text is not null) File.WriteAllText(Content.FullPath("pictures/odd.svg"), text);
        for (var i = 0; i < 3; i++)
        {
            var sprite = Pictures.Named("odd");
            Assert.Equal(("odd", 64), (sprite.Name, sprite.Area.Width));
            Assert.NotEqual(ColourAt(sprite, 0.1f, 0.1f).R, ColourAt(sprite, 0.35f, 0.1f).R);
        }
        Assert.Contains(named, Assert.Single(logged));
        Assert.Equal(8, Pictures.Named("good").Area.Width);
    }

    [Theory]
    [InlineData("<path d='M2 98 L50 2 L98 98z'/>", 0.62f)]
    [InlineData("<path d='M10 10h80v15h-65v50h65v15h-80z'/>", 0.62f)]
    [InlineData("<circle cx='20' cy='20' r='15'/><circle cx='80' cy='80' r='15'/>", 0.25f)]
    [InlineData("<path fill='none' stroke='#000' stroke-width='6' d='M8 92C60 80 20 20 92 8'/>", 0.3f)]
    [InlineData("<rect width='100' height='100'/>", 1.001f)]
    public void A_tight_mesh_covers_the_whole_shape_and_little_more(string shapes, float largestArea)
    {
        Write("shape", 100, 100, shapes, "data-mesh='tight' data-pixels-per-unit='100' data-pivot='0 0'");
        var sprite = Pictures.Named("shape");
        var mesh = sprite.Mesh;
        var area = 0f;
        for (var i = 0; i < mesh.IndexCount; i += 3) area -= Side(Corner(i), Corner(i + 1), Corner(i + 2)) / 2;
        Assert.InRange(area, 0.01f, largestArea);
        for (var y = 0.005f; y < 1; y += 0.01f)
            for (var x = 0.005f; x < 1; x += 0.01f)
                if (ColourAt(sprite, x, y).A > 0.02f) Assert.True(IsCovered(new(x, y)), $"({x}, {y}) is left out");

        Vector2 Corner(int i) => mesh.Vertices[mesh.Indices[i]].Position.XY();

        bool IsCovered(Vector2 p)
        {
            for (var i = 0; i < mesh.IndexCount; i += 3)
                if (Side(Corner(i), Corner(i + 1), p) <= 1e-6f && Side(Corner(i + 1), Corner(i + 2), p) <= 1e-6f
                    && Side(Corner(i + 2), Corner(i), p) <= 1e-6f) return true;
            return false;
        }

        static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);
    }
}
