using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>A server on its own, reached over the network of this machine.</summary>
public sealed class NetworkTests : IDisposable
{
    readonly TimeSpan patience = TimeSpan.FromSeconds(20);
    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    readonly ServerLog log = [];
    readonly ServerSettings settings;

    public NetworkTests() => settings = new ServerSettings
    {
        database = Path.Combine(folder, "players.db"),
        webPort = 0,
        servers = [new ListedServer { host = "localhost", port = 0 }],
    };

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>By the addresses that the game uses.</summary>
    async Task<Login> AccountAsync(ServerHost host, string scheme = "http")
    {
        using var trusting = new HttpClientHandler { ServerCertificateCustomValidationCallback = static (_, _, _, _) => true };
        using var web = new HttpClient(trusting) { Timeout = patience };
        var device = (await PostAsync("/account/init?", ("deviceid", ""), ("newdevice", "1")))["deviceId"]!;
        var account = await PostAsync("/account/login?", ("deviceid", (string)device!), ("accounttype", "Anonymous"), ("email", "Ä & Ö"));
        return new Login { Aid = (long)account["aid"]!, Token = (string)account["token"]!, ServerId = 1 };

        async Task<JsonNode> PostAsync(string path, params (string name, string value)[] form)
        {
            var fields = new FormUrlEncodedContent(form.Select(static field => KeyValuePair.Create(field.name, field.value)));
            var reply = await web.PostAsync($"{scheme}://localhost:{host.WebPort}{path}", fields);
            return JsonNode.Parse(await reply.Content.ReadAsStringAsync())!["responseData"]!;
        }
    }

    async Task<bool> EntersAsync(ServerLine line, Login login)
    {
        line.Send(new Packet(PacketKind.Login, "home", login.ToByteArray()));
        return await line.WaitAsync(default).AsTask().WaitAsync(patience) && line.TryReceive(out var result) && result.bytes.Span[0] == 1;
    }

    [Fact]
    public async Task Players_come_over_the_network()
    {
        using var host = new ServerHost(settings, log.Add);
        var login = await AccountAsync(host);
        using var line = await ServerLine.ConnectAsync("localhost", host.GamePort, secure: false, default);
        Assert.True(await EntersAsync(line, login));
        Assert.True(await line.WaitAsync(default).AsTask().WaitAsync(patience));
        Assert.True(line.TryReceive(out var init) && init.name == "push.init");
    }

    [Fact]
    public async Task With_a_certificate_everything_is_encrypted()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        File.WriteAllText(settings.certificate = Path.Combine(folder, "certificate.pem"), certificate.ExportCertificatePem());
        File.WriteAllText(settings.privateKey = Path.Combine(folder, "key.pem"), key.ExportPkcs8PrivateKeyPem());

        using var host = new ServerHost(settings, log.Add);
        var login = await AccountAsync(host, "https");
        using var socket = new TcpClient("localhost", host.GamePort);
        var secure = new SslStream(socket.GetStream(), false, (_, theirs, _, _) => theirs!.Equals(certificate));
        await secure.AuthenticateAsClientAsync("localhost");
        using var line = ServerLine.Over(secure, 1 << 20);
        Assert.True(await EntersAsync(line, login));

        // The game itself trusts nobody whose certificate nobody vouches for.
        await Assert.ThrowsAsync<AuthenticationException>(() => ServerLine.ConnectAsync("localhost", host.GamePort, secure: true, default));
    }

    /// <summary>An authority has others sign for it. Players know only the authority, and can ask nobody for what lies between.</summary>
    [Fact]
    public async Task Players_get_all_certificates_that_the_file_holds()
    {
        using var key = RSA.Create(2048);
        var (begin, end) = (DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        using var authority = Request("Authority", isAuthority: true).CreateSelfSigned(begin, end);
        using var between = Request("Between", isAuthority: true).Create(authority, begin, end, [1]).CopyWithPrivateKey(key);
        using var own = Request("localhost", isAuthority: false).Create(between, begin, end, [2]);
        File.WriteAllText(settings.certificate = Path.Combine(folder, "chain.pem"),
            own.ExportCertificatePem() + "\n" + between.ExportCertificatePem());
        File.WriteAllText(settings.privateKey = Path.Combine(folder, "key.pem"), key.ExportPkcs8PrivateKeyPem());

        using var host = new ServerHost(settings, log.Add);
        using var socket = new TcpClient("localhost", host.GamePort);
        using var secure = new SslStream(socket.GetStream());
        await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions
        {
            TargetHost = "localhost",
            CertificateChainPolicy = new()
            {
                TrustMode = X509ChainTrustMode.CustomRootTrust, CustomTrustStore = { authority },
                RevocationMode = X509RevocationMode.NoCheck, DisableCertificateDownloads = true,
            },
        });

        CertificateRequest Request(string name, bool isAuthority) =>
            new("CN=" + name, key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            {
                CertificateExtensions = { new X509BasicConstraintsExtension(isAuthority, false, 0, critical: true) },
            };
    }

    [Fact]
    public async Task Whoever_talks_rubbish_or_too_much_is_hung_up_on()
    {
        settings.mostConnectionsFromOneAddress = 3;
        using var host = new ServerHost(settings, log.Add);
        var login = await AccountAsync(host);
        using var player = await ServerLine.ConnectAsync("localhost", host.GamePort, secure: false, default);
        Assert.True(await EntersAsync(player, login));
        using (new TcpClient("localhost", host.GamePort))
        using (new TcpClient("localhost", host.GamePort))
            Assert.True(await EndsAsync(host.GamePort, []));

        settings.mostConnectionsFromOneAddress = 2500;
        var chance = new Random(3);
        foreach (var port in (int[])[host.GamePort, host.WebPort])
            for (var i = 0; i < 50; i++)
            {
                var rubbish = new byte[chance.Next(10, 9000)];
                chance.NextBytes(rubbish);
                Assert.True(await EndsAsync(port, [.. rubbish, .. "\r\n\r\n"u8]));
            }
        Assert.True(await EndsAsync(host.GamePort, [0, 0, 2, 0, 1, 4, .. "home"u8]));      // promises more than anybody may say
        Assert.True(await EndsAsync(host.WebPort, "POST /account/login HTTP/1.1\r\nContent-Length: 99999999\r\n\r\n"u8.ToArray()));

        player.Send(new Packet(PacketKind.Message, "task.info", new Request { SeqId = 1 }.ToByteArray()));
        Assert.True(await player.WaitAsync(default).AsTask().WaitAsync(patience));
        Assert.Empty(log);
    }

    [Theory]
    [InlineData("""{ "webPort": "many" }""", "webPort")]
    [InlineData("""{ "wepPort": 1 }""", "wepPort")]
    [InlineData("""{ "webPort": 99999 }""", "Port 99999")]
    [InlineData("{ \"id\": 1,\n \"servers\": null }", "line 2")]
    [InlineData("{", "line 1")]
    [InlineData("""{ "tokenKey": "" }""", "tokenKey")]
    [InlineData("""{ "storeKey": "none.pem" }""", "none.pem")]
    [InlineData("""{ "giftWords": { "Herring": 20050 } }""", "Herring")]
    [InlineData("""{ "giftWords": { "COD": 999999 } }""", "999999")]
    [InlineData("""{ "id": 2 }""", "servers")]
    [InlineData("""{ "mostConnections": -1 }""", "mostConnections")]
    [InlineData("""{ "releaseAddresses": ["https://files.example/isles"] }""", "isles")]
    [InlineData("""{ "database": "Server=/none;Username=game;Password=secret" }""", "can't be used")]
    [InlineData("""{ "database": "Hots=db;Password=secret" }""", "database: ")]
    [InlineData("""{ "database": "Username=game;Password=secret" }""", "Host=")]
    public void Settings_that_make_no_sense_say_where_they_go_wrong(string text, string where)
    {
        var file = Path.Combine(folder, "server.json");
        File.WriteAllText(file, text);
        Assert.Contains(where, Assert.ThrowsAny<Exception>(() => Start(file)).Message + string.Join("\n", log));
        Assert.Empty(Directory.GetFiles(Environment.CurrentDirectory, "players.db"));
        Assert.Empty(Directory.GetFiles(folder, "*=*"));        // a database that was misspelt is no file, whose name would tell a password
        Assert.DoesNotContain(log, static line => line.Contains("secret"));

        void Start(string path) => new ServerHost(ServerSettings.Read(path), log.Add).Dispose();
    }

    [Fact]
    public void The_address_of_releases_may_name_the_folder_for_which_games_ask_there() =>
        new ServerSettings { releaseAddresses = ["https://files.example", "https://more.example/cdn/"] }.Check();

    [Fact]
    public async Task A_balancer_sees_whether_players_can_be_served()
    {
        using var host = new ServerHost(settings, log.Add);
        using var web = new HttpClient();
        Assert.True((await web.GetAsync($"http://localhost:{host.WebPort}/game/state")).IsSuccessStatusCode);
        var taken = Assert.Throws<IOException>(() => new ServerHost(
            new ServerSettings { database = Path.Combine(folder, "other.db"), webPort = host.WebPort }, log.Add));
        Assert.Contains(host.WebPort.ToString(), taken.Message);
    }

    [Fact]
    public async Task Nobody_can_ask_without_end()
    {
        using var host = new ServerHost(settings, log.Add);
        using var web = new HttpClient();
        var clock = System.Diagnostics.Stopwatch.StartNew();
        for (var i = 0; i < 25; i++) await web.GetAsync($"http://localhost:{host.WebPort}/account/init");
        Assert.True(clock.Elapsed.TotalSeconds > 1);
    }

    /// <summary>After a restart all players of a mobile network call at once. Games hang up after some seconds and call again.</summary>
    [Fact]
    public async Task Whoever_has_hung_up_takes_nobodys_place()
    {
        using var host = new ServerHost(settings, log.Add);
        var login = await AccountAsync(host);
        for (var i = 0; i < 400; i++) new TcpClient("localhost", host.GamePort).Dispose();     // ten a second are let in
        var isIn = false;
        for (var clock = System.Diagnostics.Stopwatch.StartNew(); !isIn && clock.Elapsed < patience; await Task.Delay(500))
        {
            using var line = await ServerLine.ConnectAsync("localhost", host.GamePort, secure: false, default);
            isIn = await EntersAsync(line, login);
        }
        Assert.True(isIn);
    }

    /// <summary>Accounts are kept for ever, so that no address may make them without end.</summary>
    [Fact]
    public async Task An_address_gets_only_so_many_accounts_a_day()
    {
        using var host = new ServerHost(settings, log.Add);
        for (var account = 0; account < 10; account++) await AccountAsync(host);
        settings.mostConnectionsFromOneAddress = 1;
        await Assert.ThrowsAnyAsync<Exception>(() => AccountAsync(host));
    }

    [Fact]
    public async Task A_release_of_many_files_is_fetched_over_one_connection()
    {
        settings.release = Release.Publish(settings.content, Path.Combine(folder, "releases"));
        settings.newestGame = "https://game.example";
        settings.mostConnectionsFromOneAddress = 5;    // so that only one may be new in a second
        using var host = new ServerHost(settings, log.Add);
        using var web = new HttpClient { BaseAddress = new($"http://localhost:{host.WebPort}{Release.path}") };
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var list = FileXmlParse.ReadBytes(await web.GetByteArrayAsync("1/" + FileXmlParse.fileName));
        foreach (var (name, file) in list.files)
            Assert.Equal((int)file.size, (await web.GetByteArrayAsync($"{file.version}/{name}")).Length);
        Assert.True(list.files.Count > 20 && clock.Elapsed.TotalSeconds < list.files.Count / 2.0);
    }

    [Theory]
    [InlineData("abc/tables/AdInfo.json")]      // no hash
    [InlineData("/tables/AdInfo.json")]         // would begin at the root of the disk
    [InlineData("1/version.txt")]
    public void Only_files_of_a_release_are_handed_out(string name)
    {
        var releases = Path.Combine(folder, "releases");
        var release = new Release(Release.Publish(settings.content, releases), settings.content);
        var file = Path.Combine(releases, name.TrimStart('/'));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "");
        Assert.Null(release.FileAt(Release.path + name));
    }

    [Fact]
    public void A_release_can_be_a_part_of_the_data()
    {
        var releases = Path.Combine(folder, "releases");
        var release = Release.Publish(settings.content, releases, new FullPathFilter(new("/TABLES/")));
        var names = FileXmlParse.ReadBytes(File.ReadAllBytes(Path.Combine(release, FileXmlParse.fileName))).files.Keys;
        Assert.NotEmpty(names);
        Assert.All(names, static name => Assert.StartsWith("tables/", name));
        Assert.Throws<IOException>(() => Release.Publish(settings.content, releases, new PathPatternFilter("-AdInfo")));    // half a folder
        Assert.Throws<IOException>(() => Release.Publish(settings.content, releases, new PathPatternFilter("nobody")));
        Assert.Single(Directory.GetDirectories(releases), static path => Path.GetFileName(path).Length < 3);
    }

    /// <summary>Whoever has one IPv6 address has all others of his network, and the networks beside it.</summary>
    [Theory]
    [InlineData("2001:db8:1:2:3:4:5:6", "2001:db8:1:2::9", true)]
    [InlineData("2001:db8:1:2::9", "2001:db8:1:ff::9", true)]
    [InlineData("2001:db8:1:2::9", "2001:db8:1:102::9", false)]
    [InlineData("::ffff:10.0.0.1", "::ffff:10.0.0.2", false)]
    [InlineData("10.0.0.1", "10.0.0.2", false)]
    public void A_network_counts_as_one_caller(string one, string other, bool areSame) =>
        Assert.Equal(areSame, Listener.CallerAt(IPAddress.Parse(one)).Equals(Listener.CallerAt(IPAddress.Parse(other))));

    [Fact]
    public async Task A_command_whose_name_is_no_text_ends_the_connection()
    {
        using var host = new ServerHost(settings, log.Add);
        var login = await AccountAsync(host);
        using var socket = new TcpClient("localhost", host.GamePort);
        var line = ServerLine.Over(socket.GetStream(), 1 << 20);
        Assert.True(await EntersAsync(line, login));
        var name = Enumerable.Repeat((byte)0xff, 200);
        var request = new Request { SeqId = 1 }.ToByteArray();
        await socket.GetStream().WriteAsync(
            (byte[])[(byte)(202 + request.Length), 0, 0, 0, (byte)PacketKind.Message, 200, .. name, .. request]);
        while (await line.WaitAsync(default).AsTask().WaitAsync(patience)) Assert.True(line.TryReceive(out _));
        host.Dispose();
        Assert.Empty(log);
    }

    /// <summary>Whether the server closes a connection on which this is said, after an answer or without one.</summary>
    async Task<bool> EndsAsync(int port, byte[] words)
    {
        using var client = new TcpClient("localhost", port);
        using var limit = new CancellationTokenSource(patience);
        try
        {
            await client.GetStream().WriteAsync(words, limit.Token);
            var buffer = new byte[1000];
            while (await client.GetStream().ReadAsync(buffer, limit.Token) > 0) { }
            return true;
        }
        catch (IOException) { return true; }
        catch (OperationCanceledException) { return false; }
    }
}
