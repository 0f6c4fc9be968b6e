using Microsoft.Data.Sqlite;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>The file that keeps the players may be old, broken or in use.</summary>
public sealed class StorageTests : ServerTest
{
    public StorageTests()
    {
        settings.isAtHome = true;
        Restart();
    }

    /// <summary>Does something to the file while no server uses it.</summary>
    void Change(string sql) => Value(sql);

    object? Value(string sql)
    {
        server.Dispose();
        using var connection = new SqliteConnection($"Data Source={settings.database};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    [Fact]
    public void An_older_file_is_brought_up_to_date()
    {
        using var client = ServerClient.SignedIn(server);
        client.Ask<BuyGoodsResponse>("shop.buyGoods", new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 });
        Change("DROP TABLE orders; DROP TABLE unreadable; DROP TABLE ledger; PRAGMA user_version = 1");
        foreach (var column in (string[])["connection", "changed", "lastCommand", "forgotten"])
            Change("ALTER TABLE players DROP COLUMN " + column);
        Restart();
        client.server = server;
        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        Assert.Empty(log);
        Assert.Equal(0L, Value("SELECT count(*) FROM orders"));
    }

    /// <summary>Makes the day's copy, and waits until it is there.</summary>
    async Task CopyAsync()
    {
        for (var patience = 200; Directory.GetFiles(folder, "*.copy-????-??-??").Length == 0; patience--)
        {
            await server.TidyAsync();
            Assert.True(patience > 0, "There is no copy");
            await Task.Delay(50);
        }
    }

    /// <summary>A large copy takes minutes to check. Whoever comes meanwhile must not begin the same file anew.</summary>
    [Fact]
    public void A_copy_that_is_being_checked_is_not_begun_again()
    {
        using var file = DatabaseFile.Open(Path.Combine(folder, "large.db"), repairs: false, log.Add);
        for (var number = 0; number < 200; number++)
            file.Transact(() => { file.Do("INSERT INTO replies VALUES (1, $1, $2)", number, new byte[100_000]); return true; });
        file.Keep();
        file.BeginCopy(clock.now, log.Add);
        while (file.GoOnCopying()) { }
        file.BeginCopy(clock.now, log.Add);
        Assert.False(file.GoOnCopying());
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(folder, "large.db.copy-????-??-??").Length == 1, TimeSpan.FromSeconds(20)));
    }

    /// <summary>Writes rubbish into the file, and gives what is in it then.</summary>
    byte[] Break(int from = 0)
    {
        server.Dispose();
        var bytes = File.ReadAllBytes(settings.database);
        Array.Fill(bytes, (byte)0x5a, from, 3000);
        File.WriteAllBytes(settings.database, bytes);
        return bytes;
    }

    [Fact]
    public void A_copy_that_fails_leaves_nothing_and_waits_for_the_next_day()
    {
        Break(from: 4096);
        Stretch(65 << 20);      // a large file is not looked through before it is used
        using var file = DatabaseFile.Open(settings.database, repairs: false, log.Add);
        for (var day = 0; day < 2; day++)
        {
            Assert.True(SpinWait.SpinUntil(() => HasFailed(day), TimeSpan.FromSeconds(20)));
            Assert.Empty(Directory.GetFiles(folder, "*.cop*"));
            Assert.True(HasFailed(day));
            Assert.Empty(Directory.GetFiles(folder, "*.cop*"));
        }

        // One copy begins only when the last one is over.
        bool HasFailed(int day)
        {
            file.BeginCopy(clock.now.AddDays(day), log.Add);
            while (file.GoOnCopying()) { }
            return log.Count == day + 1;
        }
    }

    [Fact]
    public void A_copy_never_takes_the_players_room()
    {
        server.Dispose();
        using var file = DatabaseFile.Open(settings.database, repairs: false, log.Add);
        Stretch(new DriveInfo(folder).AvailableFreeSpace);
        file.BeginCopy(clock.now, log.Add);
        Assert.False(file.GoOnCopying());
        Assert.Contains("room", Assert.Single(log));
    }

    [Fact]
    public void Copies_older_than_a_week_make_room_for_a_new_one_but_the_newest_stays()
    {
        server.Dispose();
        using var file = DatabaseFile.Open(settings.database, repairs: false, log.Add);
        var today = DateTimeOffset.UtcNow;      // by the test's clock they would be copies of days to come
        string[] copies = [.. ((int[])[6, 7, 30]).Select(age => $"{settings.database}.copy-{today.AddDays(-age):yyyy-MM-dd}")];
        foreach (var copy in copies) File.Create(copy).Dispose();
        Stretch(new DriveInfo(folder).AvailableFreeSpace);
        foreach (var days in (int[])[0, 30])
        {
            file.BeginCopy(today.AddDays(days), log.Add);
            Assert.Equal(copies[..1], Directory.GetFiles(folder, "*.copy-*"));
        }
    }

    [Fact]
    public void A_copy_leaves_its_room_to_players_who_need_it()
    {
        using var file = DatabaseFile.Open(Path.Combine(folder, "full.db"), repairs: false, log.Add);
        for (var number = 0; number < 200; number++) Reply(number, 100_000);
        file.BeginCopy(clock.now, log.Add);
        Assert.True(file.GoOnCopying());
        Assert.Single(Directory.GetFiles(folder, "*.copying"));
        file.Do("PRAGMA max_page_count = 1");       // no more than there is
        Assert.Throws<SqliteException>(() => Reply(200, 1_000_000));
        Assert.Empty(Directory.GetFiles(folder, "*.copying"));
        Assert.False(file.GoOnCopying());

        void Reply(int number, int length)
        {
            try { file.Transact(() => { file.Do("INSERT INTO replies VALUES (1, $1, $2)", number, new byte[length]); return true; }); }
            finally { file.Keep(); }
        }
    }

    [Fact]
    public async Task A_day_gets_another_copy_when_its_own_was_moved_away()
    {
        settings.isAtHome = false;
        Restart();
        await CopyAsync();
        var copy = Assert.Single(Directory.GetFiles(folder, "*.copy-*"));
        File.Move(copy, copy + ".early");
        await CopyAsync();
    }

    /// <summary>Looking through a large file takes long, so it is done only when the server was killed, and without the ledger.</summary>
    [Theory]
    [InlineData("players", true)]
    [InlineData("ledger", false)]
    public void A_large_file_is_looked_through_after_its_server_was_killed(string table, bool isFound)
    {
        using (ServerClient.SignedIn(server)) { }
        Break(from: 4096 * ((int)(long)Value($"SELECT rootpage FROM sqlite_master WHERE name = '{table}'")! - 1));
        Stretch(65 << 20);
        File.WriteAllBytes(settings.database + "-wal", []);
        if (isFound) Assert.Throws<IOException>(() => DatabaseFile.Open(settings.database, repairs: false, log.Add));
        else DatabaseFile.Open(settings.database, repairs: false, log.Add).Dispose();
    }

    /// <summary>Makes the file longer, without taking room for it.</summary>
    void Stretch(long length)
    {
        using var file = new FileStream(settings.database, FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
        file.SetLength(length);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]      // only a table
    public async Task A_broken_file_is_put_aside_as_it_is(int from)
    {
        using (ServerClient.SignedIn(server)) { }
        var bytes = Break(from);
        Restart();
        using var client = ServerClient.SignedIn(server);
        Assert.Equal(OpeningResult.BegunAnew, await server.OpeningAsync());
        Assert.Contains("broken", Assert.Single(log));
        Assert.Equal(bytes, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder, "*.broken-*"))));
    }

    [Fact]
    public async Task The_last_good_copy_takes_the_place_of_a_broken_file()
    {
        var buying = new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 };
        clock.now = DateTimeOffset.UtcNow;
        using var client = ServerClient.SignedIn(server);
        await CopyAsync();
        File.Move(Directory.GetFiles(folder, "*.copy-*").Single(), settings.database + ".old");
        client.Ask<BuyGoodsResponse>("shop.buyGoods", buying);
        await CopyAsync();
        File.Move(settings.database + ".old", settings.database + ".copy-2999-01-01");    // made while the clock was wrong
        client.Ask<BuyGoodsResponse>("shop.buyGoods", buying);
        Break();
        Restart();
        client.server = server;
        Assert.Equal(30, client.SignIn().Resources[1].Count);
        Assert.Contains($"copy of {clock.now:yyyy-MM-dd}", Assert.Single(log));
        Assert.Equal("LETTERS/RESTORED/TITLE", client.Ask<GetAllMailResponse>("mail.getAll").Mail[^1].Title);

        Change("UPDATE players SET state = x'7b7b'");       // only he is broken
        Restart();
        client.server = server;
        Assert.Equal(30, client.SignIn().Resources[1].Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // there, but empty
    public async Task A_lost_file_is_not_taken_for_a_new_player(bool isThere)
    {
        var buying = new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 };
        using var client = ServerClient.SignedIn(server);
        await CopyAsync();
        client.Ask<BuyGoodsResponse>("shop.buyGoods", buying);
        var copy = Assert.Single(Directory.GetFiles(folder, "*.copy-????-??-??"));
        var early = File.ReadAllBytes(copy);
        clock.now += TimeSpan.FromHours(1);     // the day's copy doesn't stay as it was at the beginning
        for (var patience = 200; File.ReadAllBytes(copy).SequenceEqual(early); patience--)
        {
            Assert.True(patience > 0, "The copy is still the old one");
            await server.TidyAsync();
            await Task.Delay(50);
        }
        server.Dispose();
        File.Delete(settings.database);
        if (isThere) File.Create(settings.database).Dispose();
        Restart();
        client.server = server;
        Assert.Equal(OpeningResult.Restored, await server.OpeningAsync());
        Assert.Equal(30, client.SignIn().Resources[1].Count);
    }

    [Fact]
    public async Task After_going_back_to_a_copy_nobody_gets_the_player_of_another()
    {
        settings.isAtHome = false;
        using (ServerClient.SignedIn(server)) { }
        await CopyAsync();
        using var later = ServerClient.SignedIn(server);
        server.Dispose();
        File.Copy(Assert.Single(Directory.GetFiles(folder, "*.copy-*")), settings.database, overwrite: true);
        Restart();
        later.server = server;
        Assert.Null(later.Connect());       // the copy doesn't know him
        using var stranger = ServerClient.SignedIn(server);
        Assert.NotEqual(later.aid, stranger.aid);
        Assert.Null(later.Connect());
        later.SignIn();
    }

    /// <summary>Two worlds with a database each, that share accounts.</summary>
    [Fact]
    public void Nobody_gets_the_player_of_another_by_coming_from_another_world()
    {
        (settings.isAtHome, settings.tokenKey) = (false, new string('1', 64));
        Restart();
        using var elsewhere = new GameServer(
            new() { database = Path.Combine(folder, "other.db"), tokenKey = settings.tokenKey }, log.Add, clock);
        using var client = ServerClient.SignedIn(server);
        using var stranger = ServerClient.SignedIn(elsewhere);
        stranger.server = server;
        Assert.NotEqual(client.Connect()!.Uid, stranger.Connect()!.Uid);
    }

    [Fact]
    public async Task A_server_for_many_leaves_damage_to_its_people()
    {
        settings.isAtHome = false;
        Restart();
        using var client = ServerClient.SignedIn(server);
        using var other = ServerClient.SignedIn(server);
        Change($"UPDATE players SET state = x'7b7b' WHERE aid = {client.aid}");
        Restart();
        client.server = other.server = server;
        Assert.Null(client.Connect());
        Assert.NotNull(other.Connect());

        var bytes = Break();
        Restart();
        Assert.False(await server.ready);
        Assert.Contains("left as it was", log[^1]);
        Assert.Equal(bytes, File.ReadAllBytes(settings.database));
    }

    [Fact]
    public async Task What_was_confirmed_stays_when_the_disk_is_full()
    {
        var file = DatabaseFile.Open(Path.Combine(folder, "full.db"), repairs: false, log.Add);
        file.Do("PRAGMA max_page_count = 80");
        using var worker = new Worker([file]);
        var kept = await Task.WhenAll(Enumerable.Range(0, 1000).Select(KeepAsync));
        Assert.Contains(true, kept);
        Assert.Contains(false, kept);
        for (var number = 0; number < kept.Length; number++)
            Assert.Equal(kept[number] ? 1 : 0, await worker.Do(database => Count(database, number)));

        async Task<bool> KeepAsync(int number)
        {
            try
            {
                return await worker.Do(database =>
                {
                    database.Do("INSERT INTO replies (uid, number, reply) VALUES (1, $1, $2)", number, new byte[500]);
                    return true;
                });
            }
            catch (SqliteException) { return false; }
        }

        static long Count(Database database, int number) =>
            database.Value<long>("SELECT count(*) FROM replies WHERE uid = 1 AND number = $1", number);
    }

    [Fact]
    public void What_a_newer_server_has_added_survives_an_older_one()
    {
        using var client = ServerClient.SignedIn(server);
        const string added = """
            UPDATE players SET state = CAST(json_set(CAST(state AS TEXT), '$.banner', 'red', '$.heroes[0].boots', 7) AS BLOB)
            """;
        Change(added);
        Restart();
        client.server = server;
        client.SignIn();
        client.Ask<BuyGoodsResponse>("shop.buyGoods", new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 });
        Assert.Equal("red", Value("SELECT CAST(state AS TEXT) ->> '$.banner' FROM players"));
        Assert.Equal(7L, Value("SELECT CAST(state AS TEXT) ->> '$.heroes[0].boots' FROM players"));
    }

    /// <summary>Something may be gone from the tables, or a newer server beside this one has given it to him.</summary>
    [Theory]
    [InlineData("$.islands.999", """{ "isWon": true, "stars": [1] }""")]
    [InlineData("$.heroes[#]", """{ "uuid": 99, "id": 99, "job": 2 }""")]
    [InlineData("$.tasks.1.task", "999")]
    public void What_the_tables_lack_keeps_nobody_from_playing(string place, string thing)
    {
        using var client = ServerClient.SignedIn(server);
        Change($"UPDATE players SET state = CAST(json_set(CAST(state AS TEXT), '{place}', json('{thing}')) AS BLOB)");
        Restart();
        client.server = server;
        for (var day = 0; day < 2; day++)
        {
            client.SignIn();
            Assert.Equal(0, client.Refusal("battle.start", new BattleStartRequest { StoryId = 1, HeroUuid = { 1 } }));
            clock.now += TimeSpan.FromDays(1);
        }
    }

    /// <summary>Those that come once go on where the player was, or wait.</summary>
    [Theory]
    [InlineData(6, 307)]
    [InlineData(14, 999)]
    public void A_task_that_the_tables_lack_brings_none_of_the_others_twice(int taken, int expected)
    {
        using var client = ServerClient.SignedIn(server);
        var task = $$"""{ "task": 999, "taken": {{taken}} }""";
        Change($"UPDATE players SET state = CAST(json_set(CAST(state AS TEXT), '$.tasks.3', json('{task}')) AS BLOB)");
        Restart();
        client.server = server;
        clock.now += TimeSpan.FromDays(1);
        client.SignIn();
        Assert.Equal(expected, client.Ask<GetTaskInfoResponse>("task.info").TaskInfo.Single(static task => task.TaskIndex == 3).TaskId);
    }

    [Fact]
    public async Task A_file_of_a_newer_game_or_one_in_use_is_left_alone()
    {
        Change("PRAGMA user_version = 99");
        Restart();
        Assert.Equal(OpeningResult.TooNew, await server.OpeningAsync());
        Assert.Contains("newer", log[^1]);
        Change("PRAGMA user_version = 3");
        Restart();
        Assert.Equal(OpeningResult.Success, await server.OpeningAsync());

        using var second = new GameServer(settings, log.Add, clock);
        Assert.Equal(OpeningResult.InUse, await second.OpeningAsync());
        Assert.Contains("in use", log[^1]);
        Assert.Contains("FAIL", await second.AskAsync("/account/init?"));
        using var line = second.Connect();
        Assert.False(await line.WaitAsync(default));
        Assert.Single(Directory.GetFiles(folder, "*.db"));
    }

    [Fact]
    public async Task A_folder_that_takes_nothing_is_named()
    {
        using var elsewhere = new GameServer(
            new() { database = Path.Combine(settings.database, "players.db"), isAtHome = true }, log.Add, clock);
        Assert.Equal(OpeningResult.NotWritable, await elsewhere.OpeningAsync());
    }

    [Fact]
    public void Only_at_home_a_device_that_is_not_known_gets_the_player_who_is_there()
    {
        using var before = ServerClient.SignedIn(server);
        using var back = ServerClient.SignedIn(server);
        Assert.Equal(before.aid, back.aid);
        Assert.NotEqual(before.device, back.device);

        settings.isAtHome = false;
        using var stranger = ServerClient.SignedIn(server);
        Assert.NotEqual(before.aid, stranger.aid);
    }

    [Fact]
    public void A_player_who_cannot_be_read_begins_anew()
    {
        using var client = ServerClient.SignedIn(server);
        settings.isAtHome = false;
        using var other = ServerClient.SignedIn(server);
        settings.isAtHome = true;
        Change($"UPDATE players SET state = x'7b7b' WHERE aid = {client.aid}");
        Restart();
        client.server = other.server = server;
        Assert.Equal(3, client.SignIn().Hero.Count);
        Assert.NotNull(other.Connect());
        Assert.Single(log);
        Assert.Equal("7B7B", Value("SELECT hex(state) FROM unreadable"));
    }
}
