using Tests.Engine.Interface;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Small parts that screens put in with a line each.</summary>
public sealed class SmallGraphicsTests : InterfaceTest
{
    [Fact]
    public void Signs_in_a_text_become_pictures()
    {
        var (label, symbols) = (Lettering.Plain(default), new SymbolText());
        canvas.Add(Box("Line", 0, 0, 600, 60, label, symbols));
        symbols.Bind(label);
        symbols.SetText("Opens with 12 <3>, not <77>");
        Frames();
        Assert.Equal("Opens with 12 <star>, not <77>", label.Value);
        Assert.Contains(label.Pictures, static p => p.Name == "star");
        var (star, comma) = (symbols.GetTagWorldPosition("<3>"), symbols.GetCharacterWorldPosition(label.Value.IndexOf(',')));
        Assert.True(label.Transform.Position.X < star.X && star.X < comma.X);
        Assert.Equal(label.Transform.Position, symbols.GetTagWorldPosition("<4>"));
        symbols.SetText(null);
        Assert.Equal(("", ""), (symbols.Text, label.Value));
    }

    [Fact]
    public void A_price_pops_in_and_reddens_when_it_is_too_high()
    {
        var coin = canvas.Add(CoinGraphic.Build(RectTransform.At(default, new(160, 60)), 0)).Get<CoinGraphic>()!;
        Frames(2);
        Assert.False(coin.Object.Active);
        coin.Setup("gem", 250, affordable: false);
        coin.visibleState.Activate();
        Frames(40);
        Assert.Equal(("250", "gem", 1), (coin.text.Value, coin.iconImage.Sprite!.Name, coin.Transform.LocalScale.X));
        Assert.True(coin.text.Colour.R > 2 * coin.text.Colour.G);
        coin.unaffordableState.Activate();
        coin.bouncyState.Activate();
        Assert.False(coin.unaffordableState.isActive);
        coin.visibleState.Deactivate();
        Frames(60);
        Assert.False(coin.Object.Active);
    }

    [Theory]
    [InlineData(50, 50, 1)]
    [InlineData(100, 95, 0.5f)]    // half of it is beyond the edge
    [InlineData(130, 100, 0)]
    public void What_a_list_has_carried_away_shrinks_at_its_edge(float x, float expected, float size)
    {
        var (place, scale) = ScaledScrollItem.Keep(new(x - 10, 0, 20, 20), new(0, 0, 100, 20), scaleFactor: 1);
        Assert.Equal((expected, 10, size), (place.X, place.Y, scale));
    }

    [Fact]
    public void A_price_hops_while_it_can_be_paid()
    {
        var coin = canvas.Add(CoinGraphic.Build(RectTransform.At(default, new(160, 60)), 5)).Get<CoinGraphic>()!;
        coin.Invite(true);
        Assert.Equal(1.5f, coin.iconImage.Transform.LocalScale.X);
        var (heights, sizes) = (new HashSet<float>(), new List<float>());
        for (var i = 0; i < 90; i++)
        {
            Frames();
            heights.Add(coin.text.RectTransform.AnchoredPosition.Y);
            sizes.Add(coin.iconImage.Transform.LocalScale.X);
        }
        Assert.True(heights.Max() > 2);
        Assert.InRange(sizes.Min(), 0.7f, 0.95f);    // it springs back beyond its usual size
        Assert.Equal(1, sizes[^1], 0.01f);
        coin.Invite(false);
        Frames(60);
        Assert.Equal(0, coin.text.RectTransform.AnchoredPosition.Y, 1f);
    }

    [Fact]
    public void A_price_that_hops_in_a_mirrored_menu_keeps_its_coin_in_place()
    {
        var price = CoinGraphic.Build(RectTransform.At(default, new(160, 60)), 5);
        var coin = price.Get<CoinGraphic>()!;
        Mirror.TurnOver(canvas.Add(new SceneObject("Menu", new RectTransform().Fill()) { price }));
        var place = coin.iconImage.RectTransform.GetWorldRect().Centre.X;
        coin.Invite(true);
        Assert.Equal(place, coin.iconImage.RectTransform.GetWorldRect().Centre.X, 20f);
    }

    [Fact]
    public void A_bar_follows_its_amount_softly_or_at_once()
    {
        var scale = Marks.Bar(RectTransform.At(default, new(300, 26)), 0, parts: 4);
        var bar = scale.Add(new ProgressBar { progressImage = scale.Get<ScaleBar>()!, exponent = 4 });
        canvas.Add(scale);
        bar.ratio = 1;
        Frames(1, 0.02);
        Assert.Equal(0.08f, bar.progressImage.Amount, 3);
        bar.SetRatioImmediate(0.5f);
        Frames();
        Assert.Equal(0.5f, bar.progressImage.Amount);
        bar.exponent = 0;
        bar.ratio = 0.3f;
        Assert.Equal(0.3f, bar.progressImage.Amount);
    }

    [Fact]
    public void A_sign_lies_on_its_outline()
    {
        canvas.Add(Box("Lock", 0, 0, 40, 40, new Image(), new Outline8 { Offset = new(4), Colour = Palette.paper }));
        Frames();
        var mesh = Canvases.OverScreen.Batches[0].Mesh;
        Assert.Equal(9 * 4, mesh.VertexCount);
        var corners = mesh.Vertices.ToArray();
        Assert.Equal((-4, 44), (corners.Min(static v => v.Position.X), corners.Max(static v => v.Position.Y)));
        Assert.Equal((Colour32)Colour.White, mesh.Vertices[mesh.Indices[^1]].Colour);    // what is drawn last is the sign itself
    }

    [Fact]
    public void A_ribbon_takes_a_new_colour()
    {
        var curve = new SimpleCurve { Colour = Palette.paper };
        canvas.Add(Box("Ribbon", 0, 0, 200, 10, curve));
        Frames();
        curve.Colour = Palette.ember;
        Frames();
        Assert.Equal(Palette.ember, curve.RendererColour);
    }

    [Fact]
    public void What_swells_rests_in_between_and_keeps_its_size()
    {
        var bouncer = new SimpleBouncer { period = 2, magnitude = 0.1f, profile = Curve.Linear((0, 0), (0.5f, 1), (1, 0)) };
        canvas.Add(Box("Button", 0, 0, 100, 100, bouncer));
        Frames(61);
        Assert.Equal(1.1f, bouncer.Transform.LocalScale.X, 2);
        bouncer.bouncing = false;
        Frames();
        Assert.Equal(1, bouncer.Transform.LocalScale.X);
    }

    [Fact]
    public void A_pattern_meets_itself_at_every_edge()
    {
        var mesh = new Mesh();
        ReadOnlySpan<Vector2> rim = [new(0, 0), new(0, 10), new(50, 10), new(50, 0)];
        mesh.AddPattern(rim, new(20, 0, 20, 20), new(0.5f, 0, 0.25f, 1), Colour.White);
        var places = mesh.Vertices.ToArray().Select(static v => (MathF.Round(v.Position.X), MathF.Round(v.Uv0.X, 4)))
            .Distinct().Order();
        Assert.Equal([(0, 0.75f), (20, 0.5f), (40, 0.75f), (50, 0.625f)], places);
    }

    [Fact]
    public void Pictures_follow_each_other_by_their_numbers()
    {
        var image = new Image();
        var film = new FrameAnim { spriteAtlas = Pictures.In("plants"), speed = 30 };
        canvas.Add(Box("Film", 0, 0, 100, 100, image, film));
        var seen = new List<string>();
        for (var i = 0; i < 20; i++)
        {
            Frames(2);
            seen.Add(image.Sprite!.Name);
        }
        var numbers = seen.Select(static name => name[^1]).ToArray();
        Assert.Equal(numbers.Take(7).Order(), numbers.Take(7));
        Assert.Equal(seen.Take(7), seen.Skip(7).Take(7));
        film.Stop();
        var last = image.Sprite;
        Frames(10);
        Assert.Same(last, image.Sprite);
    }

    [Theory]
    [InlineData(ColorModifier.Mode.Blend, 1, 255, 0, 0, 255)]
    [InlineData(ColorModifier.Mode.Blend, 0.5f, 153, 51, 25, 191)]
    [InlineData(ColorModifier.Mode.Multiply, 1, 51, 0, 0, 127)]
    [InlineData(ColorModifier.Mode.Add, 1, 255, 102, 51, 255)]
    [InlineData(ColorModifier.Mode.Add, 0, 51, 102, 51, 127)]
    public void A_tint_is_as_strong_as_it_is_set(ColorModifier.Mode mode, float alpha, byte r, byte g, byte b, byte a)
    {
        var tint = new ColorModifier { mode = mode, color = new(1, 0, 0), alpha = alpha };
        canvas.Add(Box("Tinted", 0, 0, 60, 60, tint));
        var mesh = new Mesh();
        mesh.Add(new(default, default, default, new Colour32(51, 102, 51, 127)));
        ((IMeshEffect)tint).Modify(mesh);
        Assert.Equal(new Colour32(r, g, b, a), mesh.Vertices[0].Colour);
    }

    [Theory]
    [InlineData(9, "1.75 0.5 1.75 0.5 0.75 0.5 1.75 0.5 1.75")]
    [InlineData(4, "0 0 0 0")]
    public void A_frame_can_have_other_corners_than_sides(int count, string expected)
    {
        var settings = new CornerDistanceFieldSettings { all = 0.5f, center = 0.25f, corners = 1.25f };
        canvas.Add(Box("Frame", 0, 0, 60, 60, settings));
        var mesh = new Mesh();
        for (var i = 0; i < count; i++) mesh.Add(new(default));
        ((IMeshEffect)settings).Modify(mesh);
        Assert.Equal(expected, string.Join(' ',
            mesh.Vertices.ToArray().Select(static v => v.Uv1.X.ToString(System.Globalization.CultureInfo.InvariantCulture))));
    }
}
