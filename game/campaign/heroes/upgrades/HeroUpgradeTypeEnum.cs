namespace Varnhold.Skerrywar;

/// <summary>What kind of thing makes a hero better.</summary>
public enum HeroUpgradeTypeEnum { Item, Class, Skill, Consumable, Trait, Hp, Attack }
