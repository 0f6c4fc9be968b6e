using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Shows around the sign of an upgrade how far a hero has come with it: a ground below, a rim and a wreath above, and an ornament on top.
/// </summary>
public sealed class TierFrame
{
    /// <summary>How far the wreath reaches beyond the sign's disc, as a part of its width.</summary>
    const float wreathReach = 0.08f;

    readonly Image iconBg = new Picture(), bgTopImage = new Picture(), bgDecorate = new Picture();
    readonly SceneObject decorateObj;

    /// <summary>Puts the frame around a token's sign, and below its level.</summary>
    public TierFrame(MaskedSprite token)
    {
        var sign = token.image.Object;
        var reach = -wreathReach * token.RectTransform.SizeDelta.X;
        decorateObj = Marks.Icon(Place.All(reach), "tier-3-figure");
        SceneObject[] layers =
        [
            Layer(iconBg, 0), sign, Layer(bgTopImage, 0), Layer(bgDecorate, reach), decorateObj,
        ];
        var (content, first) = (sign.Parent!, sign.SiblingIndex);
        foreach (var (i, layer) in layers.Index())
        {
            if (layer != sign) content.Add(layer);
            layer.SiblingIndex = first + i;
        }

        static SceneObject Layer(Image picture, float inset) => new("Tier", Place.All(inset)) { picture };
    }

    /// <returns>The sign that belongs into the frame; null where there is neither.</returns>
    public string? Show(HarbingerData hero, HeroUpgradeTypeEnum kind)
    {
        var (icons, figure) = kind switch
        {
            HeroUpgradeTypeEnum.Attack when AttributeLevelInfo.Instance.Find(hero.attackLevel) is { } row =>
                (row.AttackIcon, row.IsShowFigure),
            HeroUpgradeTypeEnum.Hp when AttributeLevelInfo.Instance.Find(hero.hpLevel) is { } row => (row.HpIcon, row.IsShowFigure),
            HeroUpgradeTypeEnum.Class when hero.classJob != HeroClass.MILITIA
                && Lessons.LevelOf((int)hero.classJob, hero.classLevel) is { } row => (row.Icon, row.IsShowFigure),
            _ => default,
        };
        Show(iconBg, icons?[0]);
        Show(bgTopImage, icons?[2]);
        Show(bgDecorate, icons?.ElementAtOrDefault(3));    // only the best have a wreath
        decorateObj.Active = figure != 0;
        return icons?[1];
    }

    static void Show(Image part, string? picture)
    {
        part.Object.Active = picture is not null;
        if (picture is not null) part.Sprite = Pictures.Named(picture);
    }
}
