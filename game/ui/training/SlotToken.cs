namespace Varnhold.Skerrywar.UI;

/// <summary>One of the five places where a hero can be trained, with the level that he has there.</summary>
public sealed class SlotToken : Component
{
    public const float size = 126;

    /// <summary>How far the wreath reaches beyond the place.</summary>
    const float wreathReach = 10;

    /// <summary>How clearly a skill is seen that has yet to be learnt.</summary>
    const float paleness = 0.35f;

    static readonly SuperUpgradesManager can = SuperUpgradesManager.Instance;

    public HeroUpgradeTypeEnum kind;
    SceneObject m_RedPointTip = null!, closed = null!, empty = null!;

    /// <summary>What shows how far the hero has come here: a ground below the sign, a rim and a wreath above it.</summary>
    readonly Image[] tier = [new Picture(), new Picture(), new Picture()];

    /// <summary>An ornament on top of the wreath, for levels that ask for it.</summary>
    readonly SceneObject decorateObj = Marks.Icon(Place.All(-wreathReach), "tier-3-figure");

    long hero;
    int level;

    public UIClickable button => Get<UIClickable>()!;

    public static SceneObject Build(HeroUpgradeTypeEnum kind, RectTransform place, Action press)
    {
        var slot = new SlotToken { kind = kind, m_RedPointTip = Marks.News(new() { SizeDelta = new(44), AnchoredPosition = new(46, 46) }) };
        var control = Controls.Upgrade(kind.ToString(), place, press);
        var content = control.Child("Face/Content")!;
        foreach (var (i, part) in slot.tier.Index())
        {
            part.CatchesPointer = false;
            var layer = new SceneObject("Tier", Place.All(i == 2 ? -wreathReach : 0)) { part };
            content.Add(layer);
            layer.SiblingIndex = i == 0 ? 0 : 1 + i;    // the sign stands between them
        }
        content.Add(slot.empty = Marks.DashedRing(new() { SizeDelta = new(size * 0.62f) }));
        content.Add(slot.decorateObj);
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
        var (picture, isMark, level) = kind switch
        {
            HeroUpgradeTypeEnum.Attack => (AttributeInfo.attackSprite, true, hero.attackLevel),
            HeroUpgradeTypeEnum.Hp => (AttributeInfo.hpSprite, true, hero.hpLevel),
            HeroUpgradeTypeEnum.Class => (TierOf(hero).icons?.ElementAtOrDefault(1) ?? "helmet", true, hero.classJob == Proto.HeroClass.MILITIA
                ? 0 : hero.classLevel),
            HeroUpgradeTypeEnum.Skill => (PictureOf(SuperUpgradesManager.SkillOf(hero)), false, hero.skill?.level ?? 0),
            _ => (hero.equip?.icon ?? "plus", hero.equip is null, hero.equip?.level ?? 0),
        };
        var token = Get<MaskedSprite>()!;
        token.Show(picture, isMark, level);
        empty.Active = kind == HeroUpgradeTypeEnum.Skill && hero.classJob == Proto.HeroClass.MILITIA;
        token.strength = empty.Active ? 0 : kind == HeroUpgradeTypeEnum.Skill && level == 0 ? paleness : 1;
        ShowTier(TierOf(hero));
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

    /// <summary>
    /// The pictures for the hero's level here: ground, sign, rim, and a wreath for the best. None where nobody has drawn any.
    /// </summary>
    (IReadOnlyList<string>? icons, int figure) TierOf(HarbingerData hero) => kind switch
    {
        HeroUpgradeTypeEnum.Attack when Proto.AttributeLevelInfo.Instance.Find(hero.attackLevel) is { } row =>
            (row.AttackIcon, row.IsShowFigure),
        HeroUpgradeTypeEnum.Hp when Proto.AttributeLevelInfo.Instance.Find(hero.hpLevel) is { } row => (row.HpIcon, row.IsShowFigure),
        HeroUpgradeTypeEnum.Class when hero.classJob != Proto.HeroClass.MILITIA
            && Lessons.LevelOf((int)hero.classJob, hero.classLevel) is { } row => (row.Icon, row.IsShowFigure),
        _ => default,
    };

    void ShowTier((IReadOnlyList<string>? icons, int figure) shown)
    {
        decorateObj.Active = shown.figure != 0;
        string?[] layers = [shown.icons?[0], shown.icons?[2], shown.icons?.ElementAtOrDefault(3)];
        foreach (var (part, picture) in tier.Zip(layers))
        {
            part.Object.Active = picture is not null;
            if (picture is not null) part.Sprite = Pictures.Named(picture);
        }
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
