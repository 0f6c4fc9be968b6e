namespace Varnhold.Skerrywar;

/// <summary>The kinds of upgrades that a hero can have.</summary>
public enum HeroUpgradeTypeEnum { Item, Class, Skill, Consumable, Trait, Hp, Attack }
