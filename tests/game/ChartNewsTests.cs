using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter.Triangulation;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>What happens while the player looks at the chart.</summary>
public sealed class ChartNewsTests
{
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    static LevelSpawner Islands => Campaign.GetBelow<LevelSpawner>()!;

    [Fact]
    public void New_records_are_seen_at_once()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        InputQueue.Press(Key.LeftShift);
        play.Seconds(1);
        InputQueue.Release(Key.LeftShift);
        Assert.Equal(1, Time.Scale);    // only battles are slowed down
        Assert.Equal((IslandFate.Next, IslandFate.Locked), (Islands.spawnedLevels[0].look.fate, Islands.spawnedLevels[1].look.fate));
        DataManager.Player!.UpdateLevels([
            new StoryInfo { StoryId = 1, IsWin = true, Star = { 1, 0, 1 } }, new StoryInfo { StoryId = 2, Star = { 0, 0, 0 } },
        ]);
        DataManager.changes++;
        play.Seconds(2);
        Assert.Equal((IslandFate.Won, IslandFate.Next), (Islands.spawnedLevels[0].look.fate, Islands.spawnedLevels[1].look.fate));
        Assert.Same(Islands.spawnedLevels[1], Campaign.GetBelow<Chart>()!.ship.harbour);
        var stars = Islands.spawnedLevels[0].name.Child("Label/Stars")!;
        Assert.Equal(["star", "star-open", "star"], stars.Children.Select(static star => star.Name));
    }

    [Fact]
    public void A_hero_hangs_over_his_island_until_he_is_called_and_then_his_ribbons()
    {
        const int hero = 4;
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        var reward = Islands.spawnedLevels[3].name.Child("Extra reward/Bobbing/Disc/Hero")!;
        Assert.Equal(["Portrait"], Seen());
        DataManager.Player!.AddHarbinger(new Hero { Uuid = 99, ConfigId = hero, Morale = 100, StageType = 1, StageLevel = 1 });
        DataManager.changes++;
        play.Seconds(1);
        Assert.Equal([$"hero-{hero}-ribbon"], Seen());

        IEnumerable<string> Seen() => reward.Children.Where(static part => part.Active).Select(static part => part.Name);
    }

    [Fact]
    public void No_menu_stays_open_over_an_island_that_was_chosen_in_the_same_moment()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        var island = (RectTransform)CampaignMapUI.instance.nodes.goal!.Transform;
        InputQueue.MoveMouse(island.TransformPoint(island.Rect.Centre.WithZ()).XY());
        InputQueue.Press(PointerButton.Left);
        play.Frames(2);
        InputQueue.Release(PointerButton.Left);
        play.Press(Key.Escape);
        play.Seconds(1);
        Assert.True(CampaignMapUI.instance.isOpen && CampaignMapOptions.instance.isOpen);
    }

    /// <summary>A chart that is only half laid out has no place yet for islands of which it hears.</summary>
    [Fact]
    public void Records_may_come_while_another_chapter_is_opened()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        play.Seconds(2);
        var first = Campaign;
        SceneChanger.ChangeChapter(2);
        play.WaitFor(() =>
        {
            DataManager.changes++;
            return CampaignManager.Instance.GetCampaign() is { } next && next != first && FogVeil.amount == 0;
        });
        play.Seconds(2);
        Assert.Equal(2, Campaign.chapter);
        Assert.Same(Islands.Find(ChartRoad.Goal(Campaign)), Campaign.GetBelow<Chart>()!.ship.harbour);
    }

    [Fact]
    public void Nothing_stands_behind_the_signs_of_the_next_island()
    {
        using var play = new Play("--size", "320x180", "voyage", "1", "0x884B4FB3") { isHidden = true };
        play.OpenChart();
        var moved = 0;
        foreach (var won in Campaign.levels.Take(24))
        {
            (won.levelState.unlocked, won.levelState.isWon, won.levelState.playCount) = (true, true, 1);
            foreach (var next in won.Neighbours) next.levelState.unlocked = true;
            Campaign.CountStepsFromUnlock();
            Islands.Refresh(instant: true);
            play.WaitFor(static () => Islands.TakePictures());
            play.Seconds(0.5);
            var (pin, row) = (Islands.Find(Islands.goal!).pin!.Value, Islands.Find(Islands.goal!).row!.Value);
            foreach (var other in Islands.spawnedLevels.Where(static island => island.isVisible && island.node != Islands.goal))
            {
                Assert.False(pin.Overlaps(other.words), $"{other.node.index + 1} behind the pin of {Islands.goal!.index + 1}");
                Assert.False(other.reward is { } reward && reward.Overlaps(row),
                    $"what {other.node.index + 1} brings behind the raiders of {Islands.goal!.index + 1}");
                if (Math.Abs(other.words.Centre.X - other.place.X) > 1) moved++;
            }
        }
        Assert.True(moved > 0);
    }

    [Fact]
    public void News_can_wait_until_the_chart_of_another_chapter_is_there()
    {
        const int chapter = 2;
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        SceneChanger.ChangeChapter(chapter);
        play.WaitFor(static () =>
        {
            DataManager.changes++;
            return LoadingManager.Instance.Requests.Count == 0 && Campaign.chapter == chapter;
        });
        play.WaitForChart();
        play.ExpectNoErrors();
    }

    [Fact]
    public void After_a_night_the_raiders_advance_before_the_players_eyes()
    {
        using var play = new Play("--size", "320x180", "voyage", "1", "5") { isHidden = true };
        play.OpenChart();
        play.Seconds(1);
        var (save, front) = (Campaign.save, Campaign.GetBelow<LineFrontier>()!);
        foreach (var level in Campaign.levels) level.levelState.unlocked = level.index < 12;
        Campaign.CountStepsFromUnlock();
        save.vikingFrontierPosition = 2;
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        play.Seconds(8);
        var taken = Campaign.levels.FindAll(static level => level.levelState.frontierDepth == 3);
        Assert.NotEmpty(taken);
        Assert.All(taken, level => Assert.NotEqual(IslandFate.Lost, Islands.Find(level).look.fate));

        save.vikingFrontierPosition = 3;
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitFor(static () => FogVeil.amount == 0);
        Assert.Equal(2, front.positionAnimator.Current, 0.3f);
        Assert.All(taken, level => Assert.NotEqual(IslandFate.Lost, Islands.Find(level).look.fate));
        play.Until(() => !front.isBehindTimes);
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();    // the player has been elsewhere before the islands fell
        play.WaitFor(static () => FogVeil.amount == 0);
        play.Seconds(8);
        Assert.Equal(3, front.positionAnimator.Current, 0.02f);
        Assert.All(taken, level => Assert.Equal(IslandFate.Lost, Islands.Find(level).look.fate));
        Assert.Equal(IslandFate.Lost, Islands.spawnedLevels[0].look.fate);
        Assert.True(Islands.spawnedLevels[0].isVisible);    // the player goes on seeing how far he has come
    }

    /// <summary>What the chart shows of a voyage's islands, and where their houses stand in the end.</summary>
    [Fact]
    public void Islands_of_voyages_lie_as_they_are_drawn()
    {
        using var play = new Play("--size", "320x180", "voyage", "1", "77") { isHidden = true };
        play.OpenChart();
        var harbour = Campaign.levels.First(static level => level.isCheckpointAvailable);
        var crags = Campaign.levels.First(static level => IslandProxy.TilesOf(level.levelState).Contains("Crags"));
        foreach (var level in new[] { Campaign.levels[0], Campaign.levels[3], harbour, crags })
        {
            var drawn = new IslandDraft(level, "").Plan().houses;
            level.PrepareIsland();
            play.WaitFor(() => level.proxy.state == IslandProxy.ProxyState.Ready);
            var houses = level.island!.village.houses.Select(house =>
                (house.worldBounds.Centre - level.island.Transform.Position).ToGround2D()).ToList();
            Assert.Equal(drawn.Count, houses.Count);
            Assert.All(drawn, house => Assert.Contains(houses, built => Vector2.Distance(built, house.place.ToGround2D()) < 0.5f));
        }
    }
}
