using System.Text;

namespace Tests.Engine.Interface;

public sealed class TextTests : InterfaceTest
{
    const string english = "Hold the beach, and/or burn the ship.";
    const string arabic = "تصل السفن الطويلة عند الفجر";

    Text Show(string value, float width = 900, float height = 400, Action<Text>? change = null)
    {
        var text = new Text { Value = value, Alignment = TextAlignment.UpperLeft };
        change?.Invoke(text);
        canvas.Add(Box("text", 50, 50, width, height, text));
        Canvases.Refresh();
        return text;
    }

    /// <summary>The vertices of everything on the screen, in pixels.</summary>
    static Vertex[] Drawn()
    {
        Canvases.Refresh();
        return [.. Canvases.OverScreen.Batches.ToArray().SelectMany(b => b.Mesh.Vertices.ToArray())];
    }

    /// <summary>The lines as they are read, each from left to right.</summary>
    static string[] Seen(Text text) => [.. Enumerable.Range(0, text.Value.Length)
        .Select(i => (Letter: text.Value[i], Place: text.CharacterRect(i)))
        .GroupBy(l => l.Place.Y)
        .Select(line => string.Concat(line.OrderBy(l => l.Place.X).Select(l => l.Letter)).Trim())];

    [Theory]
    [InlineData("en", "Hold the beach,|and burn the|ship at dawn.")]
    [InlineData("de", "Der Fjord|gehört uns")]
    [InlineData("zh-CN", "长船在黎明|抵达海岸。")]
    [InlineData("ja", "夜明けに船が|島に着く。")]
    [InlineData("ja", "矢は盾にささる。|剣で話をつけよう。")]
    [InlineData("th", "เรือยาวมาถึง|ชายฝั่งในตอนเช้า")]
    [InlineData("ko", "새벽에 긴 배가|섬에 도착합니다.")]
    [InlineData("en", "One\n\nTwo")]
    public void Text_fills_its_lines_as_far_as_the_language_allows(string language, string lines)
    {
        Fonts.Language = language;
        var expected = lines.Split('|', '\n');
        var joint = language is "en" or "de" or "ko" ? " " : "";
        var whole = lines.Contains('\n') ? lines : string.Join(joint, expected);
        var measured = new Text { Wraps = false };
        new SceneObject("template", new RectTransform()).Add(measured);
        var width = expected.Max(line =>
        {
            measured.Value = line;
            return measured.PreferredWidth;
        });
        Assert.Equal(expected, Seen(Show(whole, width)));
    }

    [Fact]
    public void Both_directions_stand_in_one_line_and_an_arabic_paragraph_begins_at_the_right()
    {
        Assert.Equal(["SHIPS אבג 12 דה now".Replace("אבג 12 דה", "הד 12 גבא")], Seen(Show("SHIPS אבג 12 דה now")));
        var text = Show(arabic + "\nسفن");
        Assert.Equal(text.CharacterRect(0).Max.X, text.CharacterRect(arabic.Length + 1).Max.X, 0.01f);
        Assert.True(text.CharacterRect(0).X > text.CharacterRect(5).X);
        text.Direction = TextDirection.LeftToRight;
        Assert.Equal(text.RectTransform.Rect.X, text.CharacterRect(arabic.Length + 3).X, 0.01f);
    }

    [Fact]
    public void Arabic_letters_are_joined()
    {
        var word = new ShapedText();
        word.Set("ببب ب", FontWeight.SemiBold, TextDirection.ByContent, []);
        var glyphs = word.Letters.ToArray().Where(l => l.IsVisible).Select(l => l.Glyph).ToArray();
        Assert.Equal(4, glyphs.Distinct().Count());   // first, middle, last, alone
        Assert.DoesNotContain(0, glyphs);
    }

    [Theory]
    [InlineData("Fire, office & 1,240", 17)]
    [InlineData("a\tb\u200Bc\u00ADd\u00A0e", 5)]
    [InlineData("لا سلام", 6)]                    // lam and alef are one glyph
    [InlineData("กำลังที่น้ำ", 11)]              // one letter of two glyphs
    [InlineData("e\u0301 Việt", 6)]               // a letter and its mark are one glyph
    [InlineData("क्षत्रिय", 8)]
    [InlineData("𠮷野家", 3)]
    [InlineData("长船。", 3)]
    public void Every_visible_character_has_four_vertices_in_the_order_of_the_text(string value, int visible)
    {
        var text = Show(value);
        var vertices = Drawn();
        Assert.Equal(visible * 4, vertices.Length);
        var quad = 0;
        for (var i = 0; i < value.Length; i++)
        {
            if (char.IsLowSurrogate(value[i])
                || !CharacterInfo.Of(char.IsSurrogate(value[i]) ? char.ConvertToUtf32(value, i) : value[i]).IsVisible) continue;
            var (upperLeft, lowerRight) = (vertices[quad * 4].Position, vertices[quad * 4 + 2].Position);
            quad++;
            var place = text.CharacterRect(i).Grown(20);
            var centre = text.RectTransform.InverseTransformPoint((upperLeft + lowerRight) / 2).XY();
            Assert.True(place.Contains(centre), $"{value[i]} at {i}: {centre} is not in {place}");
            Assert.True(upperLeft.X <= lowerRight.X && upperLeft.Y >= lowerRight.Y);
        }
    }

    [Fact]
    public void Letters_that_a_font_lacks_come_from_another_one()
    {
        var text = new ShapedText();
        text.Set("aж中한あกب\u10D0अ→£", FontWeight.Black, TextDirection.ByContent, []);
        Assert.All(text.Letters.ToArray(), l => Assert.NotEqual(0, l.Glyph));
        Assert.Equal("Vollkorn", text.Letters[0].Face!.Family);

        var families = Fonts.Families;
        try
        {
            Fonts.Families = ["No Such Font"];
            text.Set("Skarholm 中", FontWeight.Black, TextDirection.ByContent, []);
            Assert.All(text.Letters.ToArray().Where(l => l.IsVisible), l => Assert.NotEqual(0, l.Glyph));
        }
        finally { Fonts.Families = families; }
    }

    [Fact]
    public void Another_language_draws_shared_letters_its_own_way()
    {
        Fonts.Language = "zh-CN";
        var text = Show("直");
        var chinese = text.Drawn[0];
        Fonts.Language = "ja";
        Canvases.Refresh();
        Assert.NotEqual(chinese, text.Drawn[0]);
    }

    [Theory]
    [InlineData(english)]
    [InlineData(arabic)]
    [InlineData("夜明けに船が島に着く。")]
    public void A_text_fits_into_the_size_it_measures(string value)
    {
        var text = new Text { Value = value };
        var box = Box("text", 10, 10, 0, 0, text);
        var size = new Vector2(text.PreferredWidth, text.Measure(text.PreferredWidth).Y);   // before anything was drawn
        ((RectTransform)box.Transform).SetSize(size);
        canvas.Add(box);
        var vertices = Drawn();
        Assert.Equal(1, text.LineCount);
        Assert.InRange(vertices.Max(v => v.Position.X) - vertices.Min(v => v.Position.X), size.X * 0.9f, size.X + 6);
        Assert.All(vertices, v => Assert.True(new Rect(10, 10, size.X, size.Y).Grown(4).Contains(v.Position.XY())));

        text.RectTransform.SetWidth(size.X / 2);
        Assert.InRange(text.LineCount, 2, 4);
        Assert.Equal(text.LineCount * text.Size * text.LineHeight, text.PreferredHeight, 0.01f);
    }

    [Fact]
    public void Best_fit_shrinks_until_all_words_are_inside_whole()
    {
        var text = Show("Unverwundbarkeitszauber der Ahnen", 300, 60, t => t.BestFit = true);
        Assert.InRange(text.ShownSize, text.SmallestSize, 30);
        var area = text.RectTransform.Rect.Grown(1);
        Assert.All(Enumerable.Range(0, text.Value.Length - 1), i => Assert.True(area.Contains(text.CharacterRect(i).Centre)));
        Assert.DoesNotContain(Seen(text), line => "Unverwundbarkeitszauber".StartsWith(line) && line.Length < 23);
        Assert.InRange(text.ShownWidth, 200, 300);

        text.Value = "Ahnen";
        Assert.Equal(text.Size, text.ShownSize);
    }

    [Fact]
    public void Lines_that_do_not_fit_are_cut_only_when_asked()
    {
        var text = Show("one\ntwo\nthree", height: 100);
        Assert.Equal(11 * 4, Drawn().Length);
        text.CutsOverflow = true;
        Assert.Equal(6 * 4, Drawn().Length);
    }

    [Fact]
    public void A_soft_hyphen_is_seen_only_where_a_line_ends_with_it()
    {
        const string word = "See\u00ADhandel";
        var text = Show(word);
        Assert.Equal(9 * 4, Drawn().Length);
        text.RectTransform.SetWidth(text.PreferredWidth * 0.8f);
        Assert.Equal(2, text.LineCount);
        Assert.Equal(10 * 4, Drawn().Length);
    }

    [Fact]
    public void Pictures_stand_in_the_line_in_their_own_colours()
    {
        var coin = new Texture(20, 10);
        coin.Pixels.AsSpan().Fill(new(243, 163, 43));
        var text = Show("5 <coin>, <gem>", change: t =>
        {
            t.Pictures = [new Sprite(coin) { Name = "coin" }];
            t.Colour = Colour.Black.WithAlpha(0.5f);
        });
        var vertices = Drawn();
        Assert.Equal((1 + 1 + 1 + 5) * 4, vertices.Length);
        Assert.Equal(new Colour32(255, 255, 255, 127), vertices[4].Colour);
        Assert.Equal(2 * ShapedText.PictureHeight * text.Size, text.CharacterRect(2).Width, 0.01f);
        var middle = text.MainTexture.Sample((vertices[4].Uv0 + vertices[6].Uv0) / 2);
        Assert.True(middle.Near(new Colour32(243, 163, 43)), middle.ToString());
        Assert.True(text.CharacterRect(8).X >= text.CharacterRect(2).Max.X);
    }

    [Fact]
    public void Outline_and_shadow_lie_below_all_letters_and_leave_theirs_first()
    {
        var text = Show("Ab");
        var plain = Drawn();
        var outline = text.Object.Add(new TextOutline { Width = 5, Colour = Colour.White });
        var both = Drawn();
        Assert.Equal(16, both.Length);
        Assert.Equal(plain.Select(v => v.Position), both.Take(8).Select(v => v.Position));
        Assert.Equal(both[0].Position + new Vector3(-5, 5, 0), both[8].Position);
        var indices = Canvases.OverScreen.Batches[0].Mesh.Indices.ToArray();
        Assert.All(indices.Take(12), i => Assert.True(i >= 8));
        var shadow = text.Object.Add(new Shadow { Offset = new(0, -3), Colour = Colour.Black.WithAlpha(0.5f) });
        var all = Drawn();
        Assert.Equal(32, all.Length);
        Assert.Equal(both[0].Position + new Vector3(0, -3, 0), all[16].Position);
        Assert.Equal(new Colour32(0, 0, 0, 127), all[16].Colour);
        Assert.True(Canvases.OverScreen.Batches[0].Mesh.Indices[0] >= 16);
        outline.Enabled = shadow.Enabled = false;
        Assert.Equal(8, Drawn().Length);
    }

    [Fact]
    public void Letters_stand_on_whole_pixels_once_they_rest()
    {
        var text = Show("Ill", height: 200);
        text.RectTransform.AnchoredPosition = new(50.3f, 50.4f);
        Frames(3);
        Assert.All(Drawn(), v => Assert.True(Near(v.Position.X) && Near(v.Position.Y)));

        text.Transform.LocalScale = new(1.5f);
        Frames(3);
        var vertices = Drawn();
        Assert.All(vertices, v => Assert.True(Near(v.Position.X) && Near(v.Position.Y)));
        var pixels = (vertices[2].Uv0 - vertices[0].Uv0) * text.MainTexture.Size;
        Assert.Equal(pixels.X, vertices[2].Position.X - vertices[0].Position.X, 0.01f);

        static bool Near(float x) => Math.Abs(x - MathF.Round(x)) < 0.01f;
    }

    [Fact]
    public void In_the_world_letters_are_as_fine_as_the_camera_shows_them()
    {
        // 50 pixels a unit
        var camera = scene.Add(new SceneObject("camera")).Add(new Camera { Orthographic = true, OrthographicSize = 5 });
        camera.Transform.Position = new(0, 0, -10);
        var text = new Text { Value = "Isle", Size = 0.6f, Wraps = false };
        scene.Add(new SceneObject("map", new RectTransform()) { new Canvas { InWorld = true }, Box("name", 0, 0, 3, 1, text) });
        Frames();
        Assert.Equal(50, PixelsPerUnit(), 0.1f);
        camera.OrthographicSize = 2.5f;
        Frames(3);
        Assert.Equal(100, PixelsPerUnit(), 0.1f);
        camera.OrthographicSize = 0.1f;
        Frames(3);
        Assert.Equal(500, PixelsPerUnit(), 0.5f);   // fine enough

        float PixelsPerUnit()
        {
            var vertices = text.Object.GetAbove<Canvas>()!.Painter!.Batches[0].Mesh.Vertices;
            return (vertices[1].Uv0.X - vertices[0].Uv0.X) * text.MainTexture.Width / (vertices[1].Position.X - vertices[0].Position.X);
        }
    }

    [Fact]
    public void Nothing_is_shaped_filled_or_allocated_while_nothing_changes()
    {
        var text = Show(english);
        Frames(3);
        var version = Canvases.OverScreen.Batches[0].Mesh.Version;
        var taken = Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                text.Value = new string(english);
                Canvases.Refresh();
            }
        });
        Assert.InRange(taken, 0, 100 * (english.Length * 2 + 32));    // the strings themselves
        Assert.Equal(version, Canvases.OverScreen.Batches[0].Mesh.Version);
    }

    [Fact]
    public void Letters_move_to_a_new_page_when_one_is_full()
    {
        var first = Show("First");
        var many = new StringBuilder();
        for (var c = '一'; c < '一' + 1500; c++) many.Append(c);
        var second = Show(many.ToString(), 960, 400, t => t.Size = 44);
        Canvases.Refresh();
        Assert.Same(GlyphPage.Current.Texture, first.MainTexture);
        Assert.Same(first.MainTexture, second.MainTexture);
        Assert.Equal((5 + 1500) * 4, Drawn().Length);
        Assert.All(Drawn().Chunk(4), quad => Assert.NotEqual(0, Ink(first.MainTexture, quad)));

        var large = first.MainTexture.Width;
        second.Object.Destroy();
        Canvases.Refresh();
        Text.ForgetLetters();
        Canvases.Refresh();
        Assert.InRange(first.MainTexture.Width, 1, large / 2);
        Assert.All(Drawn().Chunk(4), quad => Assert.NotEqual(0, Ink(first.MainTexture, quad)));

        static int Ink(Texture page, Vertex[] quad)
        {
            var (min, max) = (quad[3].Uv0 * page.Size, quad[1].Uv0 * page.Size);
            var ink = 0;
            for (var y = (int)min.Y; y < max.Y; y++)
                for (var x = (int)min.X; x < max.X; x++) ink += page[x, y].A;
            return ink;
        }
    }

    public override void Dispose()
    {
        Fonts.Language = "en";
        base.Dispose();
    }
}
