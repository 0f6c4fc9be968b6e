using Proto;
using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>One thing that a hero has learnt or carries, with its level. It isn't seen on a hero who doesn't have it.</summary>
public sealed class LoadoutUIUpgradeIcon : Component
{
    HeroUpgradeTypeEnum type;
    MaskedSprite token = null!;
    TierFrame frame = null!;

    public static SceneObject Build(RectTransform place, HeroUpgradeTypeEnum type)
    {
        var icon = MaskedSprite.Build(type.ToString(), place);
        var token = icon.Get<MaskedSprite>()!;
        icon.Add(new LoadoutUIUpgradeIcon { type = type, token = token, frame = new(token) });
        return icon;
    }

    /// <summary>On a voyage nobody learns to hit harder or to bear more. There the same places show what he does learn and carry.</summary>
    HeroUpgradeTypeEnum Shown => Profile.campaign is not { isVoyage: true } ? type : type switch
    {
        HeroUpgradeTypeEnum.Attack => HeroUpgradeTypeEnum.Class,
        HeroUpgradeTypeEnum.Hp => HeroUpgradeTypeEnum.Skill,
        _ => HeroUpgradeTypeEnum.Item,
    };

    public void ShowHero(HarbingerData hero)
    {
        var sign = frame.Show(hero, Shown);
        var (picture, level) = Shown switch
        {
            HeroUpgradeTypeEnum.Class => (sign ?? "helmet", hero.classLevel),
            HeroUpgradeTypeEnum.Attack => (sign, hero.attackLevel),
            HeroUpgradeTypeEnum.Hp => (sign, hero.hpLevel),
            HeroUpgradeTypeEnum.Skill when hero.skill is { level: > 0 } skill =>
                (SkillLevelInfo.Instance.Find(skill.Id * 100 + skill.level)?.SkillIcon, skill.level),
            HeroUpgradeTypeEnum.Item when hero.equip is { } gear => (gear.icon, gear.level),
            _ => (null, 0),
        };
        Object.Active = picture is not null;
        if (picture is null) return;
        token.image.Sprite = Pictures.Named(picture);
        var isMark = Shown is HeroUpgradeTypeEnum.Attack or HeroUpgradeTypeEnum.Hp or HeroUpgradeTypeEnum.Class;
        token.image.Colour = isMark ? Palette.ink : Colour.White;
        token.level.Value = IntStringCache.GetNumber(level);
    }
}
