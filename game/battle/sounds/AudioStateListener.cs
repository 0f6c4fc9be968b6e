using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>
/// Starts and stops the music of the menu, the first notes on an island, sea and gulls, and what is heard when a battle is over.
/// </summary>
public sealed class AudioStateListener : Singleton<AudioStateListener>
{
    const string menuMusic = "Mus/Menu", firstNotes = "Mus/StartGame", defeat = "Mus/LevelLost";
    const string seagulls = "Amb/Seagulls", blackbird = "Amb/Blackbird", ocean = "Amb/Ocean", wind = "Amb/Wind";

    /// <summary>What is heard of the land itself, in the order of <see cref="Season"/>. By night crickets take their place.</summary>
    static readonly string[] lands = ["Amb/Winter", "Amb/Spring", "Amb/Summer", "Amb/Autumn"];

    /// <summary>What leads up to a battle. It is over once there is one, or once the player has left.</summary>
    static readonly string[] overtures = [firstNotes, "Mus/VeteranMusic", "Mus/EliteMusic"];

    /// <summary>Gulls are always there; on a spring morning they are quiet for once, and a blackbird sings.</summary>
    static string Birds =>
        EnvironmentManager.Instance is { year.season: Season.Spring, day.dayPhase: DayPhase.Morning } ? blackbird : seagulls;

    static bool IsNight => EnvironmentManager.Instance.day.dayPhase == DayPhase.Night;

    protected override void OnStart()
    {
        if (!Stack.HasInstance) return;
        var menu = Stack.Instance.menuState;
        menu.Activated += StartMenuMusic;
        menu.Deactivated += () =>
        {
            Stop(menuMusic);
            if (!Stack.Instance.islandState.IsActive) Stop(ocean);    // a film leads right to an island, whose sea is heard already
        };
        if (menu.IsActive) StartMenuMusic();
    }

    static void StartMenuMusic()
    {
        Play(menuMusic, ocean);
        Sounds.SetParameter(menuMusic, "ExitGame", 1);
    }

    /// <summary>Listens to the states of a battle scene. Called for each one that wakes.</summary>
    public void RegisterIslandStates(IslandGameplayManager manager)
    {
        var states = manager.islandStateTree;
        states.startGameState.Activated += () =>
        {
            Play(firstNotes, Birds, ocean);
            Sounds.SetParameter(seagulls, "Night", IsNight ? 1 : 0);
            if (!IsNight) Play(lands[(int)EnvironmentManager.Instance.year.season]);
        };
        states.battleState.Activated += () => Stop([seagulls, blackbird, .. overtures]);
        states.endOfLevelState.Activated += () => Stop([ocean, wind, .. lands]);
        if (manager.GetBelow<EndOfLevel>(inactive: true) is { } end) end.LevelEnded += (_, result) => PlayResult(result);
        states.islandState.Deactivated += () => Stop([seagulls, blackbird, ocean, wind, defeat, "Mus/Ready", .. overtures, .. lands]);
    }

    static void PlayResult(LevelResult result) => Play(result switch
    {
        LevelResult.Won => "Mus/LevelWon",
        LevelResult.Wiped or LevelResult.Fled => defeat,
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
