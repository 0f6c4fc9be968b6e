namespace Varnhold.Skerrywar;

/// <summary>A hero as the campaign and a battle know him.</summary>
public sealed class HeroDefinition(int id)
{
    public readonly int id = id;

    /// <summary>His squad wears it.</summary>
    public Colour color = Colour.Black;

    public MonoHero? monoHero;

    /// <summary>On what his soldiers deal and bear.</summary>
    public float attackMultiplier = 1, hpMultiplier = 1;
}
