using System.Security.Cryptography;
using System.Text;
using Google.Protobuf.WellKnownTypes;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>What a player gets beside battles: from the market, by mail, day by day and for money.</summary>
public sealed class MarketTests : ServerTest
{
    readonly RSA store = RSA.Create(2048);

    public MarketTests()
    {
        File.WriteAllText(settings.storeKey = Path.Combine(folder, "store.pem"), store.ExportSubjectPublicKeyInfoPem());
        Restart();
    }

    [Fact]
    public void Chests_are_free_now_and_then_and_else_take_keys_before_gems()
    {
        using var client = ServerClient.SignedIn(server);
        var silver = new DrawCardRequest { CardPoolId = 2, Count = 1 };
        var chest = client.Ask<DrawCardResponse>("draw.drawCard", silver).DrawCardInfo;
        Assert.Equal(clock.now.AddHours(4).ToUnixTimeMilliseconds(), chest.NextFreeTime);

        var letter = client.Ask<GetAllMailResponse>("mail.getAll").Mail[0];
        client.Ask<ReceiveMailResponse>("mail.receiveMail", new ReceiveMailRequest { MailUuid = letter.Uuid });
        Assert.Equal((ERewardType.ItemType, 3, 0), Paid(client, "draw.drawCard", silver));
        Assert.Equal((ERewardType.ResourceType, 2, 20), Paid(client, "draw.drawCard", silver));        // 30 gems
        Assert.Equal(1, client.Refusal("draw.drawCard", new DrawCardRequest { CardPoolId = 2, Count = 7 }));
        Assert.Equal(8, client.Refusal("draw.drawCard", silver));
        clock.now += TimeSpan.FromHours(4);
        Assert.Equal(1, client.Refusal("draw.drawCard", new DrawCardRequest { CardPoolId = 2, Count = 2 }));       // no longer in a row
        Assert.Equal(2, client.Ask<DrawCardResponse>("draw.drawCard", silver).DrawCardInfo.FreeCount);
        Assert.Equal(40, client.Refusal("draw.drawCard", new DrawCardRequest { CardPoolId = 3, Count = 1 }));      // that one is for films
    }

    /// <summary>The last thing paid for a command, and how much of it is left.</summary>
    static (ERewardType kind, int id, long left) Paid(ServerClient client, string command, Google.Protobuf.IMessage request)
    {
        client.pushes.Clear();
        Assert.True(client.Refusal(command, request) == 0);
        var cost = client.pushes.Select(static push => push.message).OfType<PushCostList>().Single().CostList.Cost.Single();
        return (cost.Type, cost.Id, cost.Count);
    }

    [Fact]
    public void Each_day_brings_a_gift_and_new_tasks()
    {
        using var client = ServerClient.SignedIn(server);
        var gift = new ReceiveSevenDayRewardRequest { Day = 1 };
        var coins = client.Ask<ReceiveSevenDayRewardResponse>("activity.receiveSevenDayReward", gift).RewardList.Reward[0];
        Assert.Equal(80, coins.RewardCount);
        Assert.Equal(12, client.Refusal("activity.receiveSevenDayReward", gift));
        gift.Day = 2;
        Assert.Equal(39, client.Refusal("activity.receiveSevenDayReward", gift));
        var before = client.Ask<GetTaskInfoResponse>("task.info").TaskInfo;

        clock.now += TimeSpan.FromDays(1);
        client.pushes.Clear();
        Assert.Equal(2, client.Ask<ReceiveSevenDayRewardResponse>("activity.receiveSevenDayReward", gift).RewardList.Reward[0].Item.Count);
        var after = client.Ask<GetTaskInfoResponse>("task.info").TaskInfo;
        Assert.Single(client.pushes, static push => push.name == "push.init");      // the game learns that all counts begin anew
        Assert.Equal([104, 201, 301], before.Select(static task => task.TaskId));
        Assert.Equal([106, 201, 301], after.Select(static task => task.TaskId));       // he has no runes, and has not met other raiders yet
        Assert.Equal(clock.now.UtcDateTime.Date.AddDays(1), DateTimeOffset.FromUnixTimeMilliseconds(after[0].Timer).UtcDateTime);
    }

    [Fact]
    public void A_gift_word_opens_once_for_everybody()
    {
        using var client = ServerClient.SignedIn(server);
        var gift = client.Ask<ReceiveRewardResponse>("giftCode.receiveReward", new ReceiveRewardRequest { Code = " herring" });
        Assert.Equal(50, gift.Reward.Reward[0].RewardCount);
        Assert.Equal(12, client.Refusal("giftCode.receiveReward", new ReceiveRewardRequest { Code = "HERRING" }));
        Assert.Equal(13, client.Refusal("giftCode.receiveReward", new ReceiveRewardRequest { Code = "cod" }));
    }

    /// <summary>The key of an order for something, as the game gets it.</summary>
    static string Order(ServerClient client, int recharge) =>
        client.Ask<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = recharge }).Token;

    /// <summary>Reports a payment with the store's signature under it, or under something else.</summary>
    string? Pay(ServerClient client, string key, string payment, string? signed = null, string path = "/google/order")
    {
        var signature = store.SignData(Encoding.UTF8.GetBytes(signed ?? payment), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1);
        return Code(client.Ask(path, ("orderId", key), ("oriJson", payment), ("signature", Convert.ToBase64String(signature))));
    }

    static string? Code(System.Text.Json.Nodes.JsonNode answer) => (string?)answer["code"];

    [Fact]
    public void Only_what_the_store_has_signed_is_credited_and_only_once()
    {
        using var client = ServerClient.SignedIn(server);
        var key = Order(client, recharge: 8);
        (string, string)[] form = [("aid", client.aid.ToString()), ("rechargeId", "8"), ("orderkey", key)];
        Assert.Equal("FAIL", Code(client.Ask("/order/create", [.. form, ("token", "x")])));
        Assert.Equal("SUCCESS", Code(client.Ask("/order/create", [.. form, ("token", client.token)])));

        const string payment = """{ "orderId": "store-1", "productId": "skerrywar.month" }""";
        Assert.Equal("FAIL", Pay(client, key, payment, signed: payment + " "));
        Assert.Equal("FAIL", Pay(client, key, payment.Replace("month", "pass")));
        Assert.Equal("SUCCESS", Pay(client, key, payment));
        Assert.Equal("SUCCESS", Pay(client, key, payment));
        Assert.Equal("FAIL", Pay(client, Order(client, recharge: 8), payment));

        var award = client.pushes.Select(static push => push.message).OfType<RechargeAwardResponse>().Single();
        Assert.Equal((8, 1), (award.RechargeInfo.RechargeId, award.RechargeInfo.BuyCount));
        Assert.Equal(150, client.Connect()!.Resources[1].Count);
        var card = new ReceiveCardRewardRequest { RechargeId = 8 };
        Assert.Equal(30, client.Ask<ReceiveCardRewardResponse>("recharge.receiveCardReward", card).Rewards.Reward[0].RewardCount);
        Assert.Equal(12, client.Refusal("recharge.receiveCardReward", card));
    }

    [Fact]
    public void The_second_store_is_checked_in_the_same_way()
    {
        using var client = ServerClient.SignedIn(server);
        var key = Order(client, recharge: 8);
        (string, string)[] form = [("account", client.aid.ToString()), ("skusid", "8"), ("orderkey", key)];
        Assert.Equal(1, (int)client.Ask("/createOrder", [.. form, ("token", "x")])["result"]!);
        var order = client.Ask("/createOrder", [.. form, ("token", client.token)]);
        Assert.Equal(0, (int)order["result"]!);
        Assert.NotEmpty((string)order["orderNo"]!);

        const string payment = """{ "orderId": "store-1", "productId": "skerrywar.month" }""";
        Assert.Equal("FAIL", Pay(client, key, payment, signed: payment + " ", path: "/huawei"));
        Assert.Equal("SUCCESS", Pay(client, key, payment, path: "/huawei"));
        Assert.Equal(150, client.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void The_payment_of_a_player_who_cannot_be_read_is_answered_too()
    {
        using var client = ServerClient.SignedIn(server);
        var key = Order(client, recharge: 1);
        server.Dispose();
        using (var file = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={settings.database};Pooling=False"))
        {
            file.Open();
            using var command = file.CreateCommand();
            command.CommandText = "UPDATE players SET state = x'7b7b'";
            command.ExecuteNonQuery();
        }
        Restart();
        client.server = server;
        Assert.Equal("FAIL", Pay(client, key, """{ "orderId": "store-1", "productId": "skerrywar.gems.60" }"""));
    }

    [Fact]
    public void Nobody_begins_payments_without_end()
    {
        using var client = ServerClient.SignedIn(server);
        var order = new CreateOrderRequest { RechargeId = 1 };
        var taken = Enumerable.Range(0, 200).TakeWhile(_ => client.Refusal("recharge.createOrder", order) == 0).Count();
        Assert.InRange(taken, 50, 199);
        clock.now += TimeSpan.FromDays(1);
        Assert.Equal(0, client.Refusal("recharge.createOrder", order));
    }

    [Fact]
    public void Only_money_that_has_come_counts_and_what_is_paid_back_is_taken_back()
    {
        using var client = ServerClient.SignedIn(server);
        var key = Order(client, recharge: 1);
        string Payment(int state) => $$"""{ "orderId": "store-9", "productId": "skerrywar.gems.60", "purchaseState": {{state}} }""";
        Assert.Equal("FAIL", Pay(client, key, Payment(2)));         // on its way
        Assert.Equal("SUCCESS", Pay(client, key, Payment(0)));
        Assert.Equal(110, client.Connect()!.Resources[1].Count);
        for (var again = 0; again < 2; again++) Assert.Equal("SUCCESS", Pay(client, key, Payment(1)));
        Assert.Equal("SUCCESS", Pay(client, key, Payment(0)));
        Assert.Equal(50, client.Connect()!.Resources[1].Count);
        Assert.Empty(client.Connect()!.RechargeInfo);
    }

    [Fact]
    public void A_receipt_that_comes_after_the_money_went_back_brings_nothing()
    {
        using var client = ServerClient.SignedIn(server);
        var key = Order(client, recharge: 1);
        string Payment(int state, int number = 8) =>
            $$"""{ "orderId": "store-{{number}}", "productId": "skerrywar.gems.60", "purchaseState": {{state}} }""";
        for (var again = 0; again < 2; again++) Assert.Equal("FAIL", Pay(client, key, Payment(1)));         // called off
        foreach (var order in (string[])[key, Order(client, recharge: 1)]) Assert.Equal("FAIL", Pay(client, order, Payment(0)));
        Assert.Equal(50, client.Connect()!.Resources[1].Count);
        Assert.Equal("SUCCESS", Pay(client, key, Payment(0, number: 9)));       // the player has tried once more
        Assert.Equal(110, client.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void Whoever_names_another_order_to_the_store_keeps_nothing_for_which_he_got_his_money_back()
    {
        using var client = ServerClient.SignedIn(server);
        string Payment(int number, int state) =>
            $$"""{ "orderId": "store-{{number}}", "productId": "skerrywar.gems.60", "purchaseState": {{state}} }""";
        Assert.Equal("SUCCESS", Pay(client, Order(client, recharge: 1), Payment(1, 0)));
        Assert.Equal(110, client.Connect()!.Resources[1].Count);
        Assert.Equal("SUCCESS", Pay(client, Order(client, recharge: 2), Payment(1, 1)));
        Assert.Equal("FAIL", Pay(client, "none", Payment(2, 1)));       // called off before the server has heard of it
        Assert.Equal("FAIL", Pay(client, Order(client, recharge: 1), Payment(2, 0)));
        Assert.Equal(50, client.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void Who_gets_his_money_back_twice_buys_nothing_more()
    {
        using var client = ServerClient.SignedIn(server);
        var (unpaid, paid) = (Order(client, recharge: 1), Order(client, recharge: 1));
        for (var number = 0; number < 2; number++)
        {
            var key = Order(client, recharge: 1);
            foreach (var state in (int[])[0, 1])
                Pay(client, key, $$"""{ "orderId": "store-{{number}}", "productId": "skerrywar.gems.60", "purchaseState": {{state}} }""");
        }
        Assert.Equal(1, client.Refusal("recharge.createOrder", new CreateOrderRequest { RechargeId = 1 }));
        Assert.Contains("Player 1 ", log[^1]);
        (string, string)[] form = [("aid", client.aid.ToString()), ("rechargeId", "1"), ("orderkey", unpaid), ("token", client.token)];
        Assert.Equal("FAIL", Code(client.Ask("/order/create", form)));

        // The store has taken the money for this one already.
        Assert.Equal("SUCCESS", Pay(client, paid, """{ "orderId": "store-3", "productId": "skerrywar.gems.60" }"""));
        Assert.Equal(110, client.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void A_paid_pass_lasts_for_its_season_however_the_clock_is_turned()
    {
        using var client = ServerClient.SignedIn(server);
        Pay(client, Order(client, Recharges.seasonPass), """{ "orderId": "store-5", "productId": "skerrywar.pass" }""");
        foreach (var (days, isOwned) in ((int, bool)[])[(0, true), (365, false), (-365, true), (31, false)])
        {
            clock.now += TimeSpan.FromDays(days);
            Assert.Equal(isOwned, client.SignIn().RechargeInfo.Any(static bought => bought.RechargeId == Recharges.seasonPass));
            var again = new CreateOrderRequest { RechargeId = Recharges.seasonPass };
            Assert.Equal(isOwned ? 12 : 0, client.Refusal("recharge.createOrder", again));
        }
    }

    [Theory]
    [InlineData(Recharges.monthCard, "skerrywar.month")]
    [InlineData(Recharges.seasonPass, "skerrywar.pass")]
    public void Money_back_for_what_is_over_leaves_what_was_paid_for_since(int recharge, string product)
    {
        using var client = ServerClient.SignedIn(server);
        string Payment(int number, int state) =>
            $$"""{ "orderId": "store-{{number}}", "productId": "{{product}}", "purchaseState": {{state}} }""";
        string[] keys = ["", ""];
        for (var number = 0; number < 2; number++)
        {
            clock.now += TimeSpan.FromDays(31);
            client.SignIn();
            Assert.Equal("SUCCESS", Pay(client, keys[number] = Order(client, recharge), Payment(number, 0)));
        }
        var bought = client.Connect()!.RechargeInfo.Single();
        Assert.Equal("SUCCESS", Pay(client, keys[0], Payment(0, 1)));
        Assert.Equal(bought, client.Connect()!.RechargeInfo.Single());
        Assert.Equal("SUCCESS", Pay(client, keys[1], Payment(1, 1)));
        Assert.DoesNotContain(client.Connect()!.RechargeInfo, card => card.ExpireTime > clock.now.ToUnixTimeMilliseconds());
    }

    [Fact]
    public void No_day_comes_twice_however_the_clock_is_turned()
    {
        using var client = ServerClient.SignedIn(server);
        Pay(client, Order(client, recharge: 8), """{ "orderId": "store-4", "productId": "skerrywar.month" }""");
        var card = new ReceiveCardRewardRequest { RechargeId = 8 };
        foreach (var (days, refusal) in ((int, int)[])[(0, 0), (1, 0), (-1, 12), (1, 12), (8, 0), (-8, 12), (1, 0)])
        {
            clock.now += TimeSpan.FromDays(days);
            Assert.NotNull(client.Connect());
            Assert.Equal(refusal, client.Refusal("recharge.receiveCardReward", card));
        }
    }

    [Fact]
    public void Bread_that_had_no_room_before_a_month_card_is_not_there_afterwards()
    {
        using var client = ServerClient.SignedIn(server);
        var full = client.Connect()!.Resources[2].Count;
        clock.now += TimeSpan.FromHours(1);
        Pay(client, Order(client, recharge: 8), """{ "orderId": "store-4", "productId": "skerrywar.month" }""");
        Assert.Equal(full, client.Connect()!.Resources[2].Count);    // as the game has it, which counts by itself
        clock.now += TimeSpan.FromHours(1);
        Assert.InRange(client.Connect()!.Resources[2].Count, full + 1, double.MaxValue);
    }

    [Fact]
    public void A_clock_that_has_lost_its_battery_ends_no_season()
    {
        using var client = ServerClient.SignedIn(server);
        var end = Won(client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn())), coins: 0, kills: 9);
        client.Ask<BattleEndResponse>("battle.end", end);
        var (season, now) = (client.SignIn().BattleTokenInfo, clock.now);
        foreach (var time in (DateTimeOffset[])[new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero), now])
        {
            clock.now = time;
            Assert.Equal(season, client.SignIn().BattleTokenInfo);
        }
    }

    [Fact]
    public void A_season_that_ends_sends_what_was_not_taken()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        for (var battle = 0; battle < 3; battle++)
        {
            var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
            client.Ask<BattleEndResponse>("battle.end", Won(start, coins: 0, kills: 50));
        }
        var second = new ReceiveBattleTokenRewardRequest { Id = 2 };
        Assert.Equal(39, client.Refusal("battleToken.receiveReward", new ReceiveBattleTokenRewardRequest { Id = 3 }));
        var gift = client.Ask<ReceiveBattleTokenRewardResponse>("battleToken.receiveReward", second).RewardList;
        Assert.Equal(10, gift.Reward[0].RewardCount);
        Assert.Equal(12, client.Refusal("battleToken.receiveReward", second));

        clock.now += TimeSpan.FromDays(29.9);
        var letter = client.Ask<GetAllMailResponse>("mail.getAll").Mail[^1];
        Assert.Equal(60, Assert.Single(letter.RewardList.Reward).RewardCount);      // the gift of the first level
        Assert.Equal(1, client.Refusal("mail.deleteMail", new DeleteMailRequest { MailUuid = letter.Uuid }));
        client.Ask<ReceiveMailResponse>("mail.receiveMail", new ReceiveMailRequest { MailUuid = letter.Uuid });
        client.Ask<Empty>("mail.deleteAllMail");
        Assert.Single(client.Ask<GetAllMailResponse>("mail.getAll").Mail);          // the welcome has not been opened
        Assert.Equal((1, 0), (client.Connect()!.BattleTokenInfo.Level, client.Connect()!.BattleTokenInfo.Exp));
    }

    [Fact]
    public void Mastered_islands_can_be_skipped_twice_a_day_and_a_film_doubles_their_spoils()
    {
        using var client = new ServerClient(server);
        var skip = new BattleSkipRequest { StoryId = 1 };
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn()));
        Assert.Equal(63, client.Refusal("battle.skip", skip));
        client.Ask<BattleEndResponse>("battle.end", Won(start, coins: 0, kills: 5));
        Pay(client, Order(client, recharge: 8), """{ "orderId": "store-3", "productId": "skerrywar.month" }""");

        var reply = client.Ask<BattleSkipResponse>("battle.skip", skip);
        Assert.Equal(5, reply.HeroRecord[0].Monster[0].KillCount);
        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.DoubleSpoils, Param = "1" });
        var doubled = client.Ask<LookAdvertInfo>(
            "advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.DoubleSpoils }).Info.RewardList;
        Assert.Equal(reply.Reward.Reward.Select(static gift => 2 * gift.RewardCount),
            doubled.Reward.Select(static gift => gift.RewardCount));
        Assert.Empty(client.Ask<BattleAcceptRewardResponse>("battle.acceptReward").Reward.Reward);

        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.SkippedBattle, Param = "1" });
        client.Ask<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.SkippedBattle });
        Assert.NotEmpty(client.Ask<BattleAcceptRewardResponse>("battle.acceptReward").Reward.Reward);
        Assert.Equal(15, client.pushes.Select(static push => push.message).OfType<Init>().Last().BattleTokenInfo.Exp);

        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.SkippedBattle, Param = "1" });
        client.pushes.Clear();
        Assert.Equal(20, client.SignIn().BattleTokenInfo.Exp);
        client.Ask<GetTaskInfoResponse>("task.info");
        Assert.DoesNotContain(client.pushes, static push => push.message is Init);    // nothing older comes after it

        clock.now += TimeSpan.FromDays(31);      // without the month card
        client.Ask<BattleSkipResponse>("battle.skip", skip);
        Assert.Equal(2, client.Ask<BattleSkipResponse>("battle.skip", skip).SkipBattleFreeCount);
        Assert.Equal(39, client.Refusal("battle.skip", skip));
    }

    [Fact]
    public void What_a_film_has_brought_is_not_lost_with_the_game()
    {
        using var client = new ServerClient(server);
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn()));
        client.Ask<BattleEndResponse>("battle.end", Won(start, coins: 0, kills: 5));
        Pay(client, Order(client, recharge: 8), """{ "orderId": "store-4", "productId": "skerrywar.month" }""");
        client.SignIn();
        var spoils = client.Ask<BattleSkipResponse>("battle.skip", new BattleSkipRequest { StoryId = 1 }).Reward.Reward;
        var before = Riches(client.Connect()!);
        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.DoubleSpoils, Param = "1" });
        // He hasn't mastered that island
        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.SkippedBattle, Param = "2" });
        var gained = spoils.Where(static gift => gift.Type == ERewardType.ResourceType).Sum(static gift => gift.RewardCount);
        Assert.True(gained > 0);
        Assert.Equal(before + 2 * gained, Riches(client.SignIn()));

        client.Ask<Empty>("advert.skipAdvert", new SkipAdvertRequest { AdvertId = (int)Film.StrongerBlows });
        var player = client.SignIn();
        Assert.True(IsStronger(player));
        client.Ask<BattleStartResponse>("battle.start", Battle.Start(player));
        Assert.False(IsStronger(client.Connect()!));

        static bool IsStronger(Init player) =>
            player.Resources.Any(static resource => resource.ConfigId == (int)Proto.ResourceId.AdAttack);
        static double Riches(Init player) => player.Resources.Sum(static resource => resource.Count);
    }

    [Fact]
    public void A_film_counts_once_when_the_network_has_signed_that_it_was_seen()
    {
        using var client = new ServerClient(server);
        var word = $"{client.SignIn().Uid} 12 {clock.now.ToUnixTimeMilliseconds()} ";
        Assert.Equal("FAIL", Report(word + "x", signed: word));
        Assert.Equal("SUCCESS", Report(word, signed: word));

        // A game that was closed meanwhile counts on from what it is told, by how much the gift says more.
        var told = client.SignIn().AdvertInfo;
        var film = client.Ask<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.Bread }).Info.Advert;
        Assert.Equal(1, told.RemainLookCount + film.LookCount - told.Advert[0].LookCount);
        Assert.Equal(1, client.Connect()!.AdvertInfo.RemainLookCount);
        clock.now += TimeSpan.FromHours(1);
        Assert.Equal("FAIL", Report(word, signed: word));

        string? Report(string word, string signed) => Code(client.Ask("/film/seen", ("word", word), ("signature", Convert.ToBase64String(
            store.SignData(Encoding.UTF8.GetBytes(signed), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1)))));
    }

    [Fact]
    public void Films_are_rewarded_when_the_card_allows_to_skip_them()
    {
        using var client = ServerClient.SignedIn(server);
        var skip = new SkipAdvertRequest { AdvertId = (int)Film.Bread };
        Assert.Equal(40, client.Refusal("advert.skipAdvert", skip));
        Assert.Equal(10003, client.Refusal("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.Bread }));

        Pay(client, Order(client, recharge: 8), """{ "orderId": "store-2", "productId": "skerrywar.month" }""");
        client.Ask<Empty>("advert.skipAdvert", skip);
        var info = client.Ask<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.Bread }).Info;
        Assert.Equal((30, 1), (info.RewardList.Reward[0].RewardCount, info.Advert.LookCount));
        Assert.Equal(10003, client.Refusal("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.Bread }));
        Assert.Equal(40, client.Refusal("advert.skipAdvert", skip));        // only every ten minutes

        clock.now += TimeSpan.FromMinutes(10);
        var before = client.Connect()!.Resources.Sum(static resource => resource.Count);
        client.Ask<Empty>("advert.skipAdvert", skip);       // the game never asks what this one has brought
        clock.now += TimeSpan.FromMinutes(10);
        client.Ask<Empty>("advert.skipAdvert", skip);
        client.Ask<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)Film.Bread });
        Assert.Equal(before + 2 * 30, client.Connect()!.Resources.Sum(static resource => resource.Count));
    }
}
