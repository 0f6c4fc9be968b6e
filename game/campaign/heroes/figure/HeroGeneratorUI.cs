namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>
/// Holds the figures of heroes, and the sheet that their pictures share. Figures that only a battle needs go with its island.
/// </summary>
public sealed class HeroGeneratorUI : Singleton<HeroGeneratorUI>, IslandGameplayManager.IWipeIsland
{
    const float farApart = 6;

    /// <summary>Returns the figure from which all others are copied. It is made at the first call, since that takes a while.</summary>
    public Func<MonoHero> monoHeroPrefab = null!;

    /// <summary>Makes a new figure below this object.</summary>
    public MonoHero CreateFigure()
    {
        var figure = monoHeroPrefab().Object.Clone().Get<MonoHero>()!;
        Adopt(figure);
        return figure;
    }

    /// <summary>Takes over a figure that was made elsewhere.</summary>
    public void Adopt(MonoHero figure)
    {
        Object.Add(figure.Object);
        figure.Transform.Position -= new Vector3(0, farApart * Object.Children.Count, 0);
    }

    public void OnWipe(Island island)
    {
        foreach (var figure in AllBelow<MonoHero>(inactive: true)) figure.Object.Destroy();
    }
}
