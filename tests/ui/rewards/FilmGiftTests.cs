using Google.Protobuf.WellKnownTypes;
using Proto;
using Qel.UISystem;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Films that bring gifts, with a network that says at once that they were seen.</summary>
public sealed class FilmGiftTests
{
    const int doubling = 8, goldChest = 6;

    sealed class Network : AdService
    {
        public readonly List<string> shown = [];
        public readonly List<int> prepared = [];
        public bool isSeen = true;

        public override bool IsReady(AdInfoItem film) => true;

        public override void Preload(AdInfoItem film) => prepared.Add(film.AdId);

        /// <summary>Speaks as networks do: on a thread of its own, and more than once.</summary>
        public override void Show(AdInfoItem film, string context, Action<bool> onEnd)
        {
            shown.Add($"{film.AdId} {context}");
            var thread = new Thread(() =>
            {
                onEnd(isSeen);
                onEnd(!isSeen);
            });
            thread.Start();
            thread.Join();
        }
    }

    static long Coins => (long)DataManager.Player!.GetGold().count;

    /// <summary>Answers the game's question for a gift, instead of the server, which no network has told of a film.</summary>
    static void Reply(Play play, int film, params (ResourceId kind, int count)[] gifts)
    {
        var asked = 0;
        // Now and then the server is faster. Then the game asks once more
        play.Until(() => (asked = Enumerable.Range(1, 10_000).LastOrDefault(CommandManager.Instance.IsPending)) > 0);
        var info = new AdvertInfoPush
        {
            Advert = new() { Id = film, LookCount = 1, LastLookTime = ServerClock.NowMs }, RewardList = new(),
        };
        foreach (var (kind, count) in gifts)
            info.RewardList.Reward.Add(new Reward
            {
                Type = ERewardType.ResourceType, RewardCount = count,
                Resource = new() { ConfigId = (int)kind, Count = Coins + count },
            });
        var reply = new Response { SeqId = asked, Status = true, Detail = Any.Pack(new LookAdvertInfo { Info = info }) };
        Assert.True(CommandManager.Instance.OnResponse("advert.getAdvertPushInfo", reply));
    }

    [Fact]
    public void A_found_chest_opens_for_a_film_and_then_has_to_wait()
    {
        using var play = new Play("--size", "1280x720") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null);
        FindBoxContainer.Open(FindBoxType.GOLD);
        play.Seconds(1);
        var chest = FindBoxContainer.instance.m_findBoxUI;
        Assert.Equal(("100", "No film ready", true), State());

        var network = new Network { isSeen = false };
        ADManager.Instance.services.Add(network);
        var row = AdInfo.Instance.Find(goldChest)!;
        row.ChannelId = (int)AdServiceKind.E_HUAWEI;
        Assert.False(ADManager.Instance.IsAvailable(Film.ChestOfCoins));
        row.ChannelId = (int)AdServiceKind.E_GOOGLE_ADMOB;
        ADManager.RequestAds(AdRequestTiming.SHOP);
        Assert.Equal([1, 3], network.prepared);
        play.Frames();
        Assert.Equal(("100", "Open", false), State());
        chest.watchAdButton.OnClick();
        play.Frames();
        Assert.Equal(["6 "], network.shown);
        Assert.Equal(0, DataManager.Player!.GetRemainingAdvertLooks());

        network.isSeen = true;
        var coins = Coins;
        chest.watchAdButton.OnClick();
        play.Frames();
        // Meanwhile the game has lost the server, and finds it again
        DataManager.Instance.ApplyInit(new()
        {
            Uid = DataManager.Player.Uuid, ServerTime = ServerClock.NowMs, BattleTokenInfo = new(),
            AdvertInfo = new() { Advert = { new AdvertInfo { Id = goldChest } } },
        });
        Reply(play, goldChest, (ResourceId.Gold, 100));
        play.Frames(2);
        Assert.DoesNotContain(LoadingManager.Instance.Requests, static request => request.reason == LoadingReason.WAIT_AD_AWARD);
        Assert.Equal((coins + 100, 1), (Coins, DataManager.Player.GetRemainingAdvertLooks()));
        Assert.Equal("1 h", State().words);
        Assert.True(State().isClosed);
        chest.watchAdButton.OnClick();
        Assert.Equal(2, network.shown.Count);

        FindBoxContainer.instance.CloseMenu();
        FindBoxContainer.Open(FindBoxType.DIAMOND);
        Assert.Equal(("10", "Open", false), State());

        (string reward, string words, bool isClosed) State() =>
            (chest.rewardText.Value, chest.watchAdText.Value, chest.watchAdButton.disabled);
    }

    [Fact]
    public void What_a_film_has_brought_is_shown_also_after_a_new_start()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { storyData: not null } && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var (harvest, network) = (CampaignMapOnHookContainer.instance, new Network());
        ADManager.Instance.services.Add(network);
        harvest.OpenMenu();
        play.WaitFor(static () => LoadingManager.Instance.Requests.Count == 0);    // or the server's answer would empty the barns again
        play.Seconds(0.5);
        var triple = harvest.AllBelow<UIClickable>().First(static button => button.Name == "Triple");
        triple.OnClick();
        Assert.Empty(network.shown);    // the barns are empty
        DataManager.Player!.OnStoryInfo(new() { AllGoldCount = 30, LastTimer = ServerClock.NowMs, LastUpdateAutoTime = ServerClock.NowMs });
        DataManager.changes++;
        play.Frames();
        triple.OnClick();
        play.Frames();
        AssertShown(film: 11, mark: "×3");
        const int barrel = 1;
        DataManager.Instance.ApplyInit(new()
        {
            ServerTime = ServerClock.NowMs, BattleTokenInfo = new(), AdvertInfo = new() { Advert = { new AdvertInfo { Id = barrel } } },
        });
        AssertShown(barrel, mark: null);

        void AssertShown(int film, string? mark)
        {
            Reply(play, film, (ResourceId.Gold, 90));
            play.Frames(2);
            var cell = Assert.Single(RewardManagerUIMenu.instance.AllBelow<BaseItemPoolItem>());
            Assert.Equal(("90", mark), (cell.m_CountLB.Value, cell.m_DoubleObj!.GetBelow<Label>()?.Value));
            play.Seconds(1);
        }
    }

    [Fact]
    public void A_card_that_saves_the_player_from_films_hides_their_signs()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance);
        var button = Controls.Button("Film", new() { SizeDelta = new(300, 88) }, "LOADOUT/CHEER").WithFilm();
        TitleMenu.instance.Object.Add(button);
        var sign = button.GetBelow<FilmMark>()!.Get<Image>()!;
        play.Frames();
        Assert.True(sign.Enabled);
        DataManager.Instance.SyncRechargeData([new() { RechargeId = 8, ExpireTime = ServerClock.NowMs + 60_000 }]);
        play.Frames();
        Assert.False(sign.Enabled);

        FindBoxContainer.Open(FindBoxType.GOLD);
        var words = (RectTransform)FindBoxContainer.instance.m_findBoxUI.watchAdText.Transform;
        Assert.Equal(words.OffsetMin.X, -words.OffsetMax.X);    // in the middle of the button
    }

    [Fact]
    public void Found_chests_lie_where_the_player_was_last()
    {
        using var play = new Play("--size", "640x360") { isHidden = true };
        play.OpenChart();
        var (chart, save) = (CampaignMapUI.instance, Profile.campaign!);
        var manager = chart.GetBelow<FindBoxManager>()!;
        SceneObject[] chests = [manager.m_UIboxCollider1, manager.m_UIboxCollider2];
        Assert.All(chests, static chest => Assert.False(chest.Active));    // no network, no film
        ADManager.Instance.services.Add(new Network());
        DataManager.Player!.UpdateLevels(Enumerable.Range(1, 4).Select(static level =>
            new StoryInfo { StoryId = level, IsWin = level < 4, Star = { 1, 1, 1 } }));
        DataManager.changes++;
        play.Seconds(2);
        AssertLyingAt(4);    // as after a start of the game
        save.lastPlayedLevelIdx = 2;
        AssertLyingAt(2);
        manager.m_UIboxCollider2.Get<UIClickable>()!.OnClick();
        Assert.True(FindBoxContainer.instance.isOpen);
        Assert.True(FindBoxContainer.instance.m_findBoxUI.goldNode.Active);

        void AssertLyingAt(int island)
        {
            play.Frames(2);
            var place = (RectTransform)chart.nodes.Find(island)!.Transform;
            Assert.All(chests, chest =>
            {
                Assert.True(chest.ActiveInScene);
                Assert.InRange(Vector3.Distance(chest.Transform.Position, place.Position), 1, place.GetWorldRect().Width);
            });
        }
    }

    /// <summary>The fourth island also brings a new hero, whom the player meets before he sails on.</summary>
    [Fact]
    public void A_film_doubles_what_a_battle_has_brought_once()
    {
        using var play = Play.OnIsland(level: 3);
        var network = new Network { isSeen = false };
        ADManager.Instance.services.Add(network);
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        play.Until(() => manager.islandStateTree.resultButtonsState.IsActive);
        var card = Scenes.First<VictoryCardUI>()!;
        var twice = card.AllBelow<Qel.UISystem.UIClickable>(inactive: true).First(static button => button.Object.Name == "ADButton");
        Assert.True(twice.Object.ActiveInScene);
        twice.OnClick();
        play.Frames();
        Assert.False(twice.disabled);    // the film wasn't seen to its end, so the player may choose again

        network.isSeen = true;
        var coins = Coins;
        twice.OnClick();
        twice.OnClick();
        card.normalButton.OnClick();
        play.Frames();
        Assert.Equal([$"{doubling} 4", $"{doubling} 4"], network.shown);
        Reply(play, doubling, (ResourceId.Gold, 90));
        play.Frames(5);
        Assert.Equal(coins + 90, Coins);
        var cell = Assert.Single(card.AllBelow<BaseItemPoolItem>());
        Assert.Equal(("90", true), (cell.m_CountLB.Value, cell.m_DoubleObj!.Active));
        play.Until(static () => NewHeroGetUIContainer.instance.isOpen);
        Assert.Equal("Won on island 1-4", NewHeroGetUI.Instance.m_herotext.Value);
        Assert.Contains(DataManager.Player!.GetHarbingersSorted(), static hero => hero.Id == 4);
        play.Seconds(1);
        play.Press(Key.Enter);
        play.Until(() => manager.currentIsland.Target is null, 10);
    }
}
