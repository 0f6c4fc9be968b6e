namespace Varnhold.Skerrywar;

/// <summary>Holds the placed modules.</summary>
public sealed class ModuleContainer : IslandComponent, IIslandProcessor
{
    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave) => wave.Place(Transform);
}
