using Varnhold.Skerrywar;

namespace Tests.Net;

public sealed class SignInTests : NetTest
{
    [Fact]
    public void A_guest_signs_in_and_is_known_at_the_next_start()
    {
        SignIn();
        Assert.Equal(["/parameter/info", "/account/init", "/account/login", "/game/state"], server.asked);
        var login = Assert.Single(server.logins);
        Assert.Equal((7, "secret", 3, "device-1", "GooglePlay", 1),
            (login.Aid, login.Token, login.ServerId, login.DeviceId, login.Pf, login.Language));
        Assert.Equal("device-1|Anonymous|7|70", Settings.GetText("_Cached_AccountData_"));
        Assert.Empty(messages);
        var firstLaunch = Settings.GetInt("App First Launches Time");
        Assert.InRange(DateTimeOffset.UtcNow.ToUnixTimeSeconds() - firstLaunch, 0, 60);
        Settings.Set("App First Launches Time", 7);
        AnalyticsEvents.LogLaunch();
        Assert.Equal(7, Settings.GetInt("App First Launches Time"));
        Until(() => LoadingManager.Instance.Requests.Count == 0);
    }

    /// <summary>Ways in which a server can fail, each with the term of what the player is told.</summary>
    static readonly Dictionary<string, (Action<PlayServer> fail, string message)> failures = new()
    {
        ["does not know the device"] = (s => s.web["/account/init"] = () => """{"code":"FAIL","errorCode":5}""", network),
        ["never answers"] = (s => s.web["/account/init"] = () => null, network),
        ["refuses the guest"] = (s => s.web["/account/login"] = () => """{"code":"FAIL"}""", network),
        ["talks nonsense"] = (s => s.web["/account/login"] = () => "<html>", network),
        ["forgets half of it"] = (s => s.web["/account/login"] = () => """{"code":"SUCCESS","responseData":{"aid":7,"uid":70}}""", network),
        ["names no place to connect to"] = (s => s.web["/account/login"] = () => PlayServer.loggedIn.Replace("[1,2]", "[]"), network),
        ["is closed"] = (s => s.web["/game/state"] = () => """{"code":"SUCCESS","responseData":{"state":-1}}""", full),
        ["has lost its door"] = (s => s.web["/game/state"] = () => "{}", full),
        ["does not listen"] = (s => s.isDeaf = true, network),
        ["lets nobody in"] = (s => s.refuses = true, network),
        ["sends no player"] = (s => s.sendsNoPlayer = true, network),
    };

    const string network = "Error/TIPS/Network", full = "Error/HOME/NotWritable";

    public static TheoryData<string> Failures => [.. failures.Keys];

    [Theory, MemberData(nameof(Failures))]
    public void Whatever_a_server_does_the_player_is_told_and_can_try_again(string what)
    {
        failures[what].fail(server);
        Until(() => messages.Count > 0, hurry: 0.05);
        Assert.Equal(LocalizationHelpers.Translate(failures[what].message), messages[0]);
        Assert.Equal(LauncherState.ELauncherErr, State);
        Assert.Empty(LoadingManager.Instance.Requests);

        server.web.Remove("/account/init");
        server.web.Remove("/game/state");
        server.web["/account/login"] = () => PlayServer.loggedIn;
        server.isDeaf = server.refuses = server.sendsNoPlayer = false;
        answer!(LoginHub.MessageBoxResult.OK);
        SignIn();
        Assert.Single(messages);
    }

    [Theory]
    [InlineData("config.ini", null)]
    [InlineData("config.ini", "[SETTING]\nCONFIG_OF_PLATFORM_NAME = Abacus;")]
    [InlineData("config.ini", "[SETTING]\nCONFIG_OF_ACCOUNT_SERVER = skerrywar example;")]
    [InlineData("version.txt", null)]
    public void A_file_that_makes_no_sense_is_named_until_it_is_mended(string file, string? text)
    {
        var whole = Content.Folder;
        Content.Folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
        Directory.CreateDirectory(Content.FullPath("texts"));
        foreach (var path in Directory.GetFiles(whole).Concat(Directory.GetFiles(Path.Combine(whole, "texts"))))
            File.Copy(path, Content.FullPath(Path.GetRelativePath(whole, path)));
        try
        {
            if (text is null) File.Delete(Content.FullPath(file));
            else File.WriteAllText(Content.FullPath(file), text);
            Until(() => messages.Count > 0);
            Assert.EndsWith($"\"{file}\"", messages[0]);
        }
        finally
        {
            Directory.Delete(Content.Folder, recursive: true);
            Content.Folder = whole;
        }
        answer!(LoginHub.MessageBoxResult.OK);
        SignIn();
        Assert.Single(messages);
    }
}
