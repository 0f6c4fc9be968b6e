using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A hero written by hand, to try islands and battles with somebody whom no player has.</summary>
public sealed class HeroPreviewDefinition
{
    const int seed = 1;

    string _name = "";

    public HeroUpgradeDefinitionWithLevel itemUpgradeDefinition;
    public HeroUpgradeDefinition? traitUpgradeDefinition;

    /// <summary>The hero's skill, whose levels count from 1 here.</summary>
    public HeroUpgradeDefinitionWithLevel skillDefinition;

    public List<HeroUpgradeDefinition> hiddenTraits = [];
    public int HpLevel = 1, AttackLevel = 1, ClassLevel = 1;
    public HeroClass ClassType;
    public int Vitality = 1200;

    /// <summary>
    /// Whether the player has watched a film for him. Then he fights better, by so many per mille in place of the usual 1000.
    /// </summary>
    public bool WatchAd;

    public int AdAttack = 2000;

    /// <summary>The hero's name, which is drawn once if nobody gave him one.</summary>
    public string name
    {
        get => _name.Length > 0 ? _name : _name = DrawName();
        set => _name = value;
    }

    static string DrawName()
    {
        string[] names = [.. HeroNameLists.maleNames, .. HeroNameLists.femaleNames];
        return names.Length == 0 ? "unknown" : names[Chance.Main.Int(Math.Max(1, names.Length - 1))];
    }

    public HeroDefinition CreatePreviewHero()
    {
        DropWrongChoices();
        var hero = new HeroDefinition(seed)
        {
            color = Colour.FromHsv(Chance.Main.Float(), 0.4f, 0.8f), nameTerm = name, recruited = true, battleVitality = Vitality,
            voice = Assets.All<HeroVoice>().ToList().WeightedRandom(static _ => 1),
            harbinger = ClassType == HeroClass.INVALID ? null : HarbingerData.Build(new()
            {
                Uuid = seed, ConfigId = seed, StageType = (int)ClassType, StageLevel = ClassLevel, HpLevel = HpLevel,
                AttackLevel = AttackLevel, Morale = Vitality,
            }),
        };
        var classUpgrade = HeroUpgrades.Find(HeroUpgradeTypeEnum.Class, (int)ClassType);
        hero.monoHero = HeroGeneratorUI.Instance.CreateFigure();
        hero.monoHero.Setup(hero, seed);
        hero.SetUpgrades(isRecruited: true, traitUpgradeDefinition, classUpgrade is null ? default : new(classUpgrade, ClassLevel),
            itemUpgradeDefinition);
        hero.SetSkillUpgrade(skillDefinition.def, skillDefinition.level - 1);
        foreach (var trait in hiddenTraits)
            if (trait.ConfigId != hero.traitUpgrade?.definition.ConfigId) hero.SetExtraUpgrade(trait, 0);

        var (attack, hp) = (AttributeLevelInfo.Instance.Find(AttackLevel)!, AttributeLevelInfo.Instance.Find(HpLevel)!);
        var classes = ClassLevelInfo.Instance.Find(ClassLevel)!;
        var mood = VitalityInfo.Of(Math.Min(Vitality, HarbingerData.GetMaxVitality()))!;
        var film = WatchAd ? AdAttack : Protocol.Growth.usualAttack;
        hero.attackMultiplier = (1 + attack.AttackAdd / 1000f + classes.AttackAdd / 1000f) * ((mood.AttackAdd + film) / 1000f);
        hero.hpMultiplier = 1 + hp.HpAdd / 1000f + classes.HpAdd / 1000f;
        return hero;
    }

    void DropWrongChoices()
    {
        if (traitUpgradeDefinition is not null and not { typeEnum: HeroUpgradeTypeEnum.Trait })
        {
            LoggerHelper.Error("Select Trait is Not Trait Type Update");
            traitUpgradeDefinition = null;
        }
        if (itemUpgradeDefinition.def is not null and not { typeEnum: HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable })
        {
            LoggerHelper.Error("Select Item is Not Item Type Update");
            itemUpgradeDefinition = default;
        }
    }
}
