using Tests.Islands;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.Chapter.Triangulation;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>The road over the chart, as a player goes it.</summary>
public sealed class ChartRoadTests
{
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    static LevelVisuals Island(int place) => Campaign.GetBelow<LevelSpawner>()!.spawnedLevels[place];

    /// <summary>The islands of a chapter, from a table in which one of them makes no sense.</summary>
    static List<LevelTopology> Without(int chapter, int island)
    {
        using var own = new OwnLevels();
        own.Change("levels/levels.tsv", 10 * (chapter - 1) + island, "width", "1O");
        return LevelBook.Read(chapter, SceneSettings.Find);
    }

    [Fact]
    public void A_chart_on_which_an_island_is_missing_leads_to_all_others()
    {
        try
        {
            var whole = LevelBook.Read(1, SceneSettings.Find);
            Chapters.books[1] = Without(chapter: 1, island: 2);
            using var play = new Play("--size", "640x360") { isHidden = true };
            play.OpenChart();
            Assert.Equal([1, 3, 4, 5, 6, 7, 8, 9, 10], Campaign.levels.Select(static level => level.index));
            Assert.Equal(3, Campaign.GetBelow<LinkSpawner>()!.Links[0].to.index);
            foreach (var level in whole.Take(4)) Conquest.Win(level.levelSetting, play.WaitFor);    // as he has done before
            Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
            play.WaitForChart();
            play.Save("chart-with-gap");
            Assert.Equal((5, IslandFate.Next), (Island(3).node.index, Island(3).look.fate));
            play.Click(ScreenPlace(Island(3)));
            play.WaitForBattle();
            Assert.Same(Campaign.levels[3], IslandGameplayManager.Instance.currentIsland.Target!.levelNode);
            play.ExpectNoErrors();

            for (var chapter = 1; chapter <= 8; chapter++)
                for (var island = 2; island < 10; island++) Draw(Without(chapter, island));
            play.ForgetErrors();
        }
        finally { Chapters.books.Clear(); }

        static void Draw(List<LevelTopology> levels)
        {
            var chapter = levels[0].chapterId;
            Chapters.books[chapter] = levels;
            var campaign = Chapters.Open(new(), chapter);
            CampaignManager.Instance.campaignContainer.Object.Add(campaign.Object);
            foreach (var part in (ICampaignGenerator[])[campaign.Get<GraphGenerator>()!, campaign.Get<CampaignLoops>()!,
                campaign.GetBelow<CampaignTriangles>(inactive: true)!])
                for (var steps = part.OnCampaignGeneration(campaign); steps.MoveNext();) { }
            Assert.All(campaign.levels.Skip(1), static level => Assert.True(level.levelState.stepsFromStart > 0));
            campaign.Object.Destroy();
        }
    }

    [Fact]
    public void A_press_on_an_island_leads_there_and_a_victory_leads_on()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        Assert.Equal((IslandFate.Next, IslandFate.Locked), (Island(0).look.fate, Island(1).look.fate));

        play.Click(ScreenPlace(Island(1)));    // nobody may land there yet
        Assert.Empty(LoadingManager.Instance.Requests);
        play.Click(ScreenPlace(Island(0), Island(0).pin!.Value.Centre - Island(0).place));    // its pin looks like a button
        play.WaitForBattle();
        var battle = IslandGameplayManager.Instance;
        Assert.Same(Campaign.levels[0], battle.currentIsland.Target!.levelNode);

        var burnt = battle.currentIsland.Target.village.houses[^1];
        for (; !burnt.IsCollapsed; burnt.TorchLanded(burnt)) burnt.TorchThrown(burnt);
        battle.endOfLevel.ReportWon();
        play.WaitFor(() => battle.endOfLevel.Result == LevelResult.Won);
        battle.levelLeaver.ContinueAfterLevel();
        play.WaitFor(static () => Varnhold.Skerrywar.Stack.Instance.campaignState.IsActive);
        Assert.Equal(IslandFate.Next, Island(0).look.fate);    // the news come while the player looks
        var way = Campaign.GetBelow<LinkSpawner>()!.Links[0];
        Assert.Equal(Vector2.Zero, way.arrowCurrent);
        play.Seconds(4);
        Assert.Equal((IslandFate.Won, IslandFate.Next), (Island(0).look.fate, Island(1).look.fate));
        Assert.Same(Island(1), Campaign.GetBelow<Chart>()!.ship.harbour);
        var ruin = Assert.Single(Ruins.Read(Island(0).look.ruins));
        Assert.Single(IslandPlans.Find(Campaign.levels[0].levelState.StoryID)!.houses,
            house => Vector2.Distance(house.place.ToGround2D(), ruin) < 0.3f);
        Assert.True(way.arrowCurrent.X > 0.7f);

        var lights = Campaign.GetBelow<WayLights>()!.layer;
        Island(0).isHovered = true;
        play.Seconds(0.5);
        var light = Assert.Single(lights.Children, static light => light.Active);
        Assert.Single(light.GetBelow<VertexListGraphic>()!.indices.Chunk(6));    // one way leads from there
        Island(0).isHovered = false;
        play.Seconds(0.5);
        Assert.DoesNotContain(lights.Children, static light => light.Active);

        play.Click(ScreenPlace(Island(1)));
        play.Until(HasLanded, seconds: 12_000, frame: 0.1);
        battle.levelLeaver.QuitToMap();
        play.WaitFor(static () => Varnhold.Skerrywar.Stack.Instance.campaignState.IsActive && FogVeil.amount == 0);
        Assert.Equal(IslandFate.Next, Island(1).look.fate);

        play.Press(Key.Escape);
        CampaignMapOptions.instance.AllBelow<ButtonWidget>()[^1].OnButtonClickedHandler();
        play.WaitFor(static () => TitleMenu.instance.isOpen);
        play.OpenChart();
        Assert.Equal(IslandFate.Won, Island(0).look.fate);
    }

    static bool HasLanded()
    {
        Thread.Sleep(1);    // frames fly by, but workers need time for the island
        return ChartRoad.hasLanded;
    }

    static Vector2 ScreenPlace(LevelVisuals island, Vector2 beside = default) =>
        CampaignMapUI.instance.cameraController.cameraRef.WorldToScreen(island.Transform.Position + (beside / Chart.scale).WithZ()).XY();
}
