using Varnhold.Skerrywar;

namespace Tests.Net;

/// <summary>What is said to a social network, and what its answers lead to.</summary>
public sealed class SocialTests : NetTest
{
    readonly List<string> said = [];
    readonly Friends network;

    public SocialTests() => SocialSdk.network = network = new(said);

    /// <summary>A network that lets people in who want to.</summary>
    sealed class Friends(List<string> said) : SocialNetwork
    {
        public bool isThere = true, wantsIn = true;
        public string? problem, asked;

        public override void Init(string applicationId, Action onDone)
        {
            said.Add("init " + applicationId);
            isInitialised = isThere;
            onDone();
        }

        public override void LogEvent(string name, IReadOnlyDictionary<string, object>? parameters)
        {
            said.Add(name);
            if (parameters is not null) throw new InvalidOperationException("too much");
        }

        public override void LogIn(IReadOnlyList<string> permissions, Action onDone)
        {
            said.Add("log in " + string.Join(' ', permissions));
            if (wantsIn) pass = new("proof", "5", permissions);
            onDone();
        }

        public override void ShareLink(string address, string title, string description, string picture, Action<string?> onDone)
        {
            said.Add($"share {address} {title} {description} {picture}");
            onDone(problem);
        }

        public override void AskFriends(string message, Action<string?> onDone)
        {
            said.Add("ask " + message);
            onDone(asked);
        }
    }

    [Fact]
    public void A_network_hears_of_each_start_and_its_failures_hurt_nobody()
    {
        SignIn();
        Assert.Equal(["init skerrywar", "App First Launches"], said);
        SocialSdk.LogEvent("Island", new Dictionary<string, object> { ["number"] = 5 });
        SocialSdk.Init(() => said.Add("done"));
        AnalyticsEvents.LogLaunch();
        Assert.Equal(["Island", "done", "App Launches"], said[2..]);
    }

    [Fact]
    public void The_first_start_is_counted_once_even_if_the_network_is_out_of_reach()
    {
        var (usual, counted) = (AnalyticsEvents.SendToAnalytics, new List<string>());
        AnalyticsEvents.SendToAnalytics = counted.Add;
        try
        {
            network.isThere = false;
            SignIn();
            AnalyticsEvents.LogLaunch();
        }
        finally { AnalyticsEvents.SendToAnalytics = usual; }
        Assert.Equal(["App First Launches", "App Launches"], counted);
    }

    [Fact]
    public void Who_signs_in_at_the_network_keeps_his_guests_account()
    {
        SignIn();
        server.web["/binding"] = () => """{"code":"SUCCESS","responseData":{"accounttype":"firebase","token":"new"}}""";
        network.wantsIn = false;
        AccountSdk.BindSocialAccount();
        Assert.DoesNotContain("/binding", server.asked);
        network.wantsIn = true;
        AccountSdk.BindSocialAccount();
        Until(() => AccountManager.Instance.Current!.token == "new");
        Assert.Contains("token=proof", server.forms[server.asked.IndexOf("/binding")]);
        Assert.Equal("log in public_profile email", said[^1]);
    }

    [Fact]
    public void Only_who_has_signed_in_shares_and_asks()
    {
        SignIn();
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_STORE_PAGE, "https://store.example");
        said.Clear();
        var answers = new List<string>();
        void Share() => SocialSession.ShareLink("island.png", shared => answers.Add("shared " + shared), "Held", "No house lost");
        void Ask(string? reply)
        {
            network.asked = reply;
            SocialSession.AppRequest("Come", friends => answers.Add("asked " + friends));
        }

        network.wantsIn = false;
        Share();
        Ask("{}");
        Assert.Equal(["log in public_profile email", "log in public_profile email"], said);

        network.wantsIn = true;
        Share();
        network.problem = "cancelled";
        Share();
        Assert.Equal("share https://store.example Held No house lost island.png", said[^1]);
        foreach (var reply in new[] { """{"to":"Una,Ulf"}""", """{"request":1}""", "<html>", "", null }) Ask(reply);
        Assert.Equal(["shared False", "asked ", "shared True", "shared False", "asked Una,Ulf", .. Enumerable.Repeat("asked ", 4)],
            answers);
    }

    /// <summary>The network knows only players of two stores, and the operator can take it away.</summary>
    [Theory]
    [InlineData("GooglePlay", "", true, true)]
    [InlineData("GooglePlay", "1", true, false)]
    [InlineData("Test", "", false, false)]
    public void Players_are_offered_the_network_where_it_knows_them(string platform, string isClosed, bool isReady, bool isEnabled)
    {
        SignIn();
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_PLATFORM_NAME, platform);
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_FACEBOOK_CLOSE, isClosed);
        PlatformSettings.Instance.CreatePlatform(scene.Add(new("Platform")));
        Assert.Equal((isReady, isEnabled), (SocialSdk.IsReady, SocialSession.IsEnabled));
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_FACEBOOK_CLOSE, "");
        Assert.Equal(isEnabled, SocialSession.IsEnabled);
    }
}
