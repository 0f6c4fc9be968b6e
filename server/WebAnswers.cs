using System.Globalization;
using System.Text.Json.Nodes;

namespace Varnhold.Skerrywar.Server;

/// <summary>What the game asks over the web before and beside its connection: accounts, the list of servers, payments.</summary>
sealed class WebAnswers(ServerSettings settings, Database database, Accounts accounts, Players players, long now, Func<bool> mayJoin)
{
    /// <summary>
    /// Whether players can be served. If not, the game shows that the harbour is being mended, and a balancer sends them elsewhere.
    /// </summary>
    public static readonly string open = Done(new JsonObject { ["state"] = 0 }), closed = Done(new JsonObject { ["state"] = -1 });

    readonly Orders orders = new(database, players, settings.StoreKey);

    /// <exception cref="Refusal">This can't be done now.</exception>
    public string Answer(string path, IReadOnlyDictionary<string, string> form)
    {
        return path switch
        {
            "/account/init" => Init(),
            "/account/login" => Login(),
            "/parameter/info" => Done(NewestRelease()),
            "/get/serverlist" => ServerList().ToJsonString(),
            "/log/login" or "/log/cdn" or "/get/notice" => Done([]),
            "/order/create" => OrderFor("aid", "rechargeId") is { } order ? Done(new() { ["orderNo"] = order }) : Failed("NOT_AVAILABLE"),
            "/createOrder" => OrderFor("account", "skusid") is { } order
                ? new JsonObject { ["result"] = 0, ["orderNo"] = order }.ToJsonString() : new JsonObject { ["result"] = 1 }.ToJsonString(),
            "/google/order" or "/huawei" => TakePayment(),
            "/film/seen" => TakeFilm(),

            // Accounts of other services can't be checked here, so nobody is taken for one.
            _ => Failed("NOT_AVAILABLE"),
        };

        // No database takes a zero within a text.
        string Field(string name) => form.GetValueOrDefault(name, "").Replace("\0", "");

        string Init() => Done(new JsonObject
        {
            ["deviceId"] = Field("newdevice") != "1" && Accounts.IsDeviceId(Field("deviceid")) ? Field("deviceid") : Accounts.NewDeviceId(),
        });

        string Login()
        {
            var device = Field("deviceid");
            if (Field("accounttype") != "Anonymous") return Failed("NOT_AVAILABLE");
            if (!Accounts.IsDeviceId(device)) return Failed("WRONG_DEVICE");
            var (aid, isNew) = Accounts.FindOrAdd(database, device, settings.isAtHome, mayJoin);
            var here = settings.servers.FindAll(server => server.id == settings.id);    // a world may have several addresses
            return Done(new JsonObject
            {
                ["aid"] = aid,
                ["uid"] = 0,
                ["isNew"] = isNew ? 1 : 0,
                ["deviceId"] = device,
                ["token"] = accounts.NewToken(aid, now),
                ["serverInfo"] = new JsonObject { ["zone"] = here[0].zone, ["name"] = here[0].name, ["id"] = settings.id, ["state"] = 0 },
                ["connectInfo"] = ConnectInfo(here),
            });
        }

        // Each store has names of its own for the account and for what is bought.
        string? OrderFor(string account, string thing) =>
            orders.IsOpen && long.TryParse(Field(account), NumberStyles.None, CultureInfo.InvariantCulture, out var aid)
            && accounts.Check(Field("token"), aid, now) is not null
            && int.TryParse(Field(thing), NumberStyles.None, CultureInfo.InvariantCulture, out var recharge)
                ? orders.Number(Field("orderkey"), aid, recharge)?.ToString(CultureInfo.InvariantCulture) : null;

        string TakePayment() =>
            orders.Take(Field("orderId"), Field("oriJson"), Field("signature")) ? Done([]) : Failed("NOT_PAID");

        // The word is "uid film time context"; the time, in milliseconds, keeps it from being used twice.
        string TakeFilm()
        {
            var word = Field("word");
            if (!orders.IsSigned(word, Field("signature")) || word.Split(' ', 4) is not [var who, var which, var when, var context]
                || !long.TryParse(who, NumberStyles.None, CultureInfo.InvariantCulture, out var uid)
                || !int.TryParse(which, NumberStyles.None, CultureInfo.InvariantCulture, out var film)
                || !long.TryParse(when, NumberStyles.None, CultureInfo.InvariantCulture, out var time))
                return Failed("NOT_SEEN");
            players.Visit(uid, "film " + which, turn => Films.Report(turn, film, context, time));
            return Done([]);
        }
    }

    JsonObject NewestRelease() => settings.Release is not { } release ? [] : new()
    {
        ["bigVersion"] = release.gameVersion, ["smallVersion"] = release.number, ["downloadUrl"] = settings.newestGame ?? "",
        ["cdn"] = new JsonArray([.. settings.releaseAddresses.Select(static address => JsonValue.Create(address))]),
    };

    JsonObject ServerList() => new()
    {
        ["connectInfo"] = ConnectInfo(settings.servers),
        ["serverList"] = new JsonArray([.. settings.servers.Select(static server => new JsonObject
        {
            ["serverId"] = server.id, ["name"] = server.name, ["zone"] = server.zone, ["isRecommend"] = 1,
        })]),
    };

    /// <summary>Games know one list of ports for each host.</summary>
    static JsonArray ConnectInfo(List<ListedServer> servers) =>
        new([.. servers.GroupBy(static server => server.host, static server => JsonValue.Create(server.port))
            .Select(static host => new JsonObject { ["ip"] = host.Key, ["ports"] = new JsonArray([.. host]) })]);

    static string Done(JsonObject data) => new JsonObject { ["code"] = "SUCCESS", ["responseData"] = data }.ToJsonString();

    public static string Failed(string why) => new JsonObject { ["code"] = "FAIL", ["errorCode"] = why }.ToJsonString();
}
