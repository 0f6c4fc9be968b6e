using Tests.Engine.Drawing;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class FxVisualTests : DrawingTest
{
    [Fact]
    public void A_picture_shows_what_lies_in_its_layers_of_the_world()
    {
        const int sparks = 9;
        var (view, image) = (new FxVisual { layerMask = 1 << sparks }, new RawImage());
        scene.Add(new SceneObject("Canvas", new RectTransform())
        {
            new Canvas(), new SceneObject("View", new RectTransform { SizeDelta = new(60, 40) }) { image, view },
        });
        var spark = scene.Add(new SceneObject("Spark", sparks)
        {
            new SpriteRenderer { Sprite = new(Texture.White, new(0, 0, 1, 1), new(0.5f), pixelsPerUnit: 0.1f), Colour = new(1, 0, 0, 1) },
        });
        Frames();
        spark.Transform.Position = view.Transform.Position;
        Frames(2);
        var seen = ((RenderTexture)image.Texture!).ReadBack();
        Assert.Equal((60, 40), (seen.Width, seen.Height));
        Assert.Equal((new Colour32(255, 0, 0), 0), (seen[30, 20], seen[2, 20].A));
        RectTransform place = image.RectTransform;
        place.SizeDelta = new(80, 40);
        Frames(2);
        Assert.Equal(80, image.Texture!.Width);
    }
}
