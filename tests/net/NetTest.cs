using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Net;

/// <summary>The game's services in an otherwise empty world, with a server inside the game.</summary>
public abstract class NetTest : WorldTest
{
    private protected readonly PlayServer server = new();
    protected readonly List<string> messages = [];
    protected readonly List<string> tips = [];
    protected Action<LoginHub.MessageBoxResult>? answer;

    protected NetTest()
    {
        LoginHub.ShowMessageBox = (message, _, onAnswer, _, _, _) =>
        {
            messages.Add(message);
            answer = onAnswer;
        };
        LoginHub.ShowTipText = (text, _) => tips.Add(text);
        LoginHub.ShowNotice = (term, _) => tips.Add(LocalizationHelpers.Translate(term));
        scene.Add(new("Waits") { new LoadingManager(), new SleepWatch() });
        scene.Add(ServerServices.Build());
    }

    /// <summary>Runs frames until a condition holds. Other threads work on it meanwhile, so it takes real time.</summary>
    /// <param name="hurry">Seconds of waiting for replies that each frame skips.</param>
    protected static void Until(Func<bool> condition, double hurry = 0)
    {
        for (var end = Time.SinceStart + 20; !condition(); Thread.Sleep(1))
        {
            Assert.True(Time.SinceStart < end, "It does not come to pass");
            NetClock.skipped += hurry;
            Frames();
        }
    }

    protected static LauncherState State => GameLauncher.Instance.state;

    protected static void SignIn()
    {
        Until(() => State == LauncherState.EGameRunning);
        Assert.Equal(ServerState.SERVER_CONNECTED, SFSManager.Instance.State);
    }

    public override void Dispose()
    {
        NearServer.current = null;
        (LoginHub.ShowMessageBox, LoginHub.ShowTipText, LoginHub.ShowNotice) = (null, null, null);
        NetClock.skipped = 0;
        base.Dispose();
    }
}
