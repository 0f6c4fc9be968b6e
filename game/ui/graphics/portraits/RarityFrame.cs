using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>What looks out around the disc of a hero's portrait: the rarer the hero, the more points it has.</summary>
public sealed class RarityFrame : Image
{
    /// <summary>Side of the picture, and of the disc that lies on it.</summary>
    const float side = 256, disc = 184;

    public RarityFrame() => CatchesPointer = false;

    /// <summary>A frame for the disc that fills the place around it. It belongs below the disc.</summary>
    public static SceneObject Build()
    {
        const float beyond = (side / disc - 1) / 2;
        var place = new RectTransform { AnchorMin = new(-beyond), AnchorMax = new(1 + beyond), SizeDelta = Vector2.Zero };
        return new("Rarity", place) { new RarityFrame() };
    }

    public void Show(int hero)
    {
        var picture = HeroInfo.Instance.Find(hero) is { } row && HeroHeadIconInfo.Instance.Find(3 * row.Rarity + 3) is { } frame
            ? frame.downFrame : "";
        Object.Active = picture.Length > 0;
        if (picture.Length > 0) Sprite = Pictures.Named(picture);
    }
}
