using Microsoft.Data.Sqlite;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// The file that keeps everything. What has been committed is on the disk, so the server may be killed at any moment.
/// Only one thread at a time may use it.
/// </summary>
sealed class Database : IDisposable
{
    /// <summary>The steps that bring the file from one version to the next. They are only ever added to.</summary>
    static readonly string[] versions =
    [
        """
        CREATE TABLE secrets (name TEXT PRIMARY KEY, value BLOB NOT NULL);
        CREATE TABLE accounts (aid INTEGER PRIMARY KEY AUTOINCREMENT, device BLOB NOT NULL UNIQUE);
        CREATE TABLE players (
            uid INTEGER PRIMARY KEY AUTOINCREMENT, aid INTEGER NOT NULL UNIQUE,
            token BLOB NOT NULL, signedIn INTEGER NOT NULL, state BLOB NOT NULL);
        CREATE TABLE replies (uid INTEGER NOT NULL, number INTEGER NOT NULL, reply BLOB NOT NULL, PRIMARY KEY (uid, number)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE orders (
            number INTEGER PRIMARY KEY AUTOINCREMENT, key TEXT NOT NULL UNIQUE,
            uid INTEGER NOT NULL, recharge INTEGER NOT NULL, payment TEXT UNIQUE);
        CREATE TABLE unreadable (uid INTEGER NOT NULL, time INTEGER NOT NULL, state BLOB NOT NULL);
        """,
    ];

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    Database(SqliteConnection connection) => this.connection = connection;

    /// <summary>
    /// Opens the file, or makes it. An older one is brought up to date. One that is broken is put aside under another name.
    /// </summary>
    /// <exception cref="IOException">The file is in use, can't be written, or comes from a newer version of the game.</exception>
    public static Database Open(string path, Action<string> log)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            return OpenSound(path);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            log($"The player database is broken ({error.Message}). It is kept as {PutAside(path)}, and a new one begins.");
            return OpenSound(path);
        }
    }

    static Database OpenSound(string path)
    {
        // Without pooling, since closing has to let go of the file.
        var file = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 };
        var connection = new SqliteConnection(file.ToString());
        var database = new Database(connection);
        try
        {
            connection.Open();
            database.Do("PRAGMA locking_mode = EXCLUSIVE");
            database.Do("PRAGMA journal_mode = WAL");
            database.Do("PRAGMA synchronous = FULL");
            if (database.Value<string>("PRAGMA quick_check(1)") is var found and not "ok")
                throw new SqliteException(found, SQLitePCL.raw.SQLITE_CORRUPT);
            database.Update();
            return database;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED)
        {
            database.Dispose();
            throw new IOException($"{path} is in use. The game may be running already.", error);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_CANTOPEN or SQLitePCL.raw.SQLITE_READONLY)
        {
            database.Dispose();
            throw new IOException($"{path} can't be written: {error.Message}", error);
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    void Update()
    {
        var version = Value<long>("PRAGMA user_version");
        if (version > versions.Length) throw new IOException("The player database comes from a newer version of the game.");
        for (; version < versions.Length; version++)
        {
            var next = version + 1;
            Transact(() =>
            {
                Do(versions[next - 1]);
                Do($"PRAGMA user_version = {next}");
                return true;
            });
        }
    }

    static string PutAside(string path)
    {
        var aside = $"{path}.broken-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        foreach (var ending in new[] { "", "-wal", "-shm" })
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending);
        return aside;
    }

    /// <summary>Does all that happens in the work, or nothing if it throws.</summary>
    public T Transact<T>(Func<T> work)
    {
        Do("BEGIN IMMEDIATE");
        try
        {
            var result = work();
            Do("COMMIT");
            return result;
        }
        catch
        {
            try { Do("ROLLBACK"); }
            catch (SqliteException) { }     // a full disk, for example, has ended the transaction already
            throw;
        }
    }

    /// <param name="values">The values for ?1, ?2 and so on.</param>
    public void Do(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>The first column of the first row, or the type's default when there is none.</summary>
    public T? Value<T>(string sql, params ReadOnlySpan<object?> values) =>
        Prepare(sql, values).ExecuteScalar() is T value ? value : default;

    /// <summary>The first row, or null.</summary>
    public object[]? Row(string sql, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        if (!reader.Read()) return null;
        var row = new object[reader.FieldCount];
        reader.GetValues(row);
        return row;
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 1; i <= values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = "?" + i });
            commands[sql] = command;
        }
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }
}
