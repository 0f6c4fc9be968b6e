using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// A copy of a database file that is made while the file is in use: a few pages at a time, between the players' commands. What changes
/// meanwhile is copied again.
/// </summary>
sealed class DatabaseCopy : IDisposable
{
    /// <summary>Pages of 4 KB. Nobody notices that he has waited for so few.</summary>
    const int pagesAtATime = 64;

    readonly string path, unfinished;
    readonly Action<string> log;
    readonly Action whenDone;
    readonly SqliteConnection connection;
    readonly sqlite3_backup backup;

    /// <summary>The last checks, on another thread; null while there are pages to copy.</summary>
    Task? end;

    /// <param name="unfinished">The file's name until it is whole. There is none of that name yet.</param>
    public DatabaseCopy(SqliteConnection source, string unfinished, string path, Action<string> log, Action whenDone)
    {
        (this.unfinished, this.path, this.log, this.whenDone) = (unfinished, path, log, whenDone);
        connection = Open();
        using (var command = connection.CreateCommand())
        {
            command.CommandText = "PRAGMA synchronous = OFF";       // it is written through at the end, by another thread
            command.ExecuteNonQuery();
        }
        backup = raw.sqlite3_backup_init(connection.Handle, "main", source.Handle, "main");
    }

    SqliteConnection Open()
    {
        var opened = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = unfinished, Pooling = false }.ToString());
        opened.Open();
        return opened;
    }

    /// <summary>Whether there is a copy now, or the log says why not.</summary>
    public bool IsOver => end is { IsCompleted: true };

    /// <summary>Copies a little more. False when there is nothing left to do here.</summary>
    public bool GoOn()
    {
        if (end is not null) return false;
        var result = raw.sqlite3_backup_step(backup, pagesAtATime);
        if (result is raw.SQLITE_OK or raw.SQLITE_BUSY or raw.SQLITE_LOCKED) return true;
        Close();
        end = result == raw.SQLITE_DONE ? Task.Run(Finish) : Task.CompletedTask;
        if (result != raw.SQLITE_DONE) Fail(raw.sqlite3_errstr(result).utf8_to_string());
        return false;
    }

    /// <summary>Only a copy that is whole and on the disk gets its name.</summary>
    void Finish()
    {
        try
        {
            using (var written = File.Open(unfinished, FileMode.Open)) written.Flush(flushToDisk: true);
            using (var check = Open())
            using (var command = check.CreateCommand())
            {
                command.CommandText = "PRAGMA quick_check(1)";
                if (command.ExecuteScalar() is string found and not "ok") throw new IOException($"the file is broken ({found})");
            }
            File.Move(unfinished, path, overwrite: true);
            whenDone();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
        {
            Fail(error.Message);
        }
    }

    /// <summary>What is there of the copy goes, since players may need its room.</summary>
    void Fail(string why)
    {
        try { File.Delete(unfinished); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }      // the next copy tries it once more
        log($"{path} could not be made: {why}");
    }

    void Close()
    {
        raw.sqlite3_backup_finish(backup);
        connection.Dispose();
    }

    /// <summary>Leaves the disk to the players.</summary>
    public void GiveUp()
    {
        if (IsOver) return;
        if (end is null) Close();
        end ??= Task.CompletedTask;
        Fail("the disk is full");
    }

    public void Dispose()
    {
        if (end is not null) return;
        Close();
        File.Delete(unfinished);
    }
}
