using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>What the wind carries over an island: petals in spring, seeds in summer, leaves in autumn.</summary>
public sealed class DriftingLeaves : IslandComponent, IIslandEnter
{
    public ParticleEffect particles = null!;

    /// <summary>The colours for each season, from winter on. In a season without colours nothing flies.</summary>
    public Gradient?[] colours = [];

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        var year = island.levelNode.levelState.sceneSetting?.year ?? 0;
        var colour = colours[MonthlyProbability.SeasonOfMonth((int)new Year(year).month)];
        particles.Shape = EmitShape.Box(island.size with { Y = 0.6f });
        particles.Colours = colour;
        particles.Object.Active = colour is not null;
        yield return new("Drifting leaves");
    }
}
