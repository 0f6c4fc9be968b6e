using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Battle;

public sealed class IslandSoundTests : Engine.Sound.SoundTest
{
    readonly IslandStateTree states;
    readonly EndOfLevel end;
    readonly Island island = new()
    {
        fog = new(), village = new(), navSpotter = new(), playerFaction = new(), enemyFaction = new(), raid = new(),
    };
    readonly IslandGameplayManager manager;

    public IslandSoundTests()
    {
        string[] names =
        [
            "Mus/GreenMeadows", "Mus/StartGame", "Mus/Ashore", "Mus/LevelWon", "Mus/LevelLost", "Mus/ResultScreen",
            "Amb/Ocean", "Amb/Seagulls", "Amb/Wind", "Amb/Slow", "Amb/Waterfall", "Amb/Rain",
            "Amb/Winter", "Amb/Spring", "Amb/Summer", "Amb/Autumn",
        ];
        var events = names.Select(name => $"event {name}\n  loop 1\n  volume by Intensity 0:-20 1:0\n  noise pink");
        Read(string.Join('\n', events) + "\nbus All\nbus Horns\nbus Night\nsnapshot Normal\nsnapshot Paused\n  All -5");
        Profile.StartNewCampaign(seed: 1);    // keeps how the visit ends
        island.levelNode = new();
        scene.Add(new SceneObject("Campaign") { new Campaign(), new SceneObject("Level") { island.levelNode } });
        scene.Add(new SceneObject("Island") { island });
        scene.Add(new SceneObject("Sound") { new AudioStateListener() });
        var battle = BattleScene.Build();
        battle.Get<IslandWinConditions>()!.Destroy();    // nobody is there
        battle.GetBelow<RaidDriver>(inactive: true)!.Destroy();
        battle.Child("Sight/Hud")!.Destroy();    // shows what tables say about the level
        scene.Add(battle);
        manager = battle.Get<IslandGameplayManager>()!;
        (states, end) = (manager.islandStateTree, battle.Get<EndOfLevel>()!);
        for (var entering = manager.EnterIsland(island); !entering.Done;) Frames();
    }

    static string Heard =>
        string.Join(' ',
            Sounds.Names.Where(name => Sounds.IsPlaying(name)).Select(name => name.Split('/')[1]).Order(StringComparer.Ordinal));

    [Theory]
    [InlineData(LevelResult.Won, "LevelWon ResultScreen Slow", "LevelWon")]
    [InlineData(LevelResult.Wiped, "LevelLost Slow", "")]    // the next try begins with its own notes
    public void Each_part_of_a_visit_has_its_sounds(LevelResult result, string atItsEnd, string afterwards)
    {
        Frames(2);
        Assert.Equal("GreenMeadows Ocean Seagulls Slow StartGame Wind", Heard);
        states.battleState.Activate();
        Assert.Equal("Ocean Slow Wind", Heard);
        Frames(61, 1);
        Assert.DoesNotContain("GreenMeadows", Heard);
        Sounds.Play("Mus/Ashore");
        var atTheResult = "";
        end.LevelEnded += (_, _) => atTheResult = Heard;    // coins are still to be paid
        end.TriggerEndOfLevel(result);
        Assert.DoesNotContain("Ashore", atTheResult);
        Assert.Equal(atItsEnd, Heard);
        for (var steps = manager.WipeSequence(); steps.MoveNext();) { }
        Assert.Equal(afterwards, Heard);
    }

    [Fact]
    public void Who_only_looks_at_an_island_takes_none_of_its_tunes_back_to_the_chart()
    {
        Frames(2);
        Assert.Contains("StartGame", Heard);
        for (var steps = manager.WipeSequence(); steps.MoveNext();) { }
        Assert.Equal("", Heard);
    }

    [Fact]
    public void The_weather_is_heard_as_long_as_it_lasts()
    {
        WorldWeather.Instance.weatherSystem.rainfall = 0.5f;
        Frames(2);
        Assert.Contains("Rain", Heard);
        WorldWeather.Instance.weatherSystem.rainfall = 0;
        Frames(2);
        Assert.DoesNotContain("Rain", Heard);
    }
}
