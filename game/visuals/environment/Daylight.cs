namespace Varnhold.Skerrywar;

/// <summary>Brings the hour and season of an island's level before anything there is baked in their light.</summary>
public sealed class Daylight : IslandComponent, IIslandFirstEnter, IIslandEnter
{
    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island) => Shine(island);

    public IEnumerator<GenInfo> OnIslandEnter(Island island) => Shine(island);

    static IEnumerator<GenInfo> Shine(Island island)
    {
        if (island.levelNode.levelState.levelTopology?.levelSetting.sceneSetting is { } setting) setting.mood.Apply(setting.clouds);
        yield return new("Daylight");
    }
}
