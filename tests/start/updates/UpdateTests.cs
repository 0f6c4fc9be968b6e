using System.Text;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Start;

/// <summary>Data comes from a server that may fail in every way. What is in use is always whole: the old data or the new.</summary>
public sealed class UpdateTests : IDisposable
{
    const string table = "tables/HeroInfo.json", texts = "texts/en.tsv", textsOfOthers = "texts/de.tsv";

    readonly string folder = Directory.CreateTempSubdirectory("updates").FullName;
    readonly (string content, string user, string address, string version) usual =
        (Content.Folder, UserFiles.Folder, LoginHub.ServiceAddress, LoginHub.Version);
    readonly TimeSpan usualPause = DownloadTask.pause;
    readonly FileServer server = new();

    public UpdateTests()
    {
        Content.Folder = Path.Combine(folder, "content");
        UserFiles.Folder = Path.Combine(folder, "user");
        (LoginHub.ServiceAddress, LoginHub.Version) = (server.Address, "1.0");
        DownloadTask.pause = TimeSpan.FromMilliseconds(1);
        server.folder = Path.Combine(folder, "releases");
        Write("version.txt", "1.0");
        foreach (var name in (string[])[table, texts, textsOfOthers, "levels/levels.tsv", "sounds/sea.sound"]) Write(name, "old " + name);
        Publish();    // release 1 is what the game came with
    }

    public void Dispose()
    {
        server.Dispose();
        (Content.Newer, DownloadTask.pause) = (null, usualPause);
        (Content.Folder, UserFiles.Folder, LoginHub.ServiceAddress, LoginHub.Version) = usual;
        Directory.Delete(folder, recursive: true);
    }

    static void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Content.FullPath(name))!);
        File.WriteAllText(Content.FullPath(name), text);
    }

    /// <summary>Makes a release in which some files are new, and leaves the game's own as they are.</summary>
    void Publish(params string[] changed) => Publish("", changed);

    /// <param name="pattern">Says which folders go along.</param>
    void Publish(string pattern, string[] changed)
    {
        var own = Content.Folder;
        var source = Path.Combine(folder, "source");
        foreach (var file in Directory.GetFiles(own, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(source, Path.GetRelativePath(own, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
        foreach (var name in changed) File.WriteAllText(Path.Combine(source, name), "new " + name);
        server.smallVersion = Path.GetFileName(Release.Publish(source, server.folder, new PathPatternFilter(pattern)));
        Directory.Delete(source, recursive: true);
    }

    /// <summary>Lets the game look for news until it knows how that ends.</summary>
    async Task<VersionManager> CheckAsync()
    {
        var manager = new VersionManager(server.Address + "/parameter/info?");
        manager.StartCheck();
        for (var patience = 3000; manager.CurrentState is not (VersionState.ERROR or VersionState.RESTART_APP or VersionState.UPDATE_FINISH
            or VersionState.BIG_VERSION_UPDATE or VersionState.WAIT_SERVER_UPDATE); patience--)
        {
            Assert.True(patience > 0, $"It stays at {manager.CurrentState}");
            await Task.Delay(10);
        }
        if (manager.CurrentState == VersionState.UPDATE_FINISH) await manager.UseRelease();
        manager.Dispose();
        return manager;
    }

    static void StartAgain() => Content.Newer = LocalStorage.Installed?.folder;

    [Fact]
    public async Task New_tables_are_used_at_once_and_only_they_are_fetched()
    {
        Publish(table);
        var manager = await CheckAsync();
        Assert.Equal((VersionState.UPDATE_FINISH, (4, 4)), (manager.CurrentState, manager.GetReleaseProgress()));
        Assert.Equal("new " + table, Content.Text(table));
        Assert.Equal("old " + texts, Content.Text(texts));
        Assert.Single(server.asked, static path => path.EndsWith(".json") && !path.EndsWith("files.json"));
        Assert.Equal("1.0", Content.Text("version.txt"));

        server.asked.Clear();
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal(["/parameter/info"], server.asked);

        Publish("/tables/", [table]);    // without what hasn't changed
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal(("new " + table, "old " + texts), (Content.Text(table), Content.Text(texts)));
    }

    [Fact]
    public async Task What_has_been_read_already_is_new_at_the_next_start()
    {
        Publish(table, texts);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        Assert.Equal(("old " + table, "old " + texts), (Content.Text(table), Content.Text(texts)));
        StartAgain();
        Assert.Equal(("new " + table, "new " + texts), (Content.Text(table), Content.Text(texts)));
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);

        server.smallVersion = "";    // the server has no releases any more
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        StartAgain();
        Assert.Equal("old " + texts, Content.Text(texts));
    }

    [Fact]
    public async Task A_release_with_which_the_game_can_not_begin_is_left_for_the_next_one()
    {
        Publish(texts);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        StartAgain();
        LocalStorage.Refuse(Content.Newer!);
        StartAgain();
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal("old " + texts, Content.Text(texts));
        Publish(texts);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        StartAgain();
        Assert.Equal("new " + texts, Content.Text(texts));
    }

    [Fact]
    public async Task A_release_that_the_disk_has_spoilt_comes_again_once()
    {
        Publish(texts);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        foreach (var next in (VersionState[])[VersionState.RESTART_APP, VersionState.UPDATE_FINISH])
        {
            StartAgain();
            Assert.Equal("new " + texts, Content.Text(texts));
            var path = Content.FullPath(texts);
            File.WriteAllBytes(path, new byte[new FileInfo(path).Length]);    // a power cut leaves zeros
            LocalStorage.Refuse(Content.Newer!);
            StartAgain();
            Assert.Equal("old " + texts, Content.Text(texts));
            Assert.Equal(next, (await CheckAsync()).CurrentState);
        }
    }

    [Fact]
    public async Task A_file_that_goes_bad_is_mended_where_it_lies()
    {
        Publish(table, texts);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        StartAgain();
        File.WriteAllText(Content.FullPath(texts), "bad " + texts);
        server.asked.Clear();
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        Assert.Equal(("new " + table, "new " + texts), (Content.Text(table), Content.Text(texts)));
        Assert.Equal(2, server.asked.Count);    // the version, and the one file
    }

    [Fact]
    public async Task Nobody_waits_for_texts_that_he_does_not_read()
    {
        Publish(table, textsOfOthers);
        server.spoil = Only(textsOfOthers, static _ => "<html>"u8.ToArray());
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal(("new " + table, "old " + textsOfOthers), (Content.Text(table), Content.Text(textsOfOthers)));

        StartAgain();    // the old ones do, and the next start fetches them
        server.spoil = static (_, body) => body;
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal(("new " + table, "new " + textsOfOthers), (Content.Text(table), Content.Text(textsOfOthers)));
    }

    static readonly Dictionary<string, (Action<FileServer> fail, VersionError error)> failures = new()
    {
        ["breaks off"] = (s => s.isCutOff = true, VersionError.NETWORK_ERROR),
        ["has another file"] = (
            s => s.spoil = Only(table, static body => [.. body[..46], (byte)~body[46], .. body[47..]]), VersionError.NETWORK_ERROR),
        ["sends an error page"] = (s => s.spoil = Only(table, static _ => "<html>"u8.ToArray()), VersionError.NETWORK_ERROR),
        ["has no list"] = (s => s.spoil = Only("files.json", static _ => "{}"u8.ToArray()), VersionError.INTERNAL_ERROR),
        ["has an old list"] = (
            s => s.spoil = Only("files.json", static list => Replace(list, "\"v\":\"2\"", "\"v\":\"1\"")), VersionError.INTERNAL_ERROR),
        ["wants to get out"] = (
            s => s.spoil = Only("files.json", list => Replace(list, table, "../settings.json")), VersionError.INTERNAL_ERROR),
        ["says nothing of data"] = (s => s.spoil = Only("info", static _ => "<html>"u8.ToArray()), VersionError.NETWORK_ERROR),
    };

    static Func<string, byte[], byte[]?> Only(string ending, Func<byte[], byte[]?> change) =>
        (path, body) => path.EndsWith(ending, StringComparison.Ordinal) ? change(body) : body;

    static byte[] Replace(byte[] text, string old, string other) =>
        Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(text).Replace(old, other));

    public static TheoryData<string> Failures => [.. failures.Keys];

    [Theory, MemberData(nameof(Failures))]
    public async Task Whatever_the_server_does_the_old_data_stays_until_the_new_is_whole(string what)
    {
        Publish(table, texts);
        failures[what].fail(server);
        var manager = await CheckAsync();
        Assert.Equal((VersionState.ERROR, failures[what].error), (manager.CurrentState, manager.CurrentError));
        StartAgain();
        Assert.Equal(("old " + table, "old " + texts), (Content.Text(table), Content.Text(texts)));

        (server.isCutOff, server.spoil) = (false, static (_, body) => body);
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        StartAgain();
        Assert.Equal(("new " + table, "new " + texts), (Content.Text(table), Content.Text(texts)));
    }

    [Fact]
    public async Task A_game_that_is_killed_goes_on_where_it_was()
    {
        Publish(table, texts, "levels/levels.tsv");
        using var reached = new SemaphoreSlim(0);
        server.spoil = (path, body) =>
        {
            if (!path.EndsWith(texts, StringComparison.Ordinal)) return body;
            reached.Release();
            return null;
        };
        using (var killed = new VersionManager(server.Address + "/parameter/info?"))
        {
            killed.StartCheck();
            await reached.WaitAsync();
            var unfinished = LocalStorage.Unfinished("2");
            while (!File.Exists(Path.Combine(unfinished, table)) || !File.Exists(Path.Combine(unfinished, "levels/levels.tsv")))
                await Task.Delay(5);
        }
        StartAgain();
        Assert.Equal("old " + table, Content.Text(table));

        server.asked.Clear();
        server.spoil = static (_, body) => body;
        Assert.Equal(VersionState.RESTART_APP, (await CheckAsync()).CurrentState);
        Assert.Equal(3, server.asked.Count);    // the version, the list, and the one file that was missing
        StartAgain();
        Assert.Equal("new " + table, Content.Text(table));

        // A power cut has left a file empty
        File.WriteAllText(Content.FullPath(texts), "");
        StartAgain();
        Assert.Equal("old " + texts, Content.Text(texts));
    }

    [Fact]
    public async Task A_disk_that_takes_nothing_is_named()
    {
        Publish(table);
        Directory.CreateDirectory(UserFiles.Folder);
        File.WriteAllText(Path.Combine(UserFiles.Folder, "Data"), "in the way");
        Assert.Equal(VersionError.SDCARD_FULL, (await CheckAsync()).CurrentError);
        Assert.Equal("old " + table, Content.Text(table));
    }

    [Fact]
    public async Task What_can_not_be_written_is_begun_anew_and_takes_no_room_until_then()
    {
        Publish(table);
        var own = Path.Combine(Content.Folder, texts);
        File.SetAttributes(own, FileAttributes.ReadOnly);    // as in some packages
        var unfinished = LocalStorage.Unfinished("2");
        Directory.CreateDirectory(Path.Combine(unfinished, texts));    // no file can be written there
        Assert.Equal(VersionError.SDCARD_FULL, (await CheckAsync()).CurrentError);
        Assert.False(Directory.Exists(unfinished));

        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        Assert.Equal("old " + texts, Content.Text(texts));
        Assert.NotEqual(own, Content.FullPath(texts));
        Assert.False(new FileInfo(Content.FullPath(texts)).IsReadOnly);    // else the next update could not write over it
        File.SetAttributes(own, FileAttributes.Normal);
    }

    [Theory]
    [InlineData("1.1", "2", VersionState.BIG_VERSION_UPDATE)]
    [InlineData("1.10", "2", VersionState.BIG_VERSION_UPDATE)]
    [InlineData("0.9", "2", VersionState.UPDATE_FINISH)]
    [InlineData("1.0", "1", VersionState.WAIT_SERVER_UPDATE)]
    public async Task Game_and_server_can_be_too_old_for_each_other(string game, string data, VersionState expected)
    {
        Publish(table);
        Assert.Equal(VersionState.UPDATE_FINISH, (await CheckAsync()).CurrentState);
        (server.bigVersion, server.smallVersion) = (game, data);
        Assert.Equal(expected, (await CheckAsync()).CurrentState);
    }

    [Theory]
    [InlineData("a@#@b@#@@#@c@#@d", 0.1f, "a", 2 / 3f)]
    [InlineData("a@#@b@#@c@#@d", 0.5f, "c", 1 / 6f)]
    [InlineData("a@#@b@#@c@#@d", 0.75f, "d", 0)]
    [InlineData("a@#@b@#@c@#@d", 1, "d", 1)]
    [InlineData("a@#@b@#@c", 0.5f, "a@#@b@#@c", 0.5f)]
    public void Taking_over_is_told_in_four_phases(string tips, float done, string words, float bar)
    {
        var (shown, filled) = VersionUpBehaviour.PhaseOf(tips, done);
        Assert.Equal(words, shown);
        Assert.Equal(bar, filled, 1e-5f);
    }

    [Theory]
    [InlineData("tables/HeroInfo.json", true)]
    [InlineData("pictures/icons/coin-2.svg", true)]
    [InlineData("config.ini", false)]
    [InlineData("shaders/sea.glsl", false)]
    [InlineData("tables/library.dll", false)]
    [InlineData("tables/../config.json", false)]
    [InlineData("tables//x.json", false)]
    [InlineData("/tables/x.json", false)]
    [InlineData("tables\\x.json", false)]
    [InlineData("tables/c:x.json", false)]
    [InlineData("tables/.json", false)]
    public void Only_data_may_come(string path, bool isData)
    {
        Assert.Equal(isData, FileXmlParse.IsData(path));
        var list = new FileXmlParse { smallVersion = "3" };
        list.files.Add(path, new(new('a', 64), 10, 20));
        if (isData) Assert.Equal(list.files, FileXmlParse.ReadBytes(list.Write()).files);
        else Assert.Throws<InvalidDataException>(() => FileXmlParse.ReadBytes(list.Write()));
    }

    [Theory]
    [InlineData(5001, 10u)]
    [InlineData(5, 50u << 20)]      // 250 MB
    [InlineData(1, (50u << 20) + 1)]
    [InlineData(0, 0u)]
    public void Too_much_is_refused_as_a_whole(int files, uint size)
    {
        var list = new FileXmlParse { smallVersion = "3" };
        for (var i = 0; i < files; i++) list.files.Add($"tables/{i}.json", new(new('a', 64), 10, size));
        Assert.Throws<InvalidDataException>(() => FileXmlParse.ReadBytes(list.Write()));
    }

    [Fact]
    public void A_slow_server_is_left_for_a_faster_one()
    {
        UrlRewriter.SetCdnList(["http://one", "http://two", "http://three"]);
        var now = 0.0;
        var choice = new CdnChoice(3, () => now);
        const long size = 5_000_000;
        Assert.False(Slow(0, 15, 1_000_000));     // so soon after the start nobody changes
        Assert.False(Slow(0, 9, 10));             // and a file gets the time that it needs
        Assert.True(Slow(0, 25, 1_000_000));
        Assert.Equal(1, choice.currentCdn);
        Assert.True(Slow(1, 50, 5_000_000));      // 200 kB/s: but one was never tried
        Assert.Equal(2, choice.currentCdn);
        Assert.True(Slow(2, 75, 1_000_000));      // slower than the second
        Assert.Equal(1, choice.currentCdn);
        choice.Leave(1);
        Assert.Equal(2, choice.currentCdn);

        // All three are as slow now. One that has hardly been used is tried again, since much may have changed.
        choice.Loaded(0, 15_000_000, elapsed: 75);
        choice.Loaded(1, 30_000_000, elapsed: 275);
        choice.Loaded(2, 200_000_000, elapsed: 950);
        Assert.False(Slow(2, 100, 5_000_000));
        choice.Loaded(2, 20_000_000, elapsed: 100);
        Assert.True(Slow(2, 100, 5_000_000));
        Assert.Equal(0, choice.currentCdn);

        bool Slow(int cdn, double at, long loaded)
        {
            now = at;
            return choice.FindsFaster(cdn, size, loaded, elapsed: cdn == 0 && at < 10 ? 9 : 25);
        }
    }
}
