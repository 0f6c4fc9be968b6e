using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

public sealed class ChapterTests : Islands.IslandTest
{
    readonly Campaign campaign = Chapters.Open(Profile.StartNewCampaign(seed: 1), chapter: 1);

    public ChapterTests()
    {
        PrefabManager.Instance.island = IslandTemplate.Build();
        SceneObject islands = new("Islands"), map = new("Map");
        var campaigns = new CampaignManager
        {
            islandGenerator = new() { islandContainer = islands.Transform }, campaignContainer = map.Transform,
        };
        scene.Add(new SceneObject("Campaigns") { campaigns, campaigns.islandGenerator, islands, map });
        for (var steps = campaigns.BuildCampaign(campaign); steps.MoveNext();) { }
    }

    static void Make(LevelNode level)
    {
        level.proxy.RequestGeneration();
        for (; level.proxy.isBusy; Thread.Sleep(1)) Frames();
        Assert.Equal(IslandProxy.ProxyState.Ready, level.proxy.state);
    }

    [Fact]
    public void The_seed_for_bad_days_gives_an_island_at_once()
    {
        campaign.levels[0].levelState.seed1 = Chapters.provenSeed;
        Make(campaign.levels[0]);
        Assert.DoesNotContain(complaints, line => line.Contains("thrown away"));
    }

    [Fact]
    public void An_island_leaves_all_others_as_they_were_authored()
    {
        var wishes = campaign.levels.ConvertAll(static level => level.levelState.coinTarget);
        campaign.levels[0].levelState.seed1 = 100;
        Make(campaign.levels[0]);
        Assert.Equal(wishes, campaign.levels.ConvertAll(static level => level.levelState.coinTarget));
    }

    /// <summary>If one island of a voyage holds more or fewer coins than planned, others make up for it.</summary>
    [Fact]
    public void All_islands_of_a_voyage_together_keep_their_coins()
    {
        campaign.save.prefs = campaign.save.prefs with { difficulty = CampaignDifficulty.Easy };
        var planned = Total();
        var surprises = 0;
        foreach (var level in campaign.levels.Take(4))
        {
            level.levelState.seed1 = 100;
            var wanted = level.levelState.coinTarget;
            Make(level);
            if (level.levelState.coinCount != wanted) surprises++;
            Assert.Equal(planned, Total());
            Assert.Equal(level.levelState.coinCount, level.levelState.houses.Sum(house => house.value));
        }
        Assert.True(surprises > 0, "Try another seed: all islands were as planned");

        int Total() => campaign.levels.Sum(level => level.levelState.goodSeed ? level.levelState.coinCount : level.levelState.coinTarget);
    }

    [Fact]
    public void The_way_leads_past_heroes_who_can_be_won()
    {
        var night = Chapters.Open(Profile.StartNewCampaign(seed: 1), chapter: 5);
        foreach (var level in night.levels.Take(4)) level.levelState.unlocked = true;
        foreach (var level in night.levels.Take(2)) level.levelState.isWon = true;
        Assert.Equal(4, night.Next!.index);    // Ragnvi lives there, beside the shortest way
        night.Next.levelState.isWon = true;
        Assert.Equal(3, night.Next.index);
    }

    [Fact]
    public void The_last_island_has_a_tune_of_its_own_until_it_is_won()
    {
        const string tune = "Mus/LastWorldCampaign";
        var (before, last) = (Sounds.Book, campaign.levels[^1].levelState);
        Sounds.Book = new(("test.sound", $"event {tune}\n  loop 1\n  noise pink\n"));
        try
        {
            last.unlocked = true;
            scene.Add(new SceneObject("Music") { new CampaignMapMusic() });
            Frames(2);
            Assert.True(Sounds.IsPlaying(tune));
            last.isWon = true;
            Frames(2);
            Assert.False(Sounds.IsPlaying(tune));
        }
        finally { Sounds.Book = before; }
    }

    sealed class BrokenPart : CampaignComponent, ICampaignGenerator
    {
        public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
        {
            yield return default;
            throw new InvalidDataException("A page is missing");
        }
    }

    [Fact]
    public void A_map_that_cannot_be_finished_is_taken_away()
    {
        var broken = Chapters.Open(Profile.StartNewCampaign(seed: 1), chapter: 2);
        broken.Object.Add(new SceneObject("Last page") { new BrokenPart() });
        var state = Chance.Main.State;
        Assert.Throws<InvalidDataException>(() =>
        {
            for (var steps = CampaignManager.Instance.BuildCampaign(broken); steps.MoveNext();) { }
        });
        Assert.True(broken.IsDestroyed);
        Assert.Null(CampaignManager.Instance.GetCampaign());
        Assert.Equal(state, Chance.Main.State);
    }
}
