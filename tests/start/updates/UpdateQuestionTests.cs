using Varnhold.Skerrywar;

namespace Tests.Start;

/// <summary>What the player is asked while the game looks for new data.</summary>
public sealed class UpdateQuestionTests : WorldTest
{
    readonly FileServer server = new() { bigVersion = "9.0" };
    readonly (string version, string address) usual = (LoginHub.Version, LoginHub.ServiceAddress);
    readonly List<LoginHub.MessageBoxLayout> asked = [];
    Action<LoginHub.MessageBoxResult>? answer;

    public UpdateQuestionTests()
    {
        (LoginHub.Version, LoginHub.ServiceAddress) = ("1.0", server.Address);
        LoginHub.ShowMessageBox = (_, layout, onAnswer, _, _, _) =>
        {
            asked.Add(layout);
            answer = onAnswer;
        };
    }

    /// <summary>Without a page there is nothing to fetch, and the only answer goes on with what is there.</summary>
    [Theory]
    [InlineData("", LoginHub.MessageBoxLayout.OK_Only, LoginHub.MessageBoxResult.OK)]
    [InlineData("https://game.example", LoginHub.MessageBoxLayout.Left_Right, LoginHub.MessageBoxResult.Right)]
    public void Who_has_an_old_game_can_play_on(string page, LoginHub.MessageBoxLayout expected, LoginHub.MessageBoxResult stays)
    {
        server.downloadUrl = page;
        var isOver = false;
        scene.Add(new SceneObject("Updates")
        {
            new VersionUpBehaviour { infoUrl = server.Address + "/parameter/info?", onFinished = () => isOver = true },
        });
        for (var patience = 3000; answer is null; patience--)
        {
            Assert.True(patience > 0, "Nobody asks");
            Thread.Sleep(5);
            Frames();
        }
        Assert.Equal([expected], asked);
        answer(stays);
        Frames(2);
        Assert.True(isOver);
    }

    public override void Dispose()
    {
        server.Dispose();
        (LoginHub.Version, LoginHub.ServiceAddress) = usual;
        LoginHub.ShowMessageBox = null;
        base.Dispose();
    }
}
