namespace Varnhold.Skerrywar;

/// <summary>Holds the placed modules.</summary>
public sealed class ModuleContainer : IslandComponent, IIslandProcessor
{
    /// <summary>Where a ring of standing stones is, from which one can sail on after a defeat.</summary>
    public Vector3? checkpoint { get; private set; }

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        foreach (var domino in wave.dominos)
            if (domino.placement.sets.Exists(static set => set.cachedName == "Checkpoint")) checkpoint = domino.ToIsland(wave).Translation;
        return wave.Place(Transform);
    }
}
