namespace Varnhold.Skerrywar.UI;

/// <summary>One of the five places where a hero can be trained, with the level that he has there.</summary>
public sealed class SlotToken : Component
{
    public const float size = 126;

    static readonly SuperUpgradesManager can = SuperUpgradesManager.Instance;

    public HeroUpgradeTypeEnum kind;
    SceneObject news = null!;
    long hero;
    int level;

    public UIClickable button => Get<UIClickable>()!;

    public static SceneObject Build(HeroUpgradeTypeEnum kind, RectTransform place, Action press)
    {
        var slot = new SlotToken { kind = kind, news = Marks.News(new() { SizeDelta = new(44), AnchoredPosition = new(46, 46) }) };
        var control = Controls.Upgrade(kind.ToString(), place, press);
        control.Add(slot);
        control.Add(slot.news);
        return control;
    }

    /// <summary>Shows what a hero has here. A place where he has just risen lights up.</summary>
    /// <param name="canLearn">Whether there is something new for him here.</param>
    public void Show(HarbingerData hero, bool isChosen, bool canLearn)
    {
        var (picture, isMark, level) = kind switch
        {
            HeroUpgradeTypeEnum.Attack => ("sword", true, hero.attackLevel),
            HeroUpgradeTypeEnum.Hp => ("heart", true, hero.hpLevel),
            HeroUpgradeTypeEnum.Class => ("helmet", true, hero.classJob == Proto.HeroClass.MILITIA ? 0 : hero.classLevel),
            HeroUpgradeTypeEnum.Skill => (PictureOf(SuperUpgradesManager.SkillOf(hero)), false, hero.skill?.level ?? 0),
            _ => (hero.equip?.icon ?? "plus", hero.equip is null, hero.equip?.level ?? 0),
        };
        var token = Get<MaskedSprite>()!;
        token.Show(picture, isMark, level);
        token.image.Colour = token.image.Colour.WithAlpha(level > 0 ? 1 : 0.35f);
        news.Active = canLearn;
        button.selected = isChosen;
        if (this.hero == hero.Uuid && level > this.level)
        {
            button.Flash();
            AudioEventWrapper.PostEvent(kind switch
            {
                HeroUpgradeTypeEnum.Class => "UI/Upgrade/Class",
                HeroUpgradeTypeEnum.Skill => "UI/Upgrade/Ability",
                HeroUpgradeTypeEnum.Item => "UI/Upgrade/Equip",
                _ => "UI/Upgrade/Level",
            });
        }
        (this.hero, this.level) = (hero.Uuid, level);
    }

    static string PictureOf(int skill) => Proto.SkillLevelInfo.Instance.Find(skill * 100 + 1)?.SkillIcon ?? "rune";

    /// <summary>Whether a hero of the line-up can learn something here now.</summary>
    public static bool IsOpen(HarbingerData hero, HeroUpgradeTypeEnum kind) => can.IsInLineup(hero.Uuid) && kind switch
    {
        HeroUpgradeTypeEnum.Attack => can.CanUpgradeAttack(hero),
        HeroUpgradeTypeEnum.Hp => can.CanUpgradeHp(hero),
        HeroUpgradeTypeEnum.Class => can.CanChangeClass(hero) || can.CanUpgradeClass(hero),
        HeroUpgradeTypeEnum.Skill => can.CanUpgradeSkill(hero),
        _ => can.CanEquip(hero),
    };
}
