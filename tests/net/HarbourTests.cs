using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Net;

/// <summary>Starts the whole game with a server that is not there at first.</summary>
public sealed class HarbourTests
{
    [Fact]
    public void At_the_title_the_player_sees_what_has_to_be_done_first_and_can_do_without()
    {
        Settings.Open(null);
        _ = new PlayServer();
        using var play = new Play("--size", "960x540");
        play.Until(() => TitleMenu.instance.isOpen);
        var isLeft = false;
        LoginHub.LeaveLoading = () => isLeft = true;
        LoginHub.ShowLoadingStatus!("Taking cargo aboard: 0.42 of 1.30 MB");
        LoginHub.SetLoadingProgress!(0.32f);
        play.isHidden = true;
        play.Seconds(1);
        play.Save("net/update");
        play.Press(Key.Enter);    // shows the focus
        play.Press(Key.Enter);
        Assert.False(TitleMenu.instance.hasStarted);
        play.Click(new(422, 140));
        play.Until(() => isLeft, seconds: 2);
        LoginHub.ShowLoadingStatus("");
        play.Press(Key.Enter);    // shows the focus again, after the pointer
        play.Frames(5);
        play.Press(Key.Enter);
        Assert.True(TitleMenu.instance.hasStarted);
        LoginHub.LeaveLoading = null;
        NearServer.Stop();
    }

    [Fact]
    public void A_player_who_sails_before_his_server_answers_is_told_and_gets_there()
    {
        Settings.Open(null);
        var server = new PlayServer();
        server.web["/account/login"] = () => "<html>";
        using var play = new Play("--size", "320x180");
        play.Until(() => TitleMenu.instance.isOpen);
        TitleMenu.instance.Sail();
        play.isHidden = true;
        var box = MessageBoxManagerUIMenu.instance;
        play.Until(() => box.isOpen && !TitleMenu.instance.Object.Active, seconds: 20_000, frame: 0.05);

        server.web["/account/login"] = () => PlayServer.loggedIn;
        play.isHidden = false;
        play.Seconds(1);
        play.Save("net/no-server");
        play.Press(Key.Enter);    // the first press only shows the focus
        play.Press(Key.Enter);
        play.Until(() => GameLauncher.isPlayerKnown, seconds: 20);
        Assert.False(box.isOpen);
        Assert.Equal(LauncherState.EGameRunning, GameLauncher.Instance.state);
        NearServer.Stop();
        play.ForgetErrors();    // what the server said at first could not be understood
    }
}
