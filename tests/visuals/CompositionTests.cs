using System.Reflection;
using SpriteComposing;
using Varnhold.Skerrywar.CanvasSprites;
using Varnhold.Skerrywar.UI;

namespace Tests.Visuals;

/// <summary>Pictures that are put together while the game runs.</summary>
public sealed class CompositionTests : WorldTest
{
    static readonly Sprite square = new(Texture.White, new(0, 0, 1, 1), Vector2.Zero, 1);

    public CompositionTests() => Assert.True(Screen.Open("Test", 64, 64, offscreen: true));

    public override void Dispose()
    {
        Screen.Close();
        base.Dispose();
    }

    static SceneObject Square(Colour colour, float x = 0, float size = 1)
    {
        var made = new SceneObject("Square") { new SpriteRenderer(square) { Colour = colour } };
        (made.Transform.LocalPosition, made.Transform.LocalScale) = (new(x, 0, 0), new(size));
        return made;
    }

    /// <param name="x">From the left, in pixels.</param>
    static Colour32 At(Sprite sprite, int x, int y = 5) => sprite.Texture[(int)sprite.Area.X + x, (int)sprite.Area.Y + y];

    [Fact]
    public void Later_parts_lie_over_earlier_ones_and_thin_colours_stay_bright()
    {
        var picture = new ComposedSprite { size = new(40, 20), pivot = Vector2.Zero, pixelsPerUnit = 10, alignment = 8 };
        var hidden = Square(Colour.White, 0, 4);
        hidden.Active = false;
        var tree = new SceneObject("Picture")
        {
            picture, Square(new(1, 0, 0), 0, 2), Square(new(0, 1, 0), 1, 2), Square(new(0, 0, 1, 0.5f), 3, 1), hidden,
        };
        tree.Transform.Position = new(100, -40, 3);    // wherever it hangs
        var sprite = picture.sprite;
        Assert.Equal([new(255, 0, 0), new(0, 255, 0), new(0, 255, 0)], new[] { At(sprite, 5), At(sprite, 15), At(sprite, 25) });
        Assert.Equal((0, 0, 255), (At(sprite, 35).R, At(sprite, 35).G, At(sprite, 35).B));
        Assert.InRange(At(sprite, 35).A, 126, 129);
        Assert.Equal(0, At(sprite, 35, 15).A);

        hidden.Active = true;
        Assert.Same(sprite, picture.sprite);
        Assert.Equal(new(255, 0, 0), At(sprite, 5));
        picture.SetDirty();
        Assert.Same(sprite, picture.sprite);
        Assert.Equal(Colour32.White, At(sprite, 5));

        picture.size = new(60, 20);
        picture.SetDirty();
        Assert.NotSame(sprite, picture.sprite);
    }

    [Fact]
    public void Without_room_nothing_is_lost_or_shared()
    {
        var composer = new SpriteComposer { width = 64, height = 64 };
        ComposedSprite first = new() { size = new(45) }, second = new() { size = new(20, 60), margin = 0 };
        _ = new SceneObject("All") { composer, new SceneObject("First") { first }, new SceneObject("Second") { second } };
        var known = second.sprite.Area;
        Assert.Throws<InvalidOperationException>(() => first.sprite);
        first.size = new(30);
        Assert.False(first.sprite.Area.Overlaps(known));
        first.size = new(50);
        first.SetDirty();
        Assert.Throws<InvalidOperationException>(() => first.sprite);
        Assert.Throws<InvalidOperationException>(() => first.sprite);
        first.size = new(30);
        Assert.False(first.sprite.Area.Overlaps(known));
    }

    [Fact]
    public void A_row_repeats_what_stands_elsewhere()
    {
        var pattern = new SceneObject("Soldier") { Square(new(1, 0, 0), size: 0.5f) };
        pattern.Transform.Position = new(50, 7, 0);
        var picture = new ComposedSprite { size = new(40, 10), pivot = new(1, 0), pixelsPerUnit = 10 };
        var row = new SpriteRenderReference { reference = pattern.Transform, count = 3, width = 4, offset = 1 };
        _ = new SceneObject("Row") { picture, new SceneObject("Soldiers") { row } };
        row.extraCount = 1;
        var sprite = picture.sprite;
        Assert.Equal("X.X.X.X.", string.Concat(Enumerable.Range(0, 8).Select(i => At(sprite, 5 * i + 2, 2).A > 0 ? 'X' : '.')));
    }

    [Fact]
    public void Marked_parts_of_a_canvas_become_sprites()
    {
        var factory = new SpriteFactory { height = 128 };
        SceneObject Part(Colour colour, float left, float width) => new("Part", RectTransform.At(default, new(width, 20), new(left, 30)))
        {
            new RawImage { Colour = colour }, new FactorySprite(),
        };
        var (red, blue) = (Part(new(1, 0, 0), 10, 30), Part(new(0, 0, 1), 60, 40));
        var camera = new Camera { Orthographic = true, Near = -10, Far = 10, Background = Colour.Clear };
        scene.Add(new SceneObject("Factory")
        {
            factory, camera,
            new SceneObject("Canvas", new RectTransform { SizeDelta = new(128, 128) }) { new Canvas { InWorld = true }, red, blue },
        });
        factory.StartRoutine(factory.Bake());
        Frames(8);
        Assert.Equal(new(128, 128), factory.size);
        var (first, second) = (red.Get<FactorySprite>()!.sprite!, blue.Get<FactorySprite>()!.sprite!);
        Assert.Equal((new Rect(10, 30, 30, 20), new Rect(60, 30, 40, 20)), (first.Area, second.Area));
        Assert.Equal([new(255, 0, 0), new(0, 0, 255)], new[] { At(first, 15, 10), At(second, 20, 10) });
    }

    [Fact]
    public void A_sprite_has_the_variant_whose_number_it_bears()
    {
        var bank = new SpriteBank { variants = [Named("plain"), Named("old"), Named("torn")] };
        var (second, beyond, other) = (Named("sail-2"), Named("sail-13"), Named("sail"));
        Assert.Equal([bank.variants[2], beyond, other], new[] { second, beyond, other }.Select(bank.GetVariant));
        bank.variants.Clear();
        Assert.Equal("torn", bank.GetVariant(second).Name);    // nobody changes his look meanwhile

        static Sprite Named(string name) => new(Texture.White, new(0, 0, 1, 1), default, 1) { Name = name };
    }

    [Fact]
    public void A_headshot_is_mirrored_unless_told_otherwise()
    {
        var image = new HeadshotImage { sprite = new(new Texture(256, 128), new(64, 0, 64, 64), new(0.5f)) };
        scene.Add(new SceneObject("Canvas", new RectTransform())
        {
            new Canvas(), new SceneObject("Head", new RectTransform { SizeDelta = new(50) }) { image },
        });
        Assert.Equal(0.5f, FirstCorner());
        image.flipX = true;
        Assert.Equal(0.25f, FirstCorner());

        float FirstCorner()
        {
            var mesh = new Mesh();
            const BindingFlags own = BindingFlags.Instance | BindingFlags.NonPublic;
            typeof(HeadshotImage).GetMethod("Fill", own)!.Invoke(image, [mesh]);
            return mesh.Vertices[0].Uv0.X;
        }
    }
}
