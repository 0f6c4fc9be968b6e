using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// The server: it knows what each player has and may do, and keeps it. Within the game it is called as <see cref="NearServer"/>; on a
/// machine of its own a <see cref="Listener"/> brings it the connections.
/// </summary>
public sealed class GameServer : NearServer
{
    /// <summary>How many replies are kept for commands that are sent again, which happens after a broken connection.</summary>
    const int repliesKept = 64;

    static readonly TimeSpan patienceForLogin = TimeSpan.FromSeconds(20);

    readonly ServerSettings settings;
    readonly TimeProvider clock;
    readonly Action<string> log;
    readonly Worker worker = new();

    // The fields from here on are only touched by the worker.
    readonly Dictionary<long, Session> sessions = [];
    Handlers handlers = null!;
    Database database = null!;
    Accounts accounts = null!;
    Orders orders = null!;

    /// <summary>Begins to make the server ready and returns at once. Requests that come meanwhile are answered afterwards.</summary>
    public GameServer(ServerSettings settings, Action<string> log, TimeProvider? clock = null)
    {
        this.settings = settings;
        this.log = log;
        this.clock = clock ?? TimeProvider.System;
        ready = worker.Do(Open);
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
                () => database = Database.Open(settings.database, log),
                static () => Player.Read(new Player().Write(), 0, 0));
            accounts = new Accounts(database, settings.tokenKey is { } key ? Convert.FromHexString(key) : null);
            handlers = new Handlers(settings);
            orders = new Orders(database, settings.storeKey);
            return true;
        }
        catch (Exception error)
        {
            log("The game server can't start. " + ((error as AggregateException)?.InnerExceptions[0] ?? error).Message);
            return false;
        }
    }

    long Now => clock.GetUtcNow().ToUnixTimeMilliseconds();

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
            if (line.TryReceive(out var login)) session = await worker.Do(() => SignIn(line, login)).ConfigureAwait(false);
            if (session is null) return;

            var (second, said) = (0L, 0);
            while (await line.WaitAsync(default).ConfigureAwait(false))
            {
                while (line.TryReceive(out var packet))
                {
                    if (!await worker.Do(() => Answer(session, packet)).ConfigureAwait(false)) return;
                    if (Environment.TickCount64 / 1000 is var present && present != second) (second, said) = (present, 0);
                    if (++said >= mostASecond) await Task.Delay(1000).ConfigureAwait(false);
                }
            }
        }
        catch (OperationCanceledException)
        {
            // Nobody signed in, or the server is closing.
        }
        catch (Exception error)
        {
            log("A connection ended with an error: " + error);
        }
        finally
        {
            line.Dispose();
            if (session is not null)
                _ = worker.Do(() => sessions.GetValueOrDefault(session.player.uid) == session && sessions.Remove(session.player.uid));
        }
    }

    /// <summary>Tells the game whether it is welcome, and then all that its player has. Null if it is not.</summary>
    Session? SignIn(ServerLine line, Packet packet)
    {
        var entered = Check(line, packet);
        line.Send(new Packet(PacketKind.LoginResult, "", new[] { entered is null ? (byte)0 : (byte)1 }));
        if (entered is not var (session, turn)) return null;
        if (sessions.Remove(session.player.uid, out var earlier)) earlier.line.Dispose();
        sessions[session.player.uid] = session;
        session.Send("push.init", Newcomers.Describe(turn));
        session.Send(turn.pushes);
        return session;
    }

    (Session, Turn)? Check(ServerLine line, Packet packet)
    {
        if (packet.kind != PacketKind.Login || Parse(Login.Parser, packet.bytes) is not { } login) return null;
        var here = settings.servers.Find(server => server.id == settings.id);
        if (here is null || packet.name != here.zone || login.ServerId != here.id) return null;
        if (accounts.Check(login.Token, login.Aid, Now) is not { } made) return null;

        var token = SHA256.HashData(Encoding.ASCII.GetBytes(login.Token));
        return database.Transact(() => Enter(line, login, token, made));
    }

    (Session, Turn)? Enter(ServerLine line, Login login, byte[] token, long made)
    {
        var row = database.Row("SELECT uid, token, signedIn, state FROM players WHERE aid = ?1", login.Aid);
        const string add = "INSERT INTO players (aid, token, signedIn, state) VALUES (?1, ?2, ?3, x'') RETURNING uid";
        var uid = row is [long known, ..] ? known : database.Value<long>(add, login.Aid, token, made);
        if (login.Uid != 0 && login.Uid != uid) return null;

        var isBack = row is not null && CryptographicOperations.FixedTimeEquals((byte[])row[1], token);
        if (row is not null && !isBack && made < (long)row[2] && (long)row[2] <= Now) return null;      // he has signed in elsewhere since

        var player = row is null ? null : Read(uid, login.Aid, (byte[])row[3]);
        var turn = new Turn(player ?? new Player { uid = uid, aid = login.Aid }, Now);
        if (player is null) Newcomers.Equip(turn);
        if (!isBack)
        {
            // The game has started anew: it knows nothing of a battle, and counts its commands from 1 again.
            Battles.Abandon(turn);
            Battles.TakeSpoils(turn);
            database.Do("DELETE FROM replies WHERE uid = ?1", uid);
            database.Do("UPDATE players SET token = ?2, signedIn = ?3 WHERE uid = ?1", uid, token, made);
        }
        Days.Begin(turn);
        var state = turn.player.Write();
        database.Do("UPDATE players SET state = ?2 WHERE uid = ?1", uid, state);
        var last = (int)database.Value<long>("SELECT coalesce(max(number), 0) FROM replies WHERE uid = ?1", uid);
        return (new Session(line, turn.player, state, last), turn);
    }

    /// <summary>A player who can't be read begins anew. What was stored is kept for somebody to look at.</summary>
    Player? Read(long uid, long aid, byte[] state)
    {
        try
        {
            return Player.Read(state, uid, aid);
        }
        catch (JsonException error)
        {
            log($"What is stored of player {uid} can't be read ({error.Message}). It is put aside, and the player begins anew.");
            database.Do("INSERT INTO unreadable VALUES (?1, ?2, ?3)", uid, Now, state);
            return null;
        }
    }

    // Commands

    /// <summary>Does a command and sends its reply. False for something that no game would say: the connection ends then.</summary>
    bool Answer(Session session, Packet packet)
    {
        if (packet.kind != PacketKind.Message || Parse(Request.Parser, packet.bytes) is not { SeqId: > 0 } request) return false;
        if (sessions.GetValueOrDefault(session.player.uid) != session) return false;

        if (request.SeqId <= session.lastCommand)
        {
            const string earlier = "SELECT reply FROM replies WHERE uid = ?1 AND number = ?2";
            if (database.Value<byte[]>(earlier, session.player.uid, request.SeqId) is { } reply)
            {
                session.line.Send(new Packet(PacketKind.Message, packet.name, reply));
                return true;
            }
            if (request.SeqId <= session.lastCommand - repliesKept)
            {
                session.Send(packet.name, Refuse(request.SeqId, Reason.Failed));    // nobody knows any more whether it was done
                return true;
            }
        }

        var turn = new Turn(session.player, Now);
        Response response;
        try
        {
            Days.Begin(turn);
            var message = handlers.Do(packet.name, turn, request.Param);
            response = new Response { SeqId = request.SeqId, Status = true, Detail = Any.Pack(message ?? new Empty()) };
            turn.writes.Add(database =>
            {
                database.Do("INSERT INTO replies VALUES (?1, ?2, ?3)", session.player.uid, request.SeqId, response.ToByteArray());
                database.Do("DELETE FROM replies WHERE uid = ?1 AND number <= ?2", session.player.uid, request.SeqId - repliesKept);
            });
            Save(session, turn);
            session.lastCommand = Math.Max(session.lastCommand, request.SeqId);
        }
        catch (Exception error)
        {
            if (error is not Refusal) log($"Command {packet.name} of player {session.player.uid} failed: {error}");
            session.Undo();
            session.Send(packet.name, Refuse(request.SeqId, error is Refusal refusal ? refusal.reason : Reason.Unexpected));
            return true;
        }
        if (turn.costs.Cost.Count > 0) session.Send("push.costList", new PushCostList { CostList = turn.costs });
        session.Send(packet.name, response);
        session.Send(turn.pushes);
        return true;
    }

    static Response Refuse(int number, Reason reason) => new() { SeqId = number, Detail = Any.Pack(new Error { Code = (int)reason }) };

    /// <summary>
    /// Stores what a command has changed, all of it or nothing. A command that has changed nothing may be done again without harm.
    /// </summary>
    void Save(Session session, Turn turn)
    {
        var state = turn.player.Write();
        if (state.AsSpan().SequenceEqual(session.saved)) return;
        database.Transact(() =>
        {
            database.Do("UPDATE players SET state = ?2 WHERE uid = ?1", turn.player.uid, state);
            foreach (var write in turn.writes) write(database);
            return true;
        });
        session.saved = state;
    }

    static T? Parse<T>(MessageParser<T> parser, ReadOnlyMemory<byte> bytes) where T : class, IMessage<T>
    {
        try { return parser.ParseFrom(bytes.Span); }
        catch (InvalidProtocolBufferException) { return null; }
    }

    // Web requests

    public override async Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null)
    {
        if (!await ready.ConfigureAwait(false)) return WebAnswers.Failed("SERVER_CLOSED");
        var fields = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (var (name, value) in form ?? []) fields[name] = value;
        var path = pathAndQuery.Split('?')[0];
        return await worker.Do(() => new WebAnswers(settings, accounts, orders, Now, Credit).Answer(path, fields)).ConfigureAwait(false);
    }

    /// <summary>Gives a player what he has paid for, whether he is here or not.</summary>
    void Credit(long uid, int recharge, string orderKey, string payment)
    {
        var session = sessions.GetValueOrDefault(uid);
        if (session is null && database.Row("SELECT aid, state FROM players WHERE uid = ?1", uid) is [long aid, byte[] stored])
            session = new Session(ServerLine.Pair().server, Player.Read(stored, uid, aid), stored, 0);
        var turn = new Turn(session!.player, Now);
        try
        {
            Days.Begin(turn);
            Purchases.Credit(turn, recharge);
            turn.writes.Add(database => database.Do("UPDATE orders SET payment = ?2 WHERE key = ?1", orderKey, payment));
            Save(session, turn);
        }
        catch
        {
            session.Undo();
            throw;
        }
        session.Send(turn.pushes);
    }

    public override void Dispose()
    {
        worker.Do(() =>
        {
            foreach (var session in sessions.Values) session.line.Dispose();
            sessions.Clear();
            database?.Dispose();
            return true;
        });
        worker.Dispose();
    }
}
