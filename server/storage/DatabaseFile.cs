using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Varnhold.Skerrywar.Server;

/// <summary>A file that one server has for itself, with no more to set up than its name. Copies of it lie beside it, one a day.</summary>
sealed class DatabaseFile : Database
{
    /// <summary>A file up to this size is always looked through before it is used. For a larger one that takes too long.</summary>
    const long smallFile = 64 << 20;

    const int copiesKept = 7;

    /// <summary>
    /// Pages of 4 KB that a server for many writes to its journal before it brings them into the file. What changes again and again is
    /// written there once then.
    /// </summary>
    const int pagesOfJournal = 10_000;

    /// <summary>A player's own copy of the day is made anew so often, so that he never loses a whole evening.</summary>
    static readonly TimeSpan copyLasts = TimeSpan.FromHours(1);

    readonly SqliteConnection connection;
    readonly string path;
    readonly Dictionary<string, SqliteCommand> commands = [];
    bool hasBegun, isRestored, renewsCopies;
    DateTimeOffset copiedAt;

    /// <summary>What has ended all transactions since the last <see cref="Keep"/>, such as a full disk.</summary>
    SqliteException? loss;

    DatabaseFile(string path)
    {
        this.path = path;

        // Without pooling, since closing has to let go of the file.
        connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
    }

    /// <param name="repairs">
    /// Whether the last good copy takes the place of a file that is broken, empty or gone. Else that is for somebody to decide.
    /// </param>
    public static DatabaseFile Open(string path, bool repairs, Action<string> log)
    {
        path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var file = OpenOrRestore(path, repairs, log);
        file.renewsCopies = repairs;
        if (!repairs) file.Do($"PRAGMA wal_autocheckpoint = {pagesOfJournal}");
        return file;
    }

    static DatabaseFile OpenOrRestore(string path, bool repairs, Action<string> log)
    {
        try
        {
            return OpenSound(path, mayBeNew: !Copies(path).Any());
        }
        catch (SqliteException error) when (IsBroken(error))
        {
            if (!repairs)
                throw new IOException($"{path} is broken ({error.Message}) and was left as it was. Copies lie beside it.", error);
            var broken = $"The player database is broken ({error.Message}). It is kept as {PutAside(path)}, and";
            if (OpenCopy(path) is var (copy, day))
            {
                log($"{broken} the copy of {day} takes its place.");
                copy.Opening = OpeningResult.Restored;
                return copy;
            }
            log($"{broken} a new one begins.");
            var file = OpenSound(path, mayBeNew: true);
            file.Opening = OpeningResult.BegunAnew;
            return file;
        }
    }

    static bool IsBroken(SqliteException error) => error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB;

    /// <param name="mayBeNew">Whether there may be nothing in the file yet. Where there are copies, it has been lost.</param>
    static DatabaseFile OpenSound(string path, bool mayBeNew)
    {
        var wasKilled = File.Exists(path + "-wal");
        var isSmall = !File.Exists(path) || new FileInfo(path).Length <= smallFile;
        var database = new DatabaseFile(path);
        try
        {
            database.connection.Open();
            database.Do("PRAGMA locking_mode = EXCLUSIVE");
            database.Do("PRAGMA journal_mode = WAL");
            database.Do("PRAGMA synchronous = FULL");
            if (isSmall) database.Check();
            else if (wasKilled)
                foreach (var table in database.PlayerTables()) database.Check(table);
            if (!mayBeNew && database.Value<long>("SELECT count(*) FROM sqlite_master") == 0)
                throw new SqliteException("there is nothing in it", raw.SQLITE_CORRUPT);
            database.Update();
            return database;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_BUSY or raw.SQLITE_LOCKED)
        {
            database.Dispose();
            throw new StorageException(OpeningResult.InUse, $"{path} is in use. The game may be running already.", error);
        }
        catch (SqliteException error) when (error.SqliteErrorCode
            is raw.SQLITE_CANTOPEN or raw.SQLITE_READONLY or raw.SQLITE_FULL or raw.SQLITE_IOERR)
        {
            database.Dispose();
            throw new StorageException(OpeningResult.NotWritable, $"{path} can't be written: {error.Message}", error);
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    /// <summary>
    /// All tables but the ledger. That is by far the largest, and only people read it, so it is looked through with the day's copy.
    /// </summary>
    string[] PlayerTables() =>
        [.. from row in All("sqlite_master") where row.values is ["table", not "ledger", ..] select (string)row.values[1]];

    /// <param name="what">A table, or 1 for the whole file and its first fault.</param>
    void Check(string what = "1")
    {
        if (Value<string>($"PRAGMA quick_check({what})") is var found and not "ok") throw new SqliteException(found, raw.SQLITE_CORRUPT);
    }

    static string PutAside(string path)
    {
        var aside = $"{path}.broken-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        foreach (var ending in new[] { "", "-wal", "-shm" })
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending);
        return aside;
    }

    protected override long Version
    {
        get => Value<long>("PRAGMA user_version");
        set => Do($"PRAGMA user_version = {value}");
    }

    // Transactions

    /// <summary>The disk takes as long for many transactions as for one.</summary>
    public override int MostTogether => 64;

    public override T Transact<T>(Func<T> work)
    {
        if (loss is not null) throw loss;
        if (!hasBegun) Do("BEGIN IMMEDIATE");
        hasBegun = true;
        Do("SAVEPOINT one");
        try
        {
            var result = work();
            Do("RELEASE one");
            return result;
        }
        catch (SqliteException error) when (raw.sqlite3_get_autocommit(connection.Handle) != 0)
        {
            loss = error;
            throw;
        }
        catch
        {
            Do("ROLLBACK TO one");
            Do("RELEASE one");
            throw;
        }
    }

    public override void Keep()
    {
        if (!hasBegun) return;
        var lost = loss;
        (hasBegun, loss) = (false, null);
        try
        {
            if (lost is not null) throw lost;
            Do("COMMIT");
        }
        catch (SqliteException error)
        {
            if (raw.sqlite3_get_autocommit(connection.Handle) == 0) Do("ROLLBACK");
            if (error.SqliteErrorCode == raw.SQLITE_FULL) copy?.GiveUp();
            throw;
        }
    }

    public override void Do(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    public override object[]? Row(string sql, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        if (!reader.Read()) return null;
        var row = new object[reader.FieldCount];
        reader.GetValues(row);
        return row;
    }

    /// <summary>All rows of a table, with the names of its columns.</summary>
    public IEnumerable<(string[] columns, object[] values)> All(string table)
    {
        using var reader = Prepare("SELECT * FROM " + table, []).ExecuteReader();
        string[] columns = [.. Enumerable.Range(0, reader.FieldCount).Select(reader.GetName)];
        while (reader.Read())
        {
            var values = new object[columns.Length];
            reader.GetValues(values);
            yield return (columns, values);
        }
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 1; i <= values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = "$" + i });
            commands[sql] = command;
        }
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    // Copies

    DatabaseCopy? copy;

    /// <summary>A copy that was begun and has not come to its end. It is not tried again on the same day.</summary>
    string? failedCopy;

    static string CopyOf(string path, DateTimeOffset day) => string.Create(CultureInfo.InvariantCulture, $"{path}.copy-{day:yyyy-MM-dd}");

    /// <summary>
    /// The copies of a file, the newest first. Those of days to come are from a time when the clock was wrong, so nobody knows how old they
    /// are: they come last.
    /// </summary>
    static IEnumerable<string> Copies(string path)
    {
        var tomorrow = CopyOf(path, DateTimeOffset.UtcNow.AddDays(1));
        return Directory.GetFiles(Path.GetDirectoryName(path)!, $"{Path.GetFileName(path)}.copy-????-??-??")
            .OrderBy(copy => string.CompareOrdinal(copy, tomorrow) > 0).ThenByDescending(static copy => copy, StringComparer.Ordinal);
    }

    public override void BeginCopy(DateTimeOffset day, Action<string> log)
    {
        var name = CopyOf(path, day);
        var isThere = File.Exists(name) || failedCopy == name;
        if (copy is { IsOver: false } || isThere && (!renewsCopies || day - copiedAt < copyLasts)) return;
        (failedCopy, copiedAt) = (name, day);
        var unfinished = path + ".copying";
        File.Delete(unfinished);
        MakeRoomForCopy(day);
        if (!HasRoomForCopy())
        {
            log($"{name} was not made, since the disk has too little room for it.");
            return;
        }
        copy = new DatabaseCopy(connection, unfinished, name, log, whenDone: () =>
        {
            failedCopy = null;
            foreach (var old in Copies(path).Skip(copiesKept)) File.Delete(old);
        });
    }

    /// <summary>
    /// Lets those go that would be too old once the new copy is there, as many as it takes. The newest stays, however old it is.
    /// </summary>
    void MakeRoomForCopy(DateTimeOffset day)
    {
        var tooOld = CopyOf(path, day.AddDays(-copiesKept));
        foreach (var old in Copies(path).Skip(1).Where(copy => string.CompareOrdinal(copy, tooOld) <= 0).Reverse())
        {
            if (HasRoomForCopy()) return;
            File.Delete(old);
        }
    }

    /// <summary>Whether a copy fits on the disk, and a quarter more for what players do meanwhile.</summary>
    bool HasRoomForCopy()
    {
        try { return new DriveInfo(path).AvailableFreeSpace / 5 * 4 > new FileInfo(path).Length; }
        catch (ArgumentException) { return true; }      // Windows doesn't tell it of folders on other machines
    }

    public override bool GoOnCopying() => copy is not null && copy.GoOn();

    /// <summary>Puts the newest copy that is whole in the file's place. Null if there is none.</summary>
    static (DatabaseFile file, string day)? OpenCopy(string path)
    {
        foreach (var copy in Copies(path))
        {
            File.Copy(copy, path);
            try
            {
                var file = OpenSound(path, mayBeNew: false);
                file.isRestored = true;
                return (file, copy[^10..]);
            }
            catch (SqliteException error) when (IsBroken(error)) { PutAside(path); }
        }
        return null;
    }

    public override bool TakeNews() => isRestored && !(isRestored = false);

    /// <summary>A player as the copies know him, the newest first.</summary>
    public override IEnumerable<byte[]> EarlierStates(long uid) => Copies(path).Select(copy => StateIn(copy, uid)).OfType<byte[]>();

    static byte[]? StateIn(string copy, long uid)
    {
        try
        {
            using var file = new DatabaseFile(copy);
            file.connection.Open();
            return file.Value<byte[]>("SELECT state FROM players WHERE uid = $1", uid);
        }
        catch (SqliteException) { return null; }        // an older one may be whole
    }

    public override void Dispose()
    {
        copy?.Dispose();
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }
}
