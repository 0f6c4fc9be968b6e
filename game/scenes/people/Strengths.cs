namespace Varnhold.Skerrywar;

/// <summary>How much harm somebody bears, how fast he walks, and what one of his blows does.</summary>
/// <param name="Footing">How much stun it takes to knock him down, compared with a usual soldier of his size.</param>
readonly record struct Strength(float Health, float Speed, float Damage, float Knockback, float Stun, float Footing = 1)
{
    public void ApplyTo(Agent agent)
    {
        (agent.maxHealth, agent.baseSpeed) = (Health, Speed);
        agent.Get<Stun>()!.stunMultiplier = 1 / Footing;
    }

    /// <summary>The blow at each level of a squad.</summary>
    public AttackSettings[] Blows()
    {
        var (damage, knockback, stun) = (Damage, Knockback, Stun);
        return [.. Strengths.Grown(factor => new AttackSettings(damage * factor, knockback, 0, stun))];
    }

    public Swordsman Sword()
    {
        var blows = Blows();
        return new()
        {
            damageByLevel = Array.ConvertAll(blows, static b => b.damage),
            knockbackByLevel = Array.ConvertAll(blows, static b => b.knockback),
            stunByLevel = Array.ConvertAll(blows, static b => b.stun),
        };
    }
}

/// <summary>
/// How strong each kind of soldiers and raiders is. A usual soldier has a health of 1. A raider who costs as much as four others in the
/// plan of a raid is worth four of them in a fight: <c>bench -- fights</c> tells whether that holds.
/// </summary>
static class Strengths
{
    const int levels = 9;

    /// <summary>What each level adds, as a share of the strength at the first.</summary>
    const float growth = 0.06f;

    /// <summary>Seconds between two stabs of a spear.</summary>
    public const float spearRecharge = 0.4f;

    public static Strength Of(SoldierKind kind) => kind switch
    {
        SoldierKind.militia => new(0.8f, 2, 0.28f, 1, 0.4f),
        SoldierKind.spearman => new(1.1f, 1.9f, 0.45f, 2.3f, 1.8f),
        SoldierKind.archer => new(0.8f, 2, 0, 0, 0),
        SoldierKind.shieldbearer => new(1, 2, 0.38f, 1.2f, 0.5f),
        _ => new(1, 2, 0.4f, 1.2f, 0.5f),
    };

    /// <summary>
    /// The strength of a kind of raiders. An untrained squad wears so little that each of their blows does half as much again, see
    /// <see cref="Armor"/>.
    /// </summary>
    public static Strength Of(VikingType kind) => kind switch
    {
        VikingType.SwordShield => new(1.6f, 1.9f, 0.46f, 1.2f, 0.5f, 5),
        VikingType.Archer => new(2.2f, 2, 0, 0, 0),
        VikingType.Tank => new(29, 1.5f, 0.7f, 4, 1.5f),
        VikingType.AxeThrower => new(5.5f, 2.1f, 0.5f, 1.2f, 0.5f, 4),
        VikingType.TankArcher => new(22, 1.4f, 0, 0, 0),
        VikingType.Twohanded => new(7, 1.9f, 0.72f, 2.4f, 0.9f, 10),
        VikingType.Beserker => new(3, 2.5f, 0.36f, 1.2f, 0.5f, 6),
        _ => new(1, 2, 0.28f, 1.2f, 0.5f),
    };

    /// <summary>A berserker's blow at all around him where he lands.</summary>
    public static readonly AttackSettings leap = new(0.5f, 2, 0, 1.6f);

    /// <summary>Arrows of the player's archers: two of them kill. One in three misses a man who stands far away.</summary>
    public static readonly ArcherySettings[] archer = [.. Grown(static factor =>
        new ArcherySettings(new(0.7f * factor, 0.9f, 0, 0.3f), cooldown: 1.7f, spread: 0.04f, holdTime: 0.5f))];

    public static readonly ArcherySettings[] raiderArcher = [.. Grown(static factor =>
        new ArcherySettings(new(0.68f * factor, 0.8f, 0, 0.25f), cooldown: 1.8f, spread: 0.05f, holdTime: 0.6f))];

    /// <summary>Arrows of the raiders' great bows: one kills the first man whom it meets, and hurts those behind him.</summary>
    public static readonly ArcherySettings[] tankArcher = [.. Grown(static factor =>
        new ArcherySettings(new(1.4f * factor, 3, 0, 1), cooldown: 1.9f, spread: 0.03f, holdTime: 0.7f))];

    /// <summary>A thrown axe kills an untrained man, if no shield is in its way.</summary>
    public static readonly AttackSettings thrownAxe = new(0.8f, 1.8f, 0, 0.8f);

    public static IEnumerable<T> Grown<T>(Func<float, T> of) => Enumerable.Range(0, levels).Select(level => of(1 + growth * level));
}
