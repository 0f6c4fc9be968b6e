namespace Varnhold.Skerrywar;

/// <summary>How hard everybody strikes. A usual soldier has a health of 1.</summary>
static class Strengths
{
    const int levels = 9;

    /// <summary>What a level adds, as a share of the first.</summary>
    const float growth = 0.06f;

    public static readonly AttackSettings[] spear = [.. Grown(static factor => new AttackSettings(0.5f * factor, 1.6f, 0, 0.5f))];

    public static Swordsman Sword(float damage = 0.4f, float knockback = 1.2f, float stun = 0.5f) => new()
    {
        damageByLevel = [.. Grown(factor => damage * factor)], knockbackByLevel = [.. Grown(factor => knockback * factor)], stunByLevel = [.. Grown(_ => stun)],
    };

    static IEnumerable<T> Grown<T>(Func<float, T> of) => Enumerable.Range(0, levels).Select(level => of(1 + growth * level));
}
