using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Net;

/// <summary>The game with the server that runs inside it.</summary>
public sealed class OwnServerTests : NetTest
{
    readonly string database = Path.Combine(UserFiles.Folder, Guid.NewGuid().ToString(), "players.db");
    readonly List<string> errors = [];

    public OwnServerTests() => Restart();

    void Restart()
    {
        GameLauncher.Instance.Object.Destroy();
        Frames();
        NearServer.Stop();
        NearServer.current = Open();
        scene.Add(ServerServices.Build());
    }

    GameServer Open() => new(new() { database = database, isAtHome = true }, errors.Add);

    [Fact]
    public void A_won_island_is_still_won_at_the_next_start()
    {
        SignIn();
        var player = DataManager.Player!;
        var (uid, level) = (player.Uuid, Proto.LevelInfo.Instance.First()!.number);
        Assert.True(player.IsFirstLevelUnbeaten());

        BattleStartResponse? battle = null;
        new BattleStartCommand(level, [player.GetHarbingersSorted()[0].Uuid]) { callback = reply => battle = reply }.Send();
        Until(() => battle is not null);
        var coins = player.GetGold().count;
        new BattleEndCommand(new()
        {
            StoryId = level, IsWin = true, InstanceId = battle!.InstanceId, ActionInfo = new(),
            House = { new Varnhold.Skerrywar.Protocol.House { Type = 1, RemainCount = 1 } },
            Hero = { battle.Hero.Select(hero => new BattleUpdate { HeroUuid = hero.HeroUuid, Morale = hero.Morale, Survive = true }) },
        }).Send();
        Until(() => !player.IsFirstLevelUnbeaten());
        var accepted = false;
        new BattleAcceptRewardCommand { callback = _ => accepted = true }.Send();
        Until(() => accepted);
        Assert.True(player.GetGold().count > coins);
        coins = player.GetGold().count;

        Restart();
        SignIn();
        Assert.NotSame(player, DataManager.Player);
        player = DataManager.Player!;
        Assert.Equal((uid, coins, false), (player.Uuid, player.GetGold().count, player.IsFirstLevelUnbeaten()));
        Assert.Empty(errors);
        Assert.Empty(messages);
    }

    [Fact]
    public void A_second_game_of_the_same_player_says_so_and_goes_on_when_the_first_has_ended()
    {
        SignIn();
        GameLauncher.Instance.Object.Destroy();
        Frames();
        var first = NearServer.current!;
        NearServer.current = null;
        NearServer.start = Open;
        try
        {
            scene.Add(ServerServices.Build());
            Until(() => messages.Count > 0);
            Assert.Equal(LocalizationHelpers.Translate("Error/HOME/InUse"), messages[0]);
            Profile.SetMaxDifficulty(CampaignDifficulty.Hard);
            Profile.SaveUserSave();     // as if the first one did that
            Profile.SetMaxDifficulty(CampaignDifficulty.Normal);
            var campaign = Profile.StartNewCampaign(seed: 1);    // which gets ready behind the title
            first.Dispose();
            answer!(LoginHub.MessageBoxResult.OK);
            SignIn();
            Assert.Single(messages);
            Assert.Equal(CampaignDifficulty.Hard, Profile.user.maxDifficulty);
            Assert.Same(campaign, Profile.campaign);
        }
        finally { NearServer.start = null; }
    }

    public override void Dispose()
    {
        NearServer.Stop();
        base.Dispose();
    }
}
