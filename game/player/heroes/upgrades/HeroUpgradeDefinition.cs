namespace Varnhold.Skerrywar;

/// <summary>Something that makes a hero better: gear, a class, a skill, a trait. It works through the methods below.</summary>
[DumpAsText]
public class HeroUpgradeDefinition : DataAsset
{
    /// <param name="cost">Price in coins.</param>
    /// <param name="description">A term, as is the next one, which is shown before the purchase.</param>
    public readonly record struct Level(int cost, string description = "", string prepurchaseDescription = "");

    public enum UnlockValue { Normal, High, Negative }

    static readonly AudioEventReference defaultPurchaseAudioId = "UI/Upgrade/Ability";

    /// <summary>The upgrade's number in the tables.</summary>
    public int ConfigId = -1;

    /// <summary>Number of the class, if the upgrade is one.</summary>
    public int type;

    public HeroUpgradeType upgradeType = null!;
    public Sprite? infoSprite;
    public UnlockValue unlockValue;

    // Terms
    public string nameTerm = "", shortDescription = "";

    public bool affectsPortrait;

    /// <summary>The levels; the first one has the number 0.</summary>
    public Level[] levels = [new(0)];

    /// <summary>Heard when the upgrade is bought. Without a name of its own it is the usual sound.</summary>
    public AudioEventReference purchaseAudioId = AudioEventReference.none;

    public HeroUpgradeDefinition? prerequisite;

    /// <summary>The ability that the squad gets with the upgrade.</summary>
    public SceneObject? AbilityPrefab;

    public string uniqueId => Name;

    public HeroUpgradeTypeEnum typeEnum => upgradeType.typeEnum;

    public bool canBeStartingItem => upgradeType.canBeStartItem;

    public int numLevels => levels.Length;

    public string descriptionTerm => levels[0].description;

    public string dbgName => LocalizationHelpers.Translate(nameTerm);

    public AudioEventReference uiPurchaseAudioId => purchaseAudioId.name.Length > 0 ? purchaseAudioId : defaultPurchaseAudioId;

    /// <summary>The upgrade's picture. A rune stands for what has none of its own.</summary>
    public Sprite icon =>
        infoSprite ?? AbilityPrefab?.GetBelow<IPictured>(inactive: true)?.picture ?? Pictures.Named("rune");

    public int CostAt(int level) => levels[level].cost;

    public string DescriptionAt(int level) => levels[level].description;

    /// <summary>Whether the hero can have the upgrade. He has at most one of each type.</summary>
    public bool IsAvailableTo(HeroDefinition hero) =>
        hero.IsAlive && (prerequisite is null || hero.HasUpgrade(prerequisite))
        && hero.allUpgrades.TrueForAll(owned => owned.definition.upgradeType != upgradeType || owned.definition == this);

    /// <summary>Whether the hero can buy a level. Levels are bought one after the other.</summary>
    public virtual bool CanPurchaseLevel(HeroDefinition hero, int level) =>
        level < numLevels && level == hero.GetUpgradeLevel(this) + 1 && IsAvailableTo(hero);

    /// <summary>Changes the hero's looks.</summary>
    public virtual void ApplyToFigure(MonoHero figure, int level) { }

    /// <summary>Changes the hero's squad as it comes into play.</summary>
    public virtual void ApplyToSquad(IHeroSquad squad, int level)
    {
        if (AbilityPrefab is not null) squad.AddAbility(AbilityPrefab, level);
    }

    /// <summary>Changes the hero himself.</summary>
    public virtual void ApplyToRecord(HeroDefinition hero, int level) { }

    /// <summary>Changes values that hold for all of the hero's upgrades, such as their prices.</summary>
    public virtual void ApplyRecordModifiers(HeroDefinition hero, int level) { }

    public override string ToString() => dbgName;
}
