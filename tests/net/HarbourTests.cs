using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Net;

/// <summary>Starts the whole game with a server that is not there at first.</summary>
public sealed class HarbourTests
{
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
    }
}
