namespace Varnhold.Skerrywar.UI;

/// <summary>A hero's banner as two pictures cut from his flag: the end as it is, and before it a part that can be stretched.</summary>
public sealed class BannerGraphic : Component
{
    /// <summary>Where the flag's pole is, as a part of its width.</summary>
    const float pole = 0.02f;

    public RawImage bannerStretch = null!, bannerTip = null!;

    public void SetHero(HeroDefinition hero)
    {
        bannerStretch.Object.Active = false;
        if (hero.monoHero.Alive()?.flag is not { } flag) return;
        var whole = flag.UvArea;
        var start = Maths.Lerp(whole.X, whole.Max.X, pole);
        var tip = new Rect(start, whole.Y, whole.Max.X - start, whole.Height);
        (bannerTip.Texture, bannerStretch.Texture) = (flag.Texture, flag.Texture);
        (bannerTip.UvArea, bannerStretch.UvArea) = (tip, tip with { Width = 0 });
        var place = bannerTip.RectTransform;
        place.SizeDelta = place.SizeDelta with { X = WidthOf(tip, flag.Texture.Size, place.Rect.Height) };
        bannerTip.Colour = bannerStretch.Colour = hero.BannerColor();
    }

    /// <summary>Width at which a part of the flag keeps its shape.</summary>
    internal static float WidthOf(Rect part, Vector2 texture, float height) =>
        height * (part.Width * texture.X) / (part.Height * texture.Y);
}
