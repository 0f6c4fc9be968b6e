namespace Varnhold.Skerrywar.UI;

/// <summary>One of the five places where a hero can be trained, with the level that he has there.</summary>
public sealed class SlotToken : Component
{
    public const float size = 126;

    /// <summary>How clearly a skill is seen that has yet to be learnt.</summary>
    const float paleness = 0.35f;

    static readonly SuperUpgradesManager can = SuperUpgradesManager.Instance;

    public HeroUpgradeTypeEnum kind;
    SceneObject m_RedPointTip = null!, closed = null!, empty = null!;
    TierFrame frame = null!;
    long hero;
    int level;

    public UIClickable button => Get<UIClickable>()!;

    public static SceneObject Build(HeroUpgradeTypeEnum kind, RectTransform place, Action press)
    {
        var slot = new SlotToken { kind = kind, m_RedPointTip = Marks.News(new() { SizeDelta = new(44), AnchoredPosition = new(46, 46) }) };
        var control = Controls.Upgrade(kind.ToString(), place, press);
        slot.frame = new(control.Get<MaskedSprite>()!);
        control.Child("Face/Content")!.Add(slot.empty = Marks.DashedRing(new() { SizeDelta = new(size * 0.62f) }));
        slot.closed = new("Closed", new RectTransform { SizeDelta = new(48), AnchoredPosition = new(46, 46) })
        {
            Panels.Badge(rim: 4, Palette.softInk), Marks.Mark(new() { SizeDelta = new(26) }, "lock", Palette.paper),
        };
        control.Add(slot);
        control.Add(slot.closed);
        control.Add(slot.m_RedPointTip);
        return control;
    }

    /// <summary>Shows what a hero has here. A place where he has just risen lights up.</summary>
    /// <param name="canLearn">Whether there is something new for him here.</param>
    public void Show(HarbingerData hero, bool isChosen, bool canLearn)
    {
        var sign = frame.Show(hero, kind);
        var (picture, isMark, level) = kind switch
        {
            HeroUpgradeTypeEnum.Attack => (sign ?? AttributeInfo.attackSprite, true, hero.attackLevel),
            HeroUpgradeTypeEnum.Hp => (sign ?? AttributeInfo.hpSprite, true, hero.hpLevel),
            HeroUpgradeTypeEnum.Class => (sign ?? "helmet", true, hero.classJob == Proto.HeroClass.MILITIA ? 0 : hero.classLevel),
            HeroUpgradeTypeEnum.Skill => (PictureOf(SuperUpgradesManager.SkillOf(hero)), false, hero.skill?.level ?? 0),
            _ => (hero.equip?.icon ?? "plus", hero.equip is null, hero.equip?.level ?? 0),
        };
        var token = Get<MaskedSprite>()!;
        token.Show(picture, isMark, level);
        empty.Active = kind == HeroUpgradeTypeEnum.Skill && hero.classJob == Proto.HeroClass.MILITIA;
        token.strength = empty.Active ? 0 : kind == HeroUpgradeTypeEnum.Skill && level == 0 ? paleness : 1;
        m_RedPointTip.Active = canLearn;
        closed.Active = kind == HeroUpgradeTypeEnum.Skill && !canLearn && hero.classJob != Proto.HeroClass.MILITIA
            && Profile.campaign is not { isVoyage: true } && can.IsNextSkillLocked(hero);    // on a voyage only coins count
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
