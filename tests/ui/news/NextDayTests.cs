using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A player who is still there at midnight.</summary>
public sealed class NextDayTests
{
    sealed class Clock : TimeProvider
    {
        public TimeSpan ahead;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + ahead;
    }

    readonly Clock clock = new();

    public NextDayTests()
    {
        var folder = Path.Combine(UserFiles.Folder, Guid.NewGuid().ToString());
        NearServer.current = new GameServer(new() { database = Path.Combine(folder, "players.db"), isAtHome = true }, Log.Error, clock);
    }

    [Fact]
    public void A_new_day_never_comes_between_a_player_and_his_battle()
    {
        using var play = Play.OnIsland(2);
        var player = DataManager.Player!;
        play.WaitFor(static () => LoadingManager.Instance.Requests.Count == 0);
        var isHeldUp = false;
        LoadingManager.Instance.Refreshed += request => isHeldUp |= request is not null;
        clock.ahead = TimeSpan.FromDays(1);
        DataManager.SetServerTime(clock.GetUtcNow().ToUnixTimeMilliseconds());
        play.WaitFor(() => player.signIn.loginDay == 2);
        Assert.False(isHeldUp);
    }

    [Fact]
    public void A_new_day_begins_on_an_open_screen()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        Conquest.Win(2, play.WaitFor);
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1 } player && player.GetTask(1) is not null);
        var player = DataManager.Player!;
        player.signIn.receivedDays.Add(1);
        NewsMenu.instance.OpenMenu();
        var (task, midnight) = (player.GetTask(1)!.TaskId, player.GetTask(1)!.Timer);

        DataManager.SetServerTime(midnight + 1000);    // the game's clock is a little fast
        play.Seconds(1);
        clock.ahead = TimeSpan.FromDays(1);
        DataManager.SetServerTime(clock.GetUtcNow().ToUnixTimeMilliseconds());
        play.WaitFor(() => player.GetTask(1)!.TaskId != task && player.signIn.loginDay == 2);
        Assert.Equal(midnight + 86_400_000, player.GetTask(1)!.Timer);
        Assert.True(player.signIn.HasClaimableDay());
    }
}
