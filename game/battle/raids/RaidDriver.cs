namespace Varnhold.Skerrywar;

/// <summary>Lets the clock of an island's raid run while there is a battle, and sounds a horn for each wave.</summary>
/// <remarks>It stands below the state for the battle.</remarks>
public sealed class RaidDriver : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    static readonly AudioEventReference startMusic = "Mus/StartWave", waveHorn = "Mus/Horn", lastMusic = "Mus/LastWave";

    /// <summary>Heard when the first ships are on their way, and the last ones.</summary>
    public event Action? onFirstWave, onLastWave;

    readonly WeakRef<Raid> raid = new();

    /// <summary>Whether the horn for the start sounds in the next frame.</summary>
    bool startCuePending;

    public void OnAwake(IslandGameplayManager manager) => manager.islandStateTree.playState.Deactivated += StopMusic;

    /// <summary>What ends a battle has music of its own.</summary>
    void StopMusic()
    {
        foreach (var horn in (ReadOnlySpan<AudioEventReference>)[startMusic, waveHorn, lastMusic]) Stop(horn);
        foreach (var wave in raid.Target?.waves ?? []) wave.StopMusic();

        static void Stop(AudioEventReference music) => AudioEventWrapper.PostEvent(music, action: AudioAction.Stop);
    }

    public void OnSetup(Island island) => (raid.Target, startCuePending) = (island.raid, false);

    public void OnWipe(Island island) => (raid.Target, startCuePending) = (null, false);

    protected override void OnUpdate()
    {
        if (startCuePending) Sound(startMusic, wave: 0);
        startCuePending = false;
        if (raid.Target is not { } current || current.island is { raidsPaused: true } || !current.TickWaves()) return;
        var wave = current.LatestStartedWaveIndex;
        if (wave == 0)
        {
            startCuePending = true;
            onFirstWave?.Invoke();
        }
        else if (wave < current.LastWaveIndex) Sound(waveHorn, wave);
        else
        {
            Sound(lastMusic, wave);
            onLastWave?.Invoke();
        }
    }

    /// <summary>Lets a horn be heard from the wave's first ship, so that one knows where to look.</summary>
    void Sound(AudioEventReference horn, int wave) => AudioEventWrapper.PostEvent(horn, raid.Target?.waves[wave].landings[0].ship);
}
