namespace Varnhold.Skerrywar;

/// <summary>Softens the hits that a soldier takes. The better his squad is trained, the more it helps.</summary>
public sealed class Armor : AgentComponent, IAttackResponder
{
    /// <summary>The level of the squad to which the first of <see cref="armorLevels"/> belongs.</summary>
    public int baseClassLevel = 1;

    /// <summary>For each level, the number that damage is divided by.</summary>
    public float[] armorLevels = [0.7f, 0.75f, 0.8f, 0.9f, 0.95f, 1, 1.1f, 1.167f, 1.233f, 1.3f];

    /// <summary>Share of the damage that the armour takes off missiles, and off everything else.</summary>
    public float shootableArmor, meleeArmor;

    /// <summary>How often a hit misses the soldier, and how often it strikes back at the attacker, 0 to 1.</summary>
    public float evadeRate, returnRate;

    protected override void Setup()
    {
        if (Get<Swordsman>() is { } swordsman) baseClassLevel = swordsman.firstLevel;
        if (Get<Archery>() is { } archery) baseClassLevel = archery.firstLevel;
        if (Get<Spear>() is { } spear) baseClassLevel = spear.firstLevel;
    }

    public void ModifyAttack(ref Attack attack)
    {
        if (evadeRate > 0 && Chance.Main.Float() < evadeRate)
        {
            attack.damage = 0;
            return;
        }
        attack.damage /= armorLevels.ClampedAt(GetSquad()!.level - baseClassLevel);
        if (attack.attacker is not { } attacker) return;
        attack.damage *= Math.Max(0, 1 - (attack.source is Shootable ? shootableArmor : meleeArmor));
        if (returnRate > 0 && attack.source is not Armor && Chance.Main.Float() < returnRate)
            attacker.DealDamage(new(attack.damage, 1, 0, 0, -attack.direction, attack.position, this, GetSquad(), "", effect: null));
    }
}
