using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Makes a hero and his soldiers better or worse at what they can do anyway.</summary>
public sealed class HeroTraitStatsModifier : SquadUpgradeDefinition
{
    static readonly AttackSettings same = new(1, 1, 1, 1);

    /// <summary>The class whose weapon alone it makes better; null if everybody has use for it.</summary>
    public HeroClass? job;

    // Factors on the values of the hero and his soldiers

    public float speedModifier = 1, armorMultiplier = 1;
    public AttackSettings swordsmanAttackMultiplier = same, spearAttackMultiplier = same;
    public ArcherySettings archerySettingsMultiplier = new(same, cooldown: 1, spread: 1, holdTime: 1);

    /// <summary>Added to the values of their armour: see <see cref="Armor"/>.</summary>
    public float extraShootableArmor, extraMeeleArmor, evadeRate, returnRate;

    /// <summary>The flights of the archers' arrows, in place of the usual ones.</summary>
    public TrajectoryUtility? trajectory;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        ModifyStats(squad.HeroAgent!);
    }

    public override void ApplyToFigure(MonoHero figure, int level) => Follow(figure, ModifyStats);

    /// <summary>Changes one soldier's values. Tables are shared by all soldiers of a kind, so he gets his own.</summary>
    void ModifyStats(Agent agent)
    {
        agent.baseSpeed *= speedModifier;
        if (agent.Get<Armor>() is { } armor)
        {
            armor.armorLevels = armor.armorLevels.Times(armorMultiplier);
            armor.shootableArmor += extraShootableArmor;
            armor.meleeArmor += extraMeeleArmor;
            armor.evadeRate += evadeRate;
            armor.returnRate += returnRate;
        }
        if (agent.Get<Swordsman>() is { } sword)
        {
            sword.damageByLevel = sword.damageByLevel.Times(swordsmanAttackMultiplier.damage);
            sword.knockbackByLevel = sword.knockbackByLevel.Times(swordsmanAttackMultiplier.knockback);
            sword.stunByLevel = sword.stunByLevel.Times(swordsmanAttackMultiplier.stun);
        }
        if (agent.Get<Archery>() is { } archery)
        {
            var by = archerySettingsMultiplier;
            archery.settingsByLevel = Array.ConvertAll(archery.settingsByLevel, own => new ArcherySettings(
                AttackSettings.Product(own.attackSettings, by.attackSettings),
                own.cooldown * by.cooldown, own.spread * by.spread, own.holdTime * by.holdTime));
            if (trajectory is not null) archery.trajectoryCalculator = trajectory;
        }
        if (agent.Get<Spear>() is { } spear) spear.attackSettings = spear.attackSettings.Times(spearAttackMultiplier);
    }
}
