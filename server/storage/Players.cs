using System.Security.Cryptography;
using System.Text.Json;
using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// All that happens to players within one transaction: they come in, do something, or something is done for them. Nobody else reads or
/// writes them.
/// </summary>
sealed class Players(Database database, ServerSettings settings, Handlers handlers, Action<string> log, long now)
{
    /// <summary>How many replies are kept at least for commands that are sent again, which happens after a broken connection.</summary>
    const int repliesKept = 64;

    /// <summary>What has to be heard on other connections once this is kept.</summary>
    public List<Notice> notices { get; } = [];

    public Action<string> log { get; } = log;

    /// <summary>How many payments were credited.</summary>
    public int payments;

    bool isFromCopy;

    /// <summary>Lets a player in, and gives what his game has to hear. From now on only this connection of his is heard.</summary>
    /// <param name="token">The hash of his token.</param>
    /// <param name="made">When the token was made.</param>
    /// <exception cref="Refusal">He has signed in elsewhere since, or is somebody else.</exception>
    public List<(string name, IMessage message)> Enter(string connection, Login login, byte[] token, long made)
    {
        const string add = "INSERT INTO players (aid, token, signedIn, state) VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING";
        var row = PlayerRow.Hold(database, "aid", login.Aid);
        if (row is null)
        {
            // With a key for several databases he may have his account in another one. Else it came after the copy that is used now.
            if (settings.TokenKey is null && !Accounts.IsKnown(database, login.Aid)) throw new Refusal(Reason.Failed);
            database.Do(add, login.Aid, token, made, Array.Empty<byte>());
            row = PlayerRow.Hold(database, "aid", login.Aid)!;
        }
        if (login.Uid != 0 && login.Uid != row.uid) throw new Refusal(Reason.Failed);
        var isBack = CryptographicOperations.FixedTimeEquals(row.token, token);
        if (!isBack && made < row.signedIn && row.signedIn <= now) throw new Refusal(Reason.Failed);

        var player = row.state.Length == 0 ? null : Read(row);
        var turn = Begin(player ?? new Player { uid = row.uid, aid = row.aid });
        if (player is null) Newcomers.Equip(turn);
        if (!isBack)
        {
            // The game has started anew: it knows nothing of a battle, and counts its commands from 1 again.
            Battles.Abandon(turn);
            Films.GiveForgotten(turn);      // one of them doubles the spoils
            Battles.TakeSpoils(turn);
            database.Do("DELETE FROM replies WHERE uid = $1", row.uid);
            (row.token, row.signedIn, row.lastCommand, row.forgotten) = (token, made, 0, 0);
        }
        Days.Begin(turn);
        if (isBack && player is not null) turn.pushes.AddRange(Tasks.Tell(turn));     // a game that has just begun asks for them
        if (player is not null && (isFromCopy || database.TakeNews())) Mail.Send(turn, "restored", []);
        if (row.connection != "") notices.Add(Notice.HangUp(row.connection));
        row.connection = connection;
        var init = Newcomers.Describe(turn);
        Save(row, turn, turn.player.Write(), "signing in");
        return [("push.init", init), .. turn.pushes.Where(static push => push.message is not Init)];    // earlier ones know less
    }

    /// <summary>
    /// Does a command, and gives what the game has to hear about it. Null for a player who has come by another connection since.
    /// </summary>
    /// <exception cref="Refusal">The command may not be done.</exception>
    public List<(string name, IMessage message)>? Do(long aid, string connection, string command, Request request)
    {
        if (PlayerRow.Hold(database, "aid", aid) is not { } row || row.connection != connection) return null;
        var turn = Begin(Read(row) ?? throw new Refusal(Reason.Failed));
        if (request.SeqId <= row.lastCommand)
        {
            const string earlier = "SELECT reply FROM replies WHERE uid = $1 AND number = $2";
            if (database.Value<byte[]>(earlier, row.uid, request.SeqId) is { } reply)
            {
                // The game counts on by the reply, but what it heard when it came back held all that already.
                return [(command, Response.Parser.ParseFrom(reply)), ("push.init", Newcomers.Describe(turn)), .. Tasks.Tell(turn)];
            }
            if (request.SeqId <= row.forgotten) throw new Refusal(Reason.Failed);
        }

        var yesterday = turn.player.today;
        Days.Begin(turn);
        var message = handlers.Do(command, turn, request.Param);
        if (turn.player.today != yesterday) turn.pushes.Add(("push.init", Newcomers.Describe(turn)));    // much begins anew
        var response = new Response { SeqId = request.SeqId, Status = true, Detail = Any.Pack(message ?? new Empty()) };

        // A command that has changed nothing may be done again without harm.
        var state = turn.player.Write();
        if (turn.writes.Count > 0 || !state.AsSpan().SequenceEqual(row.state))
        {
            row.lastCommand = Math.Max(row.lastCommand, request.SeqId);
            row.forgotten = Math.Max(row.forgotten, row.lastCommand - repliesKept);
            Save(row, turn, state, command);
            database.Do("INSERT INTO replies (uid, number, reply) VALUES ($1, $2, $3)", row.uid, request.SeqId, response.ToByteArray());
            if (request.SeqId % 16 == 0) database.Do("DELETE FROM replies WHERE uid = $1 AND number <= $2", row.uid, row.forgotten);
        }
        return [.. turn.Words((command, response))];
    }

    /// <summary>
    /// Does something for a player who has not asked for it by a command: credits a payment, or a film. His game hears of it at once,
    /// at whichever server he is.
    /// </summary>
    public void Visit(long uid, string reason, Action<Turn> work)
    {
        var row = PlayerRow.Hold(database, "uid", uid) ?? throw new Refusal(Reason.Failed);     // he came after the copy that is used now
        var turn = Begin(Read(row) ?? throw new Refusal(Reason.Failed));
        var yesterday = turn.player.today;
        Days.Begin(turn);
        work(turn);
        if (turn.player.today != yesterday) turn.pushes.Add(("push.init", Newcomers.Describe(turn)));
        Save(row, turn, turn.player.Write(), reason);
        notices.AddRange(turn.Words().Select(word => Notice.Push(row.connection, word.name, word.message)));
    }

    /// <summary>A player as he is, without a change.</summary>
    public Player Look(long uid) => Read(PlayerRow.Hold(database, "uid", uid)!) ?? throw new Refusal(Reason.Failed);

    Turn Begin(Player player) => new(player, now) { isAtHome = settings.isAtHome };

    /// <summary>
    /// A player who can't be read is looked for in older copies, where there are any, and else begins anew: null. What was stored is kept.
    /// On a server for many it is for somebody to look at first.
    /// </summary>
    Player? Read(PlayerRow row)
    {
        try
        {
            return Player.Read(row.state, row.uid, row.aid);
        }
        catch (JsonException error)
        {
            log($"What is stored of player {row.uid} can't be read ({error.Message}).");
            if (!settings.isAtHome) throw new Refusal(Reason.Failed);
        }
        database.Do("INSERT INTO unreadable (uid, time, state) VALUES ($1, $2, $3)", row.uid, now, row.state);
        foreach (var earlier in database.EarlierStates(row.uid))
        {
            try
            {
                var player = Player.Read(earlier, row.uid, row.aid);
                isFromCopy = true;
                return player;
            }
            catch (JsonException) { }       // an older one may be whole
        }
        return null;
    }

    /// <summary>
    /// Throws away what nobody asks for any more, of the next few players: replies to those who were not here for a day, and old pages of
    /// the ledger. Gives the player up to whom this is done.
    /// </summary>
    public long Forget(long after)
    {
        const int atATime = 500, repliesLast = 1, ledgerLasts = 100;
        var upTo = after + atATime;
        database.Do(
            """
            UPDATE players SET forgotten = lastCommand
            WHERE uid > $1 AND uid <= $2 AND changed > 0 AND changed < $3 AND forgotten < lastCommand
            """, after, upTo, now - Days.Start(repliesLast));
        database.Do(
            """
            DELETE FROM replies WHERE uid > $1 AND uid <= $2
            AND number <= (SELECT forgotten FROM players WHERE players.uid = replies.uid)
            """, after, upTo);
        for (var uid = after + 1; uid <= upTo; uid++)
            database.Do("DELETE FROM ledger WHERE uid = $1 AND time < $2", uid, now - Days.Start(ledgerLasts));
        return database.Value<long>("SELECT coalesce(max(uid), 0) FROM players") > upTo ? upTo : 0;
    }

    /// <summary>Stores the player, what belongs to him elsewhere, and each thing that came or went.</summary>
    void Save(PlayerRow row, Turn turn, byte[] state, string reason)
    {
        if (turn.player.resources.Any(static count => count < 0)) throw new InvalidOperationException("Somebody would owe something.");
        row.state = state;
        row.Write(database, now);
        foreach (var write in turn.writes) write(database);
        const string add = "INSERT INTO ledger (uid, time, reason, kind, id, count, total) VALUES ($1, $2, $3, $4, $5, $6, $7)";
        foreach (var (kind, id, count) in turn.moved)
            if (count != 0) database.Do(add, row.uid, now, reason, (int)kind, id, count, turn.Total(kind, id));
    }
}
