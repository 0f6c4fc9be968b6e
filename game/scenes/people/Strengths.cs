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
/// How strong each kind of soldiers is, and what missiles do. A usual soldier has a health of 1. Raiders: see <see cref="RaiderNumbers"/>.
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
