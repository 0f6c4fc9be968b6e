using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>Sets the hour and season of an island's level before anything there is baked in their light.</summary>
public sealed class Daylight : IslandComponent, IIslandFirstEnter, IIslandEnter
{
    static readonly TimeOfDay hours = new();

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island) => Shine(island);

    public IEnumerator<GenInfo> OnIslandEnter(Island island) => Shine(island);

    static IEnumerator<GenInfo> Shine(Island island)
    {
        if (island.levelNode.levelState.sceneSetting is { } setting) Shine(setting);
        yield return new("Daylight");
    }

    /// <summary>
    /// Shows everything in the light of a setting and in the weather that it begins with.
    /// In a battle the <see cref="EnvironmentManager"/> goes on from there.
    /// </summary>
    public static void Shine(SceneSetting setting)
    {
        Shader.Globals.Set("_Saturation", hours.SaturationAt(setting.dayTime));
        WorldWeather.Publish(setting.weather ?? default);
        EnvironmentManager.Publish(setting);
        hours.ApplyLighting(setting);
    }
}
