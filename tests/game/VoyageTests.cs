using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter.Triangulation;
using Varnhold.Skerrywar.CoinDispensing;
using Varnhold.Skerrywar.ProfileInternals;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Game;

/// <summary>A voyage leads from island to island without the server, and what happened on it is still there at the next start.</summary>
public sealed class VoyageTests
{
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    static CampaignSave Save => Campaign.save;

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Play Sail(params string[] words) => Sail(new Play(["--size", "320x180", "voyage", .. words]));

    static Play Sail(Play play)
    {
        play.isHidden = true;
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        return play;
    }

    /// <summary>Ends the battle and sails on to the next island.</summary>
    static void End(Play play, LevelResult result)
    {
        if (result == LevelResult.Won) Manager.endOfLevel.ReportWon();
        else Manager.endOfLevel.ReportWiped();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => !ChartRoad.hasLanded);
        play.WaitForBattle();
    }

    [Fact]
    public void Standing_stones_that_were_held_give_a_token()
    {
        using var play = Sail("1", "77");
        var harbour = Campaign.levels[1];    // nobody has built its island yet
        harbour.levelState.checkpointState = CheckpointState.Available;
        End(play, LevelResult.Won);
        Assert.Same(harbour, Manager.currentIsland.Target!.levelNode);
        var stones = harbour.island!.moduleContainer.checkpoint!.Value;
        Manager.endOfLevel.ReportWon();
        play.Until(() => Over(stones) is not null, 40);
        play.Seconds(0.4);
        Assert.InRange(Over(stones)!.Transform.Position.Y - harbour.island.Transform.Position.Y - stones.Y, 1, 1.3f);

        DispensedCoin? Over(Vector3 place) => harbour.island!.Object.AllBelow<DispensedCoin>().Find(coin =>
            Vector2.Distance((coin.Transform.Position - harbour.island!.Transform.Position).ToGround2D(), place.ToGround2D()) < 0.01f);
    }

    [Fact]
    public void A_voyage_goes_on_where_the_player_has_left_it()
    {
        int[] levels;
        using (var play = Sail("1", "77"))
        {
            levels = [.. Save.levelStates.Select(static level => level.seed1)];
            var bread = DataManager.Player!.GetPhysical().count;
            Assert.Equal((0, 3), (Manager.currentIsland.Target!.levelNode.index, Manager.squadSelector.squads.Count));
            WorldWeather.Instance.weatherSystem.rainfall = 0.5f;
            End(play, LevelResult.Won);
            Assert.Equal((1, 1, 1), (Manager.currentIsland.Target!.levelNode.index, Save.turnCount, Save.battlesWon));
            Assert.Equal(bread, DataManager.Player!.GetPhysical().count);
        }
        using (var play = Sail(Play.Again("--size", "320x180", "voyage")))
        {
            Assert.Equal(levels, Save.levelStates.Select(static level => level.seed1));
            Assert.Equal((1, 1, 1), (Manager.currentIsland.Target!.levelNode.index, Save.turnCount, Save.battlesWon));
            Assert.True(Save.levelStates[1].unlocked);
            Assert.Equal(0.5f, Save.weatherSystem.rainfall, 0.1f);
        }
    }

    [Fact]
    public void A_battle_counts_also_after_a_film_has_followed_the_last_result()
    {
        using var play = Sail("1", "77");
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        var leaving = Manager.StartRoutine(Manager.levelLeaver.LeaveForAttractMode());
        play.Until(() => leaving.Done);
        Varnhold.Skerrywar.Stack.Instance.campaignState.Activate();
        play.WaitForBattle();
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Assert.Equal(2, Save.battlesWon);
    }

    [Fact]
    public void A_hero_who_held_his_own_island_when_all_others_fell_sails_on()
    {
        using var play = Sail("1", "79");
        var squads = Manager.currentIsland.Target!.playerFaction.squads.Cast<EnglishSquad>().ToList();
        var (host, level) = (squads[^1].hero!, Manager.currentIsland.Target!.levelNode);
        host.recruited = false;
        (level.levelState.heroId, level.levelState.playCount) = (host.id, 1);    // lost once before
        foreach (var soldier in squads.SkipLast(1).SelectMany(static squad => squad.agents).ToArray()) soldier.Despawn();
        var info = IslandUIManager.Current.GetBelow<BattleShowInfoUI>(inactive: true)!;
        Assert.False(info.heroStar.Object.Active);    // a voyage has no stars to lose
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Assert.Same(host, Manager.endOfLevel.Recruit);
        Assert.Equal((GameOverReason.None, 1), (Save.gameOverReason, Save.battlesWon));
        Assert.Equal([host], Save.heroes.Where(static hero => hero.IsOnRoster));
    }

    [Fact]
    public void The_sea_that_the_raiders_have_taken_is_inked_everywhere()
    {
        using var play = new Play("--size", "320x180", "voyage", "1", "5") { isHidden = true };
        play.OpenChart();
        foreach (var level in Campaign.levels) level.levelState.unlocked = level.index > 30;
        Save.vikingFrontierPosition = 8;
        Campaign.CountStepsFromUnlock();
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        var lost = Campaign.levels.First(static level => level is { IsBehindFrontier: true, isWithinView: false });
        var ink = Campaign.GetBelow<CampaignBackground>()!.behind;
        play.WaitFor(() => ink.indices.Chunk(3).Any(corners => Covers(lost.mapPosition + Vector2.One / 3, corners)));
        CampaignMapUI.instance.Choose(lost);
        Assert.DoesNotContain(LocalizationHelpers.Translate("UI/Common/OnLockLevel"),
            TipsManagerUIMenu.Instance.AllBelow<Label>().Select(static label => label.Value));    // no victory leads there any more

        bool Covers(Vector2 place, int[] corners)
        {
            var sides = corners.Select((corner, i) => Vector2.Cross(Place(corners[(i + 1) % 3]) - Place(corner), place - Place(corner)));
            return sides.All(static side => side <= 0) || sides.All(static side => side >= 0);
        }

        Vector2 Place(int corner) => ink.vertices[corner].Position.XY();
    }

    [Fact]
    public void Behind_the_last_island_of_all_lies_a_voyage_and_its_title_leads_back()
    {
        const int lastChapter = 8;
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        SceneChanger.ChangeChapter(lastChapter);
        play.WaitFor(static () => CampaignManager.Instance.GetCampaign() is { chapter: lastChapter });
        play.WaitForChart();
        var sign = CampaignMapUI.instance.nextChapter;
        Assert.False(sign.Object.Active);
        Campaign.levels[^1].levelState.isWon = true;
        sign.Show(Campaign);
        Assert.True(sign.Object.Active);
        sign.OnClickNextChapter();
        play.WaitFor(static () => CampaignManager.Instance.GetCampaign() is { isChapter: false });
        play.WaitForChart();
        CampaignMapUI.instance.ToggleSettings();    // players without keys have only the gear wheel
        play.Frames(2);
        SettingsMenu.instance.AllBelow<UIClickable>().First(static line => line.Name == "To the title").OnClick();
        play.WaitFor(static () => TitleMenu.instance.isOpen);
        play.OpenChart();
        Assert.True(Campaign.isChapter);
        Assert.NotNull(Profile.FindVoyage());
    }

    [Theory]
    [InlineData(GameOverReason.VikingFrontier)]
    [InlineData(GameOverReason.NoLevels)]
    public void Who_is_overtaken_by_the_raiders_hears_so(GameOverReason reason)
    {
        using var play = Sail("1", "79");
        var taken = reason == GameOverReason.VikingFrontier ? Campaign.levels[^1].levelState.frontierDepth - 1
            : Campaign.levels[0].Neighbours.Max(static next => next.levelState.frontierDepth);
        (Save.vikingFrontierPosition, Save.turnCount) = (taken, 1);    // they come nearer in the night after this battle
        Manager.endOfLevel.CheckpointEvent = CheckpointState.Available;
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => VoyageEndMenu.instance.isOpen);
        Assert.Equal((reason, taken + 1), (Save.gameOverReason, Save.vikingFrontierPosition));
        Assert.False(Save.canGoOn);    // the harbour was held too late
    }

    [Fact]
    public void A_press_that_was_meant_for_the_title_gives_up_no_voyage()
    {
        using (Sail("1", "78")) { }
        using (var play = Play.Again("--size", "320x180", "voyage", "1", "79"))
        {
            play.isHidden = true;
            var pad = new Gamepad("Pad", 1, 2);
            InputQueue.Connect(pad);
            play.WaitFor(static () => DataManager.Player is not null);    // until then nobody asks
            play.Until(static () => UIManager.HasInstance && UIManager.Instance.topMenu is ModalOverlay);
            play.Seconds(0.5);    // in the first moment, a press answers nothing at all
            for (var i = 0; i < 2; i++)    // the first push only tells that it is used
            {
                InputQueue.Press(pad, PadButton.South);
                play.Frames();
                InputQueue.Release(pad, PadButton.South);
                play.Frames();
            }
            play.WaitFor(static () => CampaignManager.HasInstance && CampaignManager.Instance.GetCampaign() is not null);
            Assert.Equal(78, Save.seed);
        }
        Profile.ForgetVoyage();
    }

    [Fact]
    public void Whoever_sails_on_a_full_disk_hears_on_the_chart_that_nothing_is_kept()
    {
        using var play = Sail("1", "78");
        AllScenes.hasPlayer = true;
        var inTheWay = ProfileFiles.PathOf("voyage") + ".new";
        Directory.CreateDirectory(inTheWay);
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => MessageBoxManagerUIMenu.instance.isTop);
        play.Seconds(2);
        for (var i = 0; i < 2; i++) play.Press(Key.Enter);    // the first one only shows the focus
        play.Until(static () => CampaignMapUI.instance.isTop);
        Directory.Delete(inTheWay);
        play.ForgetErrors();
    }

    [Fact]
    public void Whoever_closes_the_game_on_the_card_or_on_the_last_screen_loses_nothing()
    {
        using (var play = Sail("2", "78"))
        {
            var coins = Save.wallet.Balance + Manager.coinDispenser.CountReward();
            Manager.endOfLevel.ReportWon();
            play.Until(static () => Manager.endOfLevel.Result == LevelResult.Won);
            Assert.True(Manager.coinDispenser.isPaying);    // the card opens later
            var kept = Profile.FindVoyage()!;
            Assert.Equal((1, 1, coins), (kept.battleCount, kept.battlesWon, kept.wallet.Balance));
            Profile.SaveVoyage(atCheckpoint: true);
            Save.gameOverReason = GameOverReason.AllDead;
            Profile.SaveVoyage(atCheckpoint: false);
        }
        using (var play = Play.Again("--size", "320x180", "voyage"))
        {
            play.isHidden = true;
            play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
            TitleMenu.instance.Sail();
            play.WaitFor(static () => VoyageEndMenu.instance.isOpen);
            play.Seconds(8);
            play.Press(Key.Enter);    // shows where the keys are
            play.Press(Key.Enter);
            play.WaitForChart();
            Assert.Equal((78, 1, false), (Save.seed, Save.battlesWon, Save.gameOver));
        }
        Profile.ForgetVoyage();
        Assert.Null(Profile.FindVoyage());
    }

    [Theory]
    [InlineData(GameOverReason.Won)]
    [InlineData(GameOverReason.AllDead)]
    public void Who_closes_the_game_on_the_card_of_the_last_battle_hears_at_the_next_start_how_it_ended(GameOverReason reason)
    {
        using (var play = Sail("1", "78"))
        {
            foreach (var soldier in Manager.currentIsland.Target!.playerFaction.agents.ToArray()) soldier.Despawn();
            play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
            Assert.Equal(GameOverReason.AllDead, Profile.FindVoyage()!.gameOverReason);
            Save.gameOverReason = reason;
            Profile.SaveVoyage(atCheckpoint: false);
        }
        using (var play = Play.Again("--size", "1280x720", "voyage"))
        {
            play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
            TitleMenu.instance.Sail();
            play.WaitFor(static () => VoyageEndMenu.instance.isOpen);
            Assert.Equal((78, reason), (Save.seed, Save.gameOverReason));
            play.Seconds(8);
            play.Save($"voyage/told-later-{reason}");
            Screen.SetSize(540, 960);    // somebody turns his phone
            play.Seconds(1);
            play.Save($"voyage/told-later-{reason}-tall");
            var numbers = ((RectTransform)VoyageEndMenu.instance.GetBelow<GameOverStatsUI>()!.Transform).GetWorldRect();
            Assert.True(numbers.Min.X >= 0 && numbers.Max.X <= Screen.Width, numbers.ToString());
            var islands = Campaign.GetBelow<LevelSpawner>()!.spawnedLevels;
            Assert.DoesNotContain(islands, static island => island.look.fate == IslandFate.Next);    // there is no next battle
            Assert.Same(islands[0], Campaign.GetBelow<Chart>()!.ship.harbour);
            VoyageEndMenu.instance.leave();
            play.WaitFor(static () => TitleMenu.instance.isOpen && CampaignManager.Instance.GetCampaign() is { save.isVoyage: false });
        }
    }

    [Fact]
    public void The_last_island_of_a_hard_voyage_opens_the_hardest_and_its_music_ends_with_it()
    {
        const string music = "Mus/GameWin";
        using var play = new Play("--size", "320x180", "voyage", "3", "9") { isHidden = true };
        Sounds.Load();
        play.OpenChart();
        Save.hasSetSail = true;
        foreach (var level in Campaign.levels)
            (level.levelState.unlocked, level.levelState.isWon) = (true, level != Campaign.levels[^1]);
        CampaignMapUI.instance.Choose(Campaign.levels[^1]);
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        AllScenes.hasPlayer = true;
        Manager.endOfLevel.ReportWon();
        var card = IslandUIManager.Current.GetBelow<VictoryCardUI>(inactive: true)!;
        play.Until(() => card.Object.ActiveInScene);
        play.Seconds(6);
        card.OnNormalRewardClick();
        var screen = IslandUIManager.Current.GetBelow<WonGameScreen>(inactive: true)!;
        play.Until(() => screen.Object.Child("Very hard")!.ActiveInScene);
        Assert.True(Profile.FindVoyage()!.wonGame);    // whoever closes the game now hears it at the next start
        Assert.True(Sounds.IsPlaying(music));
        play.Seconds(6);
        screen.AllBelow<UIClickable>().First(static control => control.Object.Name == "Continue").OnClick();
        play.Until(static () => VoyageEndMenu.instance.isOpen);
        VoyageEndMenu.instance.leave();
        play.WaitFor(static () => TitleMenu.instance.isOpen && CampaignManager.Instance.GetCampaign() is { save.isVoyage: false });
        play.Seconds(5);
        Assert.False(Sounds.IsPlaying(music));
    }

    [Fact]
    public void The_music_of_the_last_victory_does_not_follow_onto_a_chapter_s_chart()
    {
        const string music = "Mus/GameWin";
        using var play = Play.OnIsland(level: 0);
        Sounds.Load();
        Manager.endOfLevel.ReportWon();
        play.WaitFor(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        var screen = IslandUIManager.Current.GetBelow<WonGameScreen>(inactive: true)!;
        screen.OpenWithIsland(Manager.currentIsland.Target!);
        play.Seconds(12);
        Assert.True(Sounds.IsPlaying(music));
        play.Press(Key.Enter);    // shows where the keys are
        play.Press(Key.Enter);
        play.WaitFor(static () => Varnhold.Skerrywar.Stack.Instance.campaignState.IsActive);
        play.Seconds(5);
        Assert.False(Sounds.IsPlaying(music));
    }

    [Fact]
    public void A_hero_whom_no_player_has_can_be_tried()
    {
        using var play = Sail("1", "78");
        var own = Manager.currentIsland.Target!.playerFaction.squads.Count;
        DebugConsole.Run("Try Hero archery 3");
        play.Until(() => Manager.currentIsland.Target!.playerFaction.squads.Count > own);
        play.Seconds(3);
        var squad = (EnglishSquad)Manager.currentIsland.Target!.playerFaction.squads[^1];
        Assert.Equal((HeroClass.ARCHERY, 3), (squad.hero!.harbinger!.classJob, squad.hero.GetClassLevel()));
        Assert.True(squad.agents.Count > 3 && squad.Morale > 0);
        Manager.endOfLevel.ReportWon();
        play.Until(static () => Manager.endOfLevel.Result == LevelResult.Won);
        play.Seconds(3);
    }

    [Fact]
    public void Who_has_nobody_left_hears_how_it_went()
    {
        using var play = Sail("1", "78");
        var heroes = Save.heroes.Where(static hero => hero.recruited).ToList();
        foreach (var soldier in Manager.currentIsland.Target!.playerFaction.agents.ToArray()) soldier.Despawn();
        play.Until(static () => Manager.islandStateTree.endOfLevelState.IsActive);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => VoyageEndMenu.instance.isOpen);
        Assert.Equal(GameOverReason.AllDead, Save.gameOverReason);
        Assert.All(heroes, static hero => Assert.False(hero.IsAlive));
        Assert.NotNull(Profile.FindVoyage());    // the story isn't told yet
        play.isHidden = false;
        play.Seconds(8);
        play.Save("voyage/lost");
        Assert.Null(Profile.FindVoyage());    // who closes the game now has heard it all
        (play.isHidden, AllScenes.hasPlayer) = (true, true);
        VoyageEndMenu.instance.leave();
        play.WaitFor(static () => TitleMenu.instance.isOpen && CampaignManager.Instance.GetCampaign() is { save.isVoyage: false });
    }
}
