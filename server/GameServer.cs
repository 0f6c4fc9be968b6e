using System.Data.Common;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// The server: it knows what each player has and may do, and keeps it. Within the game it is called as <see cref="NearServer"/>; on a
/// machine of its own a <see cref="Listener"/> brings it the connections.
/// </summary>
public sealed class GameServer : NearServer
{
    static readonly TimeSpan patienceForLogin = TimeSpan.FromSeconds(20);

    /// <summary>How long it is believed that the database works, or doesn't.</summary>
    const int trialLasts = 5_000;

    readonly ServerSettings settings;
    readonly TimeProvider clock;
    readonly Action<string> log;
    readonly CancellationTokenSource ending = new();
    internal readonly Figures figures = new();

    /// <summary>Those who play at this server, by their connections. All but their number is asked for under its lock.</summary>
    readonly Dictionary<string, Session> sessions = [];

    // Made while the server gets ready.
    Worker worker = null!;
    Handlers handlers = null!;
    Accounts accounts = null!;

    OpeningResult opening;
    long quietUntil, triedAt, tidiedUpTo;
    Task<bool>? trial;

    /// <summary>Begins to make the server ready and returns at once. Requests that come meanwhile are answered afterwards.</summary>
    public GameServer(ServerSettings settings, Action<string> log, TimeProvider? clock = null)
    {
        this.settings = settings;
        this.log = log;
        this.clock = clock ?? TimeProvider.System;
        ready = Task.Run(Open);
    }

    /// <summary>False if the server can't be used. The log says why.</summary>
    public Task<bool> ready { get; }

    bool Open()
    {
        try
        {
            // Most of the time until the first player can enter goes into compiling these three, so they are done side by side.
            Parallel.Invoke(
                () => TablesConfig.LoadAll(settings.content),
                OpenDatabase,
                static () => Player.Read(new Player().Write(), 0, 0));
            settings.Check();
            accounts = new Accounts(settings.TokenKey ?? worker.Do(Accounts.Key).GetAwaiter().GetResult());
            handlers = new Handlers(settings);
            if (settings.IsDatabaseShared)
                _ = SharedDatabase.ListenAsync(settings.database, notice => Hear(Notice.Read(notice)), ending.Token);
            _ = TendAsync();
            return true;
        }
        catch (Exception error)
        {
            error = (error as AggregateException)?.InnerExceptions[0] ?? error;
            log("The game server can't start. " + error.Message);
            opening = error switch
            {
                StorageException known => known.result,
                IOException or UnauthorizedAccessException => OpeningResult.NotWritable,
                _ => OpeningResult.Failed,
            };
            return false;
        }
    }

    void OpenDatabase()
    {
        var connections = Database.Open(settings, log);
        opening = connections[0].Opening;
        worker = new Worker(connections);
    }

    public override async Task<OpeningResult> OpeningAsync()
    {
        await ready.ConfigureAwait(false);
        return opening;
    }

    long Now => clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Does something with players, all of it or nothing. Once it is kept, others hear what it means for them.</summary>
    async Task<T> DoAsync<T>(Func<Database, Players, T> work)
    {
        Players players = null!;
        var result = await worker.Do(database =>
        {
            players = new Players(database, settings, handlers, log, Now);
            return work(database, players);
        }).ConfigureAwait(false);
        figures.Paid(players.payments);
        foreach (var notice in players.notices)
            if (!Hear(notice) && settings.IsDatabaseShared) _ = worker.Do(database => { database.Tell(notice.ToString()); return true; });
        return result;
    }

    /// <summary>Does what a notice says. False if its connection is not here.</summary>
    bool Hear(Notice notice)
    {
        Session? session;
        lock (sessions) session = sessions.GetValueOrDefault(notice.connection);
        if (notice.name == "" || session is { isWelcome: false }) session?.line.Dispose();      // he comes back and hears everything
        else session?.line.Send(new Packet(PacketKind.Message, notice.name, notice.message));
        return session is not null;
    }

    // Connections

    public override ServerLine Connect()
    {
        var (game, server) = ServerLine.Pair();
        _ = ServeAsync(server, int.MaxValue);
        return game;
    }

    /// <summary>Listens to a connection until it ends.</summary>
    /// <param name="mostASecond">The most commands in a second. A player who sends more has to wait.</param>
    public async Task ServeAsync(ServerLine line, int mostASecond)
    {
        Session? session = null;
        try
        {
            using var patience = new CancellationTokenSource(patienceForLogin, clock);
            if (!await ready.ConfigureAwait(false) || !await line.WaitAsync(patience.Token).ConfigureAwait(false)) return;
            if (!line.TryReceive(out var first) || first.kind != PacketKind.Login) return;
            if (Parse(Login.Parser, first.bytes) is not { } login) return;
            session = new Session(line, login.Aid);
            lock (sessions) sessions.Add(session.connection, session);
            if (!await EnterAsync(session, first.name, login).ConfigureAwait(false)) return;

            var (second, said) = (0L, 0);
            while (await line.WaitAsync(default).ConfigureAwait(false))
            {
                while (line.TryReceive(out var packet))
                {
                    if (packet.kind != PacketKind.Message || Parse(Request.Parser, packet.bytes) is not { SeqId: > 0 } request) return;
                    if (await AnswerAsync(session, packet.name, request).ConfigureAwait(false) is not { } words) return;
                    session.Send(words);
                    if (Environment.TickCount64 / 1000 is var present && present != second) (second, said) = (present, 0);
                    if (++said >= mostASecond) await Task.Delay(1000).ConfigureAwait(false);
                }
            }
        }
        catch (OperationCanceledException)
        {
            // Nobody signed in, or the server is closing.
        }
        catch (DbException error)
        {
            Complain(error);        // the game comes back and asks again
        }
        catch (Exception error)
        {
            log("A connection ended with an error: " + error);
        }
        finally
        {
            line.Dispose();
            if (session is not null)
                lock (sessions) sessions.Remove(session.connection);
        }
    }

    /// <summary>Tells of a full disk, or a database that doesn't answer, once a minute: it concerns everybody at once.</summary>
    void Complain(DbException error)
    {
        if (Environment.TickCount64 < quietUntil) return;
        quietUntil = Environment.TickCount64 + 60_000;
        log("What players do can't be stored now, so their games ask again: " + error.Message);
    }

    /// <summary>Tells the game whether it is welcome, and then all that its player has.</summary>
    async Task<bool> EnterAsync(Session session, string zone, Login login)
    {
        var here = settings.servers.Find(server => server.id == settings.id);
        var isMeant = here is not null && zone == here.zone && login.ServerId == here.id;
        List<(string, IMessage)>? words = null;
        if (isMeant && accounts.Check(login.Token, login.Aid, Now) is { } made)
        {
            var token = SHA256.HashData(Encoding.ASCII.GetBytes(login.Token));
            try { words = await DoAsync((_, players) => players.Enter(session.connection, login, token, made)).ConfigureAwait(false); }
            catch (Refusal) { }
        }
        session.line.Send(new Packet(PacketKind.LoginResult, "", new[] { words is null ? (byte)0 : (byte)1 }));
        if (words is null) return false;
        session.Send(words);
        session.isWelcome = true;
        return true;
    }

    /// <summary>
    /// Does a command, and gives what the game has to hear about it. Null for a player who has come by another connection since.
    /// </summary>
    async Task<List<(string name, IMessage message)>?> AnswerAsync(Session session, string command, Request request)
    {
        var reason = Reason.Unexpected;
        var start = Stopwatch.GetTimestamp();
        try
        {
            var words = await DoAsync((_, players) => players.Do(session.aid, session.connection, command, request)).ConfigureAwait(false);
            figures.Answered(Stopwatch.GetElapsedTime(start), isRefusal: false);
            return words;
        }
        catch (Refusal refusal)
        {
            reason = refusal.reason;
        }
        catch (Exception error) when (error is not (DbException or OperationCanceledException))
        {
            log($"Command {command} of account {session.aid} failed: {error}");
        }
        figures.Answered(Stopwatch.GetElapsedTime(start), isRefusal: true);
        return [(command, new Response { SeqId = request.SeqId, Detail = Any.Pack(new Error { Code = (int)reason }) })];
    }

    static T? Parse<T>(MessageParser<T> parser, ReadOnlyMemory<byte> bytes) where T : class, IMessage<T>
    {
        try { return parser.ParseFrom(bytes.Span); }
        catch (InvalidProtocolBufferException) { return null; }
    }

    // Web requests

    public override Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null) =>
        AskAsync(pathAndQuery, form, static () => true);

    /// <param name="mayJoin">Whether whoever asks may have another account. Called if he wants one.</param>
    internal async Task<string> AskAsync(
        string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form, Func<bool> mayJoin)
    {
        var fields = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (var (name, value) in form ?? []) fields[name] = value;
        var path = pathAndQuery.Split('?')[0];
        figures.Asked(path);
        var isReady = await ready.ConfigureAwait(false);
        if (path == "/game/state") return isReady && await CanServeAsync().ConfigureAwait(false) ? WebAnswers.open : WebAnswers.closed;
        if (!isReady) return WebAnswers.Failed("SERVER_CLOSED");
        try
        {
            return await DoAsync((database, players) => new WebAnswers(settings, database, accounts, players, Now, mayJoin)
                .Answer(path, fields)).ConfigureAwait(false);
        }
        catch (Refusal) { return WebAnswers.Failed("NOT_NOW"); }
        catch (DbException error)
        {
            Complain(error);
            return WebAnswers.Failed("SERVER_CLOSED");
        }
    }

    /// <summary>Whether anything can be kept. Tries it now and then: a full disk or a lost database shows only by that.</summary>
    Task<bool> CanServeAsync()
    {
        lock (sessions)
        {
            if (trial is null || Environment.TickCount64 - triedAt > trialLasts) (trial, triedAt) = (TryAsync(), Environment.TickCount64);
            return trial;
        }

        async Task<bool> TryAsync()
        {
            const string write =
                "INSERT INTO secrets (name, value) VALUES ('trial', $1) ON CONFLICT (name) DO UPDATE SET value = excluded.value";
            try
            {
                return await worker.Do(static database =>
                {
                    database.Do(write, RandomNumberGenerator.GetBytes(8));
                    return true;
                }).ConfigureAwait(false);
            }
            catch (DbException error)
            {
                Complain(error);
                return false;
            }
        }
    }

    // What is to be done now and then

    /// <summary>Once a minute: tells how it goes, and begins the day's copy. Old replies go bit by bit.</summary>
    async Task TendAsync()
    {
        using var minutes = new PeriodicTimer(TimeSpan.FromMinutes(1));
        try
        {
            while (await minutes.WaitForNextTickAsync(ending.Token).ConfigureAwait(false))
            {
                if (!settings.isAtHome) figures.Write(log, sessions.Count);
                await TidyAsync().ConfigureAwait(false);
            }
        }
        catch (OperationCanceledException) { }
    }

    internal async Task TidyAsync()
    {
        try
        {
            await worker.Do(database =>
            {
                database.BeginCopy(clock.GetUtcNow(), log);
                return true;
            }).ConfigureAwait(false);
            tidiedUpTo = await DoAsync((_, players) => players.Forget(tidiedUpTo)).ConfigureAwait(false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log("The players' database could not be tidied up: " + error.Message);
        }
    }

    public override void Dispose()
    {
        ending.Cancel();
        ready.Wait();
        lock (sessions)
            foreach (var session in sessions.Values) session.line.Dispose();
        worker?.Dispose();
    }
}
