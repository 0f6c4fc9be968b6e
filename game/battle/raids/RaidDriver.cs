namespace Varnhold.Skerrywar;

/// <summary>Lets the clock of an island's raid run while there is a battle, and sounds a horn for each wave.</summary>
/// <remarks>It stands below the state for the battle.</remarks>
public sealed class RaidDriver : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    static readonly AudioEventReference startMusic = "Mus/StartWave", waveHorn = "Mus/Horn", lastMusic = "Mus/LastWave";

    /// <summary>Heard when the last ships are on their way.</summary>
    public event Action? onLastWave;

    readonly WeakRef<Raid> raid = new();

    /// <summary>Whether the horn for the start sounds in the next frame.</summary>
    bool startCuePending;

    public void OnAwake(IslandGameplayManager manager) => manager.islandStateTree.playState.Deactivated +=
        static () => AudioEventWrapper.PostEvent(startMusic, action: AudioAction.Stop);

    public void OnSetup(Island island) => (raid.Target, startCuePending) = (island.raid, false);

    public void OnWipe(Island island) => (raid.Target, startCuePending) = (null, false);

    protected override void OnUpdate()
    {
        if (startCuePending) AudioEventWrapper.PostEvent(startMusic);
        startCuePending = false;
        if (raid.Target is not { } current || current.island is { raidsPaused: true } || !current.TickWaves()) return;
        var wave = current.LatestStartedWaveIndex;
        if (wave == 0) startCuePending = true;
        else if (wave < current.LastWaveIndex) AudioEventWrapper.PostEvent(waveHorn);
        else
        {
            AudioEventWrapper.PostEvent(lastMusic);
            onLastWave?.Invoke();
        }
    }
}
