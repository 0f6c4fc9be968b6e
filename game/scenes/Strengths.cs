namespace Varnhold.Skerrywar;

/// <summary>How hard everybody strikes. A usual soldier has a health of 1.</summary>
static class Strengths
{
    const int levels = 9;

    /// <summary>What a level adds, as a share of the first.</summary>
    const float growth = 0.06f;

    public static readonly AttackSettings[] spear = [.. Grown(static factor => new AttackSettings(0.5f * factor, 1.6f, 0, 0.5f))];

    /// <summary>Two or three arrows kill. One in three misses a man who stands far away.</summary>
    public static readonly ArcherySettings[] archer = [.. Grown(static factor => new ArcherySettings(new(0.42f * factor, 0.9f, 0, 0.3f), cooldown: 2.2f, spread: 0.045f, holdTime: 0.6f))];

    public static readonly ArcherySettings[] raiderArcher = [.. Grown(static factor => new ArcherySettings(new(0.34f * factor, 0.8f, 0, 0.25f), cooldown: 2.8f, spread: 0.06f, holdTime: 0.8f))];

    /// <summary>One arrow kills the first whom it meets, and hurts those behind him.</summary>
    public static readonly ArcherySettings[] tankArcher = [.. Grown(static factor => new ArcherySettings(new(1.1f * factor, 3, 0, 1), cooldown: 4.5f, spread: 0.03f, holdTime: 1.2f))];

    public static readonly AttackSettings thrownAxe = new(0.75f, 1.8f, 0, 0.8f);

    public static Swordsman Sword(float damage = 0.4f, float knockback = 1.2f, float stun = 0.5f) => new()
    {
        damageByLevel = [.. Grown(factor => damage * factor)], knockbackByLevel = [.. Grown(factor => knockback * factor)], stunByLevel = [.. Grown(_ => stun)],
    };

    static IEnumerable<T> Grown<T>(Func<float, T> of) => Enumerable.Range(0, levels).Select(level => of(1 + growth * level));
}
