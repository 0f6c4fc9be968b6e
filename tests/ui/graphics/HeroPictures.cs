using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The heroes side by side, for people to look at: <c>artifacts/heroes-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class HeroPictures
{
    const int columns = 6;

    [Fact]
    public void Nobody_looks_like_another()
    {
        using var play = new Play("--size", "1320x720") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var sheet = new SceneObject("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Palette.sea } };
        for (var i = 0; i < Portraits.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            float x = 10 + 220 * column, y = 10 + 355 * row;
            sheet.Add(Face(x, y, 200));
            sheet.Add(Face(x + 10, y + 220, 64));
            sheet.Add(Banner.Hanging(Place.At(x + 100, y + 215, 90, 120), Portraits.Of(i + 1).cloth));

            SceneObject Face(float left, float top, float size)
            {
                var face = HeroIconPoolItem.Build(Place.At(left, top, size, size));
                face.Get<HeroIconPoolItem>()!.Setup(HarbingerData.CreateDisplay(i + 1).BuildHeroDefinition());
                return face;
            }
        }
        Scenes.Create("Heroes").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), sheet });
        play.Frames(3);
        play.Save("heroes-faces");
    }
}
