using Qel.OnScreenDebug;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.NavDebuggers;
using Varnhold.Skerrywar.TriFlow;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Game;

/// <summary>What developers see of the game's inside, and nobody else.</summary>
public sealed class InsideTests : IDisposable
{
    static readonly ConfigSection setting = ConfigReader.Instance.GetOrAddSection(ClientConstants.SETTING);

    public void Dispose()
    {
        setting.Set(ClientConstants.IS_DEBUG, "0");
        DebugLines.Visible = false;
        (Raid.handmade, Raid.bountyScale) = (null, 1);
    }

    static void Type(Play play, string line)
    {
        InputQueue.Type(line);
        play.Frames(2);
        play.Press(Key.Enter);
    }

    [Fact]
    public void F4_answers_questions_over_a_battle_and_does_what_is_typed()
    {
        using var play = Play.OnIsland(0, hasRaiders: true, size: "960x540");
        play.Press(Key.F4);
        var menu = UIManager.Instance.GetBelow<InsideMenu>(inactive: true)!;
        Assert.False(menu.isOpen);

        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        Assert.True(menu.isOpen);
        play.Seconds(0.5);
        play.Save("inside/menu");
        var without = play.Picture;
        Type(play, "they walk");
        Assert.True(DebugLines.Visible);
        play.Seconds(0.2);
        play.Save("inside/walk");
        Assert.True(play.Picture.Pixels.Zip(without.Pixels).Count(static both => both.First != both.Second) > 1000);
        play.Press(Key.Enter);
        Assert.False(DebugLines.Visible);

        menu.GetBelow<InputField>()!.Value = "";
        InputQueue.Type("language ger");
        play.Frames(3);
        Assert.Contains("Language German", menu.AllBelow<Label>().Select(static label => label.Value));
        play.Save("inside/languages");
        menu.GetBelow<InputField>()!.Value = "";
        Type(play, "game doing");
        Assert.Contains("-Battle\n", Scenes.First<StateText>()!.Get<Label>()!.Value);
        menu.GetBelow<InputField>()!.Value = "";
        IslandGameplayManager.Instance.currentIsland.Target!.playerFaction.squads[0].agents[^1].Get<Stun>()!.StunFor(9);
        Type(play, "who wants");
        Assert.Contains(Scenes.First<WishDebugger>()!.AllBelow<Label>(), static label => label.Value.Contains("1 stun 9."));
        menu.GetBelow<InputField>()!.Value = "";
        foreach (var name in (string[])["gulls", "../gulls"])
        {
            if (!menu.isOpen) play.Press(Key.F4);
            Type(play, "take picture " + name);
            play.Seconds(1);
        }
        Assert.Equal(["Screenshot_0000_gulls.png", "Screenshot_0001_gulls.png"],
            Directory.GetFiles(Path.Combine(UserFiles.Folder, "Screenshots")).Select(Path.GetFileName).Order());
        play.Press(Key.F4);
        Type(play, "lose");
        play.Press(Key.F4);
        Assert.False(menu.isOpen);
        play.WaitFor(static () => IslandGameplayManager.Instance.endOfLevel.Result == LevelResult.Wiped);
    }

    /// <returns>What the menu has to type in.</returns>
    static InputField OpenAtTitle(Play play)
    {
        play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        return UIManager.Instance.GetBelow<InsideMenu>()!.GetBelow<InputField>()!;
    }

    [Fact]
    public void A_typed_line_is_still_seen_when_the_language_has_changed()
    {
        using var play = new Play("--size", "960x540") { isHidden = true };
        var line = OpenAtTitle(play);
        Type(play, "language german");
        Assert.Equal("language german", line.Text.Value);
    }

    [Theory]
    [InlineData("text pause/resu", "Resume")]
    [InlineData("text of nothing", "of nothing")]    // what the game does about it can be tried
    public void Part_of_a_name_finds_a_text(string typed, string answer)
    {
        using var play = new Play("--size", "960x540") { isHidden = true };
        OpenAtTitle(play);
        Type(play, typed);
        Assert.Equal([answer],
            UIManager.Instance.GetBelow<InsideMenu>()!.GetBelow<ScrollView>()!.AllBelow<Label>().Select(static label => label.Value));
    }

    [Fact]
    public void An_answer_with_more_lines_than_the_list_can_be_read_to_its_end()
    {
        using var play = new Play("--size", "960x540") { isHidden = true };
        play.OpenChart();
        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        Type(play, "user stats");
        var lines = UIManager.Instance.GetBelow<InsideMenu>()!.GetBelow<ScrollView>()!;
        for (var i = 0; i < 30; i++) play.Press(Key.Down);
        play.Seconds(1);
        var last = lines.AllBelow<Label>().Single(static label => label.Value.Contains("Beserker"));
        Assert.True(((RectTransform)lines.Transform).GetWorldRect().Contains(last.Transform.Position.XY()));
        play.Save("inside/answer");
    }

    [Fact]
    public void Classes_tell_what_they_do_as_long_as_somebody_wants_to_know()
    {
        using var play = Play.OnIsland(0, hasRaiders: true, size: "960x540");
        Assert.Null(OnScreenDebug.Manager);
        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        Type(play, "just happened");
        var told = OnScreenDebug.Manager!.Object;
        play.Seconds(0.5);
        Assert.DoesNotContain(Told(), static line => line.StartsWith("LevelCamera: "));
        for (var i = 0; i < 2; i++) DebugConsole.Run("Tell More levelcamera");
        play.Press(Key.F4);
        foreach (var teller in (string[])["Wave: ", "LevelCamera: width ", "Longship: lands with "])
            play.WaitFor(() => Told().Any(line => line.StartsWith(teller)));
        play.Save("inside/told");
        for (var i = 0; i < 2; i++) DebugConsole.Run("Tell More levelcamera");    // quiet again
        play.Press(Key.F4);
        Type(play, "just happened");
        Assert.Null(OnScreenDebug.Manager);

        IEnumerable<string> Told() => told.AllBelow<Label>().Select(static label => label.Value);
    }

    [Fact]
    public void The_interface_keeps_away_from_a_notch_until_it_is_switched_off()
    {
        using var play = new Play("--size", "960x480");
        play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var zone = UIManager.Instance.Object.Child("Screens")!;
        string Free()
        {
            var free = ((RectTransform)zone.Transform).GetWorldRect();
            return $"{free.X:0} {free.Width:0}";
        }

        Assert.Equal("0 960", Free());
        DebugConsole.Run("Display Notch left");
        play.Seconds(0.5);
        Assert.Equal("48 912", Free());
        play.Save("inside/notch");
        Assert.Equal(default, play.Picture[10, 240] with { A = 0 });
        DebugConsole.Run("Display Notch right");
        Assert.Equal("0 912", Free());
        DebugConsole.Run("Display Notch off");
        Assert.Equal("0 960", Free());
    }

    [Fact]
    public void The_ground_shows_on_an_island_to_which_the_player_comes_later()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        Scenes.First<GroundView>(inactive: true)!.Object.Active = true;
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        Assert.Single(IslandGameplayManager.Instance.currentIsland.Target!.Object.AllBelow<TriFlowVisualizer>());
    }

    /// <summary>Does everything that is offered where the player is, each with the first word that it takes.</summary>
    /// <param name="leaving">What leads elsewhere.</param>
    static void DoAll(Play play, params string[] leaving)
    {
        foreach (var name in DebugConsole.Suggest("").Except(leaving).ToList())
        {
            var isNumber = name == "Modify Raid Multiplier";
            var line = isNumber ? name + " 2" : DebugConsole.IsWhole(name) ? name : DebugConsole.Suggest(name + " ").FirstOrDefault();
            if (line is null) continue;    // there is nothing yet that it could take
            Assert.True(DebugConsole.IsWhole(line), line);
            Assert.NotEqual("", DebugConsole.Run(line));
            play.Frames(2);
        }
    }

    [Fact]
    public void What_lies_under_the_pointer_is_told_in_every_way()
    {
        using var play = Play.OnIsland(0, hasRaiders: true, size: "960x540");
        var usual = NavPosDebugger.gizmoModes;
        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        Type(play, "under the pointer");
        play.Press(Key.F4);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var squad = island.playerFaction.squads[0].GetNavPos().worldPosition;
        InputQueue.MoveMouse(LevelCamera.Instance.Camera.WorldToScreen(squad).XY());
        TimeManager.SetTimeScale(this, 0);
        try
        {
            var plain = Seen("None");
            foreach (var line in DebugConsole.Suggest("Show under Pointer ").Skip(1).ToList())
                Assert.True(Seen(line[19..]).Zip(plain).Count(static both => Math.Abs(both.First.R - both.Second.R) > 60) > 20, line);
        }
        finally
        {
            NavPosDebugger.gizmoModes = usual;
            TimeManager.ClearTimeScale(this);
        }

        Colour32[] Seen(string mode)
        {
            DebugConsole.Run("Show under Pointer " + mode);
            play.Frames(3);
            play.Save("inside/pointer-" + mode);
            return [.. play.Picture.Pixels];
        }
    }

    [Fact]
    public void Ponds_below_cliffs_are_no_place_for_ships()
    {
        using var play = Play.OnIsland(5, size: "960x540");
        setting.Set(ClientConstants.IS_DEBUG, "1");
        play.Press(Key.F4);
        Type(play, "ships land");
        play.Press(Key.F4);
        play.Seconds(0.5);
        var picture = play.Picture;
        Artifacts.Save(picture, "inside/pond");
        var shores = IslandGameplayManager.Instance.currentIsland.Target!.beaches.beaches.OrderBy(static beach => beach.length).ToArray();
        Assert.Equal(2, shores.Length);
        Assert.Equal((true, false), (IsBlack(shores[0]), IsBlack(shores[1])));

        bool IsBlack(Beach shore) => shore.edges.Count(edge =>
        {
            var place = LevelCamera.Instance.Camera.WorldToScreen(edge.midpoint);
            return picture[(int)place.X, (int)place.Y] is { R: < 40, G: < 40, B: < 40 };
        }) > shore.edges.Count / 2;
    }

    [Fact]
    public void Weather_that_is_asked_for_comes_with_all_that_belongs_to_it()
    {
        using var play = Play.OnIsland(0);
        var (weather, day) = (WorldWeather.Instance, EnvironmentManager.Instance.day);
        Assert.False(DebugConsole.IsWhole("Rain nan"));
        DebugConsole.Run("Clouds 0");
        Assert.Equal($"{0.1:P0}", DebugConsole.Run("Cycle Rain"));
        play.Frames(2);
        Assert.Equal((0.1f, 0.1f), (MathF.Round(weather.weatherSystem.rainfall, 2), MathF.Round(weather.weatherSystem.cloudCoverage, 2)));
        DebugConsole.Run("Thunder 1");
        DebugConsole.Run("Snowfall 1");
        DebugConsole.Run("Cycle Snowfall");
        play.Frames(2);
        var now = weather.weatherSystem.current;
        Assert.Equal((0f, 0f, 1f), (MathF.Round(now.snowfall, 2), MathF.Round(now.rainfall, 2), MathF.Round(now.cloudCoverage, 2)));
        Assert.Equal(day + 5, EnvironmentManager.Instance.day, 0.01f);
        Assert.Contains("cloudCoverage 1.00\nrainFall 0.00", DebugConsole.Run("Weather : Print"));
    }

    [Fact]
    public void Trees_take_a_colour_that_is_tried_out()
    {
        using var play = Play.OnIsland(0, size: "960x540");
        play.Frames(2);
        var before = Reds();
        DebugConsole.Run("Leaves : Above ff0000");
        DebugConsole.Run("Leaves : Below ff0000");
        play.Frames(2);
        play.Save("inside/leaves");
        Assert.True(Reds() > before + 300);

        int Reds() => play.Picture.Pixels.Count(static pixel => pixel.R > 2 * pixel.G);
    }

    [Fact]
    public void Every_command_can_be_done_where_it_is_offered()
    {
        using var play = Play.OnIsland(0);
        var before = LocalizationHelpers.CurrentLanguage;
        DoAll(play, "Exit Level", "Lose Level", "Restart Level", "Win Level");
        Assert.True(DebugConsole.IsWhole("Film Speed 1 0.5 2") && !DebugConsole.IsWhole("Film Speed 1 2"));
        Assert.True(CameraScreenshotter.Instance.showUi);
        play.isHidden = false;
        play.Press(Key.F12);
        play.Frames(2);
        play.isHidden = true;
        Assert.Equal(play.Picture.Pixels.Length, CameraScreenshotter.Instance.screenshot!.Pixels.Length);
        Artifacts.Save(CameraScreenshotter.Instance.screenshot!, "inside/with-interface");
        DebugConsole.Run("Restart Level");
        play.WaitFor(static () => !IslandGameplayManager.Instance.levelLeaver.isBusy);
        AllScenes.hasPlayer = true;    // who stays on the chart
        DebugConsole.Run("Exit Level");
        play.WaitForChart();
        DoAll(play, "Sail To");
        Scenes.First<InsideMenu>(inactive: true)!.OpenMenu();    // as whoever writes the command has it
        DebugConsole.Run(DebugConsole.Suggest("Sail To ").First());
        play.WaitFor(static () => ChartRoad.hasLanded);
        LocalizationHelpers.SetLanguage(before);
    }
}
