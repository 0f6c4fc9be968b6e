namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Knows what figures are copied from, and holds those that were not made together with their campaign.</summary>
public sealed class HeroGeneratorUI : Singleton<HeroGeneratorUI>
{
    const float farApart = 6;

    /// <summary>Returns the figure from which all others are copied. It is made at the first call, since that takes a while.</summary>
    public Func<MonoHero> monoHeroPrefab = null!;

    protected override void OnStart() => MonoHero.PrewarmPools();

    /// <summary>Makes a new figure below this object.</summary>
    public MonoHero CreateFigure()
    {
        var figure = monoHeroPrefab().Object.Clone(Object).Get<MonoHero>()!;
        figure.Transform.Position -= new Vector3(0, farApart * Object.Children.Count, 0);
        return figure;
    }
}
