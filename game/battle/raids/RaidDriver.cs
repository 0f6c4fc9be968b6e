namespace Varnhold.Skerrywar;

/// <summary>Lets the clock of an island's raid run while there is a battle, and sounds a horn for each wave.</summary>
/// <remarks>It stands below the state for the battle.</remarks>
public sealed class RaidDriver : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    static readonly AudioEventReference startMusic = "Mus/StartWave", waveHorn = "Mus/Horn", lastMusic = "Mus/LastWave";

    /// <summary>Seconds for which the player is told that no more ships will come.</summary>
    const float noticeSeconds = 1.5f;

    readonly WeakRef<Raid> raid = new();
    IslandGameplayManager manager = null!;

    /// <summary>Whether the horn for the start sounds in the next frame.</summary>
    bool startCuePending;

    public void OnAwake(IslandGameplayManager manager)
    {
        this.manager = manager;
        manager.islandStateTree.playState.Deactivated += StopMusic;
    }

    /// <summary>What ends a battle has music of its own.</summary>
    void StopMusic()
    {
        foreach (var horn in (ReadOnlySpan<AudioEventReference>)[startMusic, waveHorn, lastMusic]) Stop(horn);
        foreach (var wave in raid.Target?.waves ?? []) Stop(wave.waveSound);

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
        if (wave == 0) startCuePending = true;
        else if (wave < current.LastWaveIndex) Sound(waveHorn, wave);
        else
        {
            Sound(lastMusic, wave);
            manager.islandUINotificationManager?.Show("UI/GAMEPLAY/WAVES/FINAL",
                UI.IslandUINotification.NotificationKind.WaveIncoming, noticeSeconds);
        }
    }

    /// <summary>Lets a horn be heard from the wave's first ship, so that one knows where to look.</summary>
    void Sound(AudioEventReference horn, int wave) => AudioEventWrapper.PostEvent(horn, raid.Target?.waves[wave].landings[0].ship);
}
