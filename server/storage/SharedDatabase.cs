using System.Data;
using System.Data.Common;
using System.Globalization;
using Npgsql;

namespace Varnhold.Skerrywar.Server;

/// <summary>A PostgreSQL database. Any number of servers may share it: whoever holds a player's row is the one who changes him.</summary>
sealed class SharedDatabase : Database
{
    /// <summary>
    /// How many connections each server has, unless "Maximum Pool Size" says otherwise. More wait for the disk together, which does as much
    /// for all of them as for one; but so many servers have to find room.
    /// </summary>
    const int mostConnections = 48, usualServers = 5;

    const string channel = "skerrywar";

    readonly NpgsqlConnection connection;

    /// <summary>What has not been sent yet, since no answer is needed. Each way to the database and back takes its time.</summary>
    readonly List<NpgsqlBatchCommand> unsent = [];
    bool hasBegun, hasChanges, isEnding;

    SharedDatabase(string place) => connection = new NpgsqlConnection(place);

    public static Database[] Open(string place)
    {
        var settings = Read(place);
        var first = new SharedDatabase(settings.ToString());
        try
        {
            first.Update();
            var count = settings.ShouldSerialize("Maximum Pool Size") ? Math.Max(1, settings.MaxPoolSize)
                : first.Transact(first.FairShare);
            return [first, .. Enumerable.Range(1, count - 1).Select(_ => new SharedDatabase(settings.ToString()))];
        }
        catch (DbException error)
        {
            first.Dispose();
            throw new IOException("The player database can't be used: " + error.Message, error);
        }
    }

    int FairShare()
    {
        const int besides = 2;      // one hears what other servers tell, and people want to look in as well
        var all = int.Parse(Value<string>("SELECT current_setting('max_connections')")!, CultureInfo.InvariantCulture);
        return Math.Clamp(all / usualServers - besides, 1, mostConnections);
    }

    static NpgsqlConnectionStringBuilder Read(string place)
    {
        NpgsqlConnectionStringBuilder settings;
        try { settings = new(place) { Pooling = false, MaxAutoPrepare = 50, AutoPrepareMinUsages = 2 }; }
        catch (Exception error) when (error is ArgumentException or FormatException or InvalidCastException or KeyNotFoundException)
        {
            throw new InvalidDataException("database: " + error.Message, error);
        }
        if (string.IsNullOrEmpty(settings.Host)) throw new InvalidDataException("database: Host= has to say where PostgreSQL runs.");

        // A machine that freezes must not hold its players for long.
        settings.Options ??= "-c idle_in_transaction_session_timeout=10s";
        return settings;
    }

    protected override long Version
    {
        get
        {
            Row("SELECT pg_advisory_xact_lock(1)");     // several servers may start at the same moment
            Do("CREATE TABLE IF NOT EXISTS version (number BIGINT NOT NULL)");
            return Value<long>("SELECT number FROM version");
        }
        set
        {
            Do("DELETE FROM version");
            Do("INSERT INTO version (number) VALUES ($1)", value);
        }
    }

    public override T Transact<T>(Func<T> work)
    {
        try
        {
            return Try(work);
        }
        catch (NpgsqlException error) when (error.IsTransient && !isEnding)
        {
            return Try(work);       // the database has been started anew since this connection was made, and nothing has happened yet
        }
        catch (PostgresException error) when (error.SqlState == PostgresErrorCodes.UniqueViolation)
        {
            return Try(work);       // somebody else has just kept the same, and the work can see it now
        }
    }

    T Try<T>(Func<T> work)
    {
        if (connection.State != ConnectionState.Open)
        {
            connection.Close();
            connection.Open();
        }
        unsent.Clear();
        (hasBegun, hasChanges, isEnding) = (false, false, false);
        try
        {
            var result = work();
            if (hasBegun) End(hasChanges ? "COMMIT" : "ROLLBACK");      // who has only held a row need not wait for the disk
            return result;
        }
        catch (Refusal)
        {
            unsent.Clear();
            if (hasBegun) End("ROLLBACK");
            throw;
        }
        catch
        {
            connection.Close();     // the transaction ends with it, whatever has happened
            throw;
        }
    }

    void End(string how)
    {
        isEnding = true;
        unsent.Add(new(how));
        using var batch = TakeUnsent();
        batch.ExecuteNonQuery();
    }

    NpgsqlBatch TakeUnsent()
    {
        var batch = new NpgsqlBatch(connection);
        foreach (var command in unsent) batch.BatchCommands.Add(command);
        unsent.Clear();
        return batch;
    }

    public override void Do(string sql, params ReadOnlySpan<object?> values)
    {
        if (!hasBegun) unsent.Add(new("BEGIN"));
        hasBegun = true;
        hasChanges |= !sql.StartsWith("SELECT", StringComparison.Ordinal);
        var command = new NpgsqlBatchCommand(InItsWords(sql));
        foreach (var value in values) command.Parameters.Add(new NpgsqlParameter { Value = value ?? DBNull.Value });
        unsent.Add(command);
    }

    /// <summary>The steps that make the tables are written in the words of the file.</summary>
    static string InItsWords(string sql) => sql[0] is not ('C' or 'A') ? sql : sql      // CREATE and ALTER
        .Replace("INTEGER PRIMARY KEY AUTOINCREMENT", "BIGINT GENERATED BY DEFAULT AS IDENTITY PRIMARY KEY")
        .Replace("INTEGER", "BIGINT").Replace("BLOB", "BYTEA").Replace(" WITHOUT ROWID", "");

    public override object[]? Row(string sql, params ReadOnlySpan<object?> values)
    {
        Do(sql, values);
        using var batch = TakeUnsent();
        using var reader = batch.ExecuteReader();
        if (!reader.Read()) return null;
        var row = new object[reader.FieldCount];
        reader.GetValues(row);
        return row;
    }

    public override object[]? Hold(string sql, params ReadOnlySpan<object?> values) => Row(sql + " FOR UPDATE", values);

    public override void Tell(string notice)
    {
        Row("SELECT pg_notify($1, $2)", channel, notice);
        hasChanges = true;
    }

    /// <summary>Hears what other servers tell, until it is cancelled. After a broken connection it begins anew.</summary>
    public static async Task ListenAsync(string place, Action<string> hear, CancellationToken cancel)
    {
        var pause = TimeSpan.FromSeconds(5);
        while (!cancel.IsCancellationRequested)
        {
            try
            {
                var settings = Read(place);
                settings.KeepAlive = 30;
                await using var connection = new NpgsqlConnection(settings.ToString());
                connection.Notification += (_, notice) => hear(notice.Payload);
                await connection.OpenAsync(cancel).ConfigureAwait(false);
                await using (var listen = new NpgsqlCommand("LISTEN " + channel, connection))
                    await listen.ExecuteNonQueryAsync(cancel).ConfigureAwait(false);
                while (true) await connection.WaitAsync(cancel).ConfigureAwait(false);
            }
            catch (OperationCanceledException) { return; }
            catch (DbException) { await Task.Delay(pause, CancellationToken.None).ConfigureAwait(false); }
        }
    }

    public override void Dispose() => connection.Dispose();
}
