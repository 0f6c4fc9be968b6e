using Varnhold.Skerrywar;

namespace Tests.Net;

public sealed class AccountTests : NetTest
{
    [Fact]
    public void An_account_is_written_and_read_as_seven_parts()
    {
        var account = new AccountRecord("5", "n", "");
        Assert.Equal("5##n###-1#0", account.ToText());
        Assert.Equal(account.ToText(), AccountRecord.Parse(account.ToText())!.ToText());
        Assert.All(["1#2#3#4#5#6", "1#2#3#4#5#six#7", "", "1#2#na#me#4#5#6#7"], text => Assert.Null(AccountRecord.Parse(text)));
    }

    /// <summary>All guests are shown by one name, so only their numbers tell the accounts apart.</summary>
    [Fact]
    public void Guests_are_told_apart_by_their_numbers()
    {
        AccountRecord one = new("1", "Anonymous", ""), other = new("2", "Anonymous", ""), unnamed = new("", "Anonymous", "");
        Assert.True(one == other);
        Assert.False(one.IsSame(other) || unnamed.IsSame(new("", "Anonymous", "")));
        Assert.True(one.IsSame(new("1", "somebody", "")) && unnamed.IsSame(unnamed));

        SignIn();
        var zone = ConnectorInfoStore.Current!.Zone;
        DataManager.Instance.CacheServerData(9, "Other", "South", notRecommended: false);
        other.SelectServer(9);
        Assert.Equal((9, zone), (other.serverId, ConnectorInfoStore.Current.Zone));
        AccountManager.Instance.SelectServer(9);
        Assert.Equal("South", ConnectorInfoStore.Current.Zone);
    }

    [Fact]
    public void The_last_to_sign_in_comes_first()
    {
        var accounts = new[] { "1##b###0#5", "2##a###0#5", "3##c###0#9" }.Select(text => AccountRecord.Parse(text)!);
        Assert.Equal("321", string.Concat(accounts.Order().Select(account => account.aid)));
    }

    [Fact]
    public void An_account_goes_on_with_the_player_it_had_on_a_server()
    {
        SignIn();
        const string players = """
            [{"uid":1,"playerName":"Ulf","playerLevel":3,"vipLevel":0,"icon":1,"isLastLoginUser":0,"avatarBox":0},
             {"uid":"2","playerName":"Una","playerLevel":4,"vipLevel":0,"icon":1,"isLastLoginUser":1,"avatarBox":0}]
            """;
        DataManager.Instance.CacheServerData(4, "Other", "West", notRecommended: false);
        var server = DataManager.Instance.GetSortedServerData().Find(s => s.id == 4)!;
        PlayerSummary.Ingest(players, 4, "7");
        Assert.Equal(("Ulf", 2L), (server.SelectRole("7")!.playerName, server.GetRoles("7").Single(role => role.isLastLoginUser).uid));
        Assert.Null(server.SelectRole("8"));

        LastPlayers.Remember("7", 4, 2);
        PlayerSummary.Ingest(players, 4, "7");
        Assert.Equal("Una", server.SelectRole("7")!.playerName);
        Assert.Equal("""{"3":0,"4":2}""", Settings.GetText("Account_7_Server_Uid_Map"));

        foreach (var nonsense in new[] { "", "{}", "[{}]", "[7]", "nothing" }) PlayerSummary.Ingest(nonsense, 4, "7");
        Assert.Equal(2, server.GetRoles("7").Count);
    }

    /// <summary>
    /// The name that a device has stored, whether the server takes it as new, and what is stored after the server has named it "device-1".
    /// </summary>
    [Theory]
    [InlineData("", "1", "device-1|Anonymous|7|70")]
    [InlineData("old|Anonymous|5|50", "0", "device-1|Anonymous|7|70")]
    [InlineData("old||5|50", "0", "device-1|Anonymous|7|70")]
    public void A_device_is_known_by_the_name_that_the_server_gave_it(string stored, string isNew, string after)
    {
        Settings.Set("_Cached_AccountData_", stored);
        SignIn();
        var form = server.forms[server.asked.IndexOf("/account/init")];
        Assert.Contains("newdevice=" + isNew, form);
        Assert.Matches(stored == "" ? "deviceid=[0-9a-f]{32}&" : "deviceid=old&", form);
        Assert.Equal(after, Settings.GetText("_Cached_AccountData_"));
    }

    [Fact]
    public void A_guest_can_be_linked_with_another_account_and_exchange_it()
    {
        SignIn();
        server.web["/binding"] = () => """{"code":"SUCCESS","responseData":{"accounttype":"firebase","token":"new"}}""";
        AccountSdk.RequestBinding("proof", "firebase");
        Until(() => AccountManager.Instance.Current!.token == "new");
        Assert.Equal(("7", "firebase"), (AccountManager.Instance.Current!.aid, AccountManager.Instance.Current.accountType));

        server.web["/replaceAccount"] = () => """
            {"code":"SUCCESS","responseData":{"aid":8,"uid":80,
            "serverInfo":"{\"zone\":\"North\",\"name\":\"First\",\"serverId\":3,\"state\":0,\"userInfo\":\"\"}"}}
            """;
        AccountSdk.RequestAccountSwitch("proof", "firebase");
        Until(() => messages.Count > 0);    // the game signs in anew
        Assert.Equal("device-1|firebase|8|80", Settings.GetText("_Cached_AccountData_"));
        Assert.Empty(LoadingManager.Instance.Requests);
    }
}
