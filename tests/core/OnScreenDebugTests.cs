using Qel.OnScreenDebug;

namespace Tests.Core;

public sealed class OnScreenDebugTests : WorldTest
{
    readonly DebugChannelGroup group = new("Gulls", firstAutoChannel: 100);

    OnScreenDebugMessageManager Manager()
    {
        var manager = new OnScreenDebugMessageManager();
        scene.Add(new SceneObject("Messages") { manager });
        return manager;
    }

    static IEnumerable<string> Seen(OnScreenDebugMessageManager manager)
    {
        List<OnScreenDebugMessageManager.Message> messages = [];
        manager.CopyTo(messages);
        return messages.Select(static message => message.text);
    }

    [Fact]
    public void Nothing_is_asked_for_that_nobody_sees()
    {
        var asked = 0;
        void Show(DebugVerbosity verbosity) => OnScreenDebug.Show(group, 0, 1, verbosity, $"{++asked} gulls");

        Show(DebugVerbosity.Quiet);
        Assert.Equal(0, asked);
        var manager = Manager();
        Show(DebugVerbosity.Normal);
        Assert.Equal(0, asked);
        Show(DebugVerbosity.Quiet);
        group.Verbosity = DebugVerbosity.Normal;
        Show(DebugVerbosity.Normal);
        Assert.Equal(["2 gulls"], Seen(manager));
        manager.Object.Active = false;
        Show(DebugVerbosity.Quiet);
        Assert.Equal(2, asked);
    }

    [Fact]
    public void A_message_stays_for_its_time_unless_another_takes_its_channel()
    {
        var manager = Manager();
        for (var i = 0; i < 3; i++) OnScreenDebug.Show(group, group.AutoChannel, 1 + i, DebugVerbosity.Quiet, $"{i}");
        Assert.Equal(["0", "1", "2"], Seen(manager));
        OnScreenDebug.Show(group, 101, 5, DebugVerbosity.Quiet, $"one");
        Frames(90);
        Assert.Equal(["one", "2"], Seen(manager));
        OnScreenDebug.ShowException(new InvalidOperationException("No wind"), "Sailing", 5);
        OnScreenDebug.Clear(group, 102, 110);
        Assert.Equal(["one", "Sailing: InvalidOperationException: No wind"], Seen(manager));
        OnScreenDebug.Clear(group);
        Assert.Single(Seen(manager));
    }
}
