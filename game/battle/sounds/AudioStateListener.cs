namespace Varnhold.Skerrywar;

/// <summary>
/// Starts and stops the music of the menu, the first notes on an island, sea and gulls, and what is heard when a battle is over.
/// </summary>
public sealed class AudioStateListener : Singleton<AudioStateListener>
{
    const string menuMusic = "Mus/Menu", seagulls = "Amb/Seagulls", ocean = "Amb/Ocean", wind = "Amb/Wind";

    protected override void OnStart()
    {
        if (!Stack.HasInstance) return;
        var menu = Stack.Instance.menuState;
        menu.Activated += StartMenuMusic;
        menu.Deactivated += () => Stop(menuMusic);
        if (menu.IsActive) StartMenuMusic();
    }

    static void StartMenuMusic()
    {
        Play(menuMusic);
        Sounds.SetParameter(menuMusic, "ExitGame", 1);
    }

    /// <summary>Listens to the states of a battle scene. Called for each one that wakes.</summary>
    public void RegisterIslandStates(IslandGameplayManager manager)
    {
        var states = manager.islandStateTree;
        states.startGameState.Activated += () => Play("Mus/StartGame", seagulls, ocean);
        states.battleState.Activated += () => Stop(seagulls);
        states.endOfLevelState.Activated += () => Stop(ocean, wind);
        if (manager.GetBelow<EndOfLevel>(inactive: true) is { } end) end.LevelEnded += (_, result) => PlayResult(result);
        states.islandState.Deactivated += () => Stop(seagulls, ocean, wind);
    }

    static void PlayResult(LevelResult result) => Play(result switch
    {
        LevelResult.Won => "Mus/LevelWon",
        LevelResult.Wiped or LevelResult.Fled => "Mus/LevelLost",
        _ => throw new NotImplementedException($"Unhandled end of level condition ({result})"),
    });

    static void Play(params ReadOnlySpan<string> events)
    {
        foreach (var name in events) AudioEventWrapper.PostEvent(name);
    }

    static void Stop(params ReadOnlySpan<string> events)
    {
        foreach (var name in events) AudioEventWrapper.PostEvent(name, action: AudioAction.Stop);
    }
}
