namespace Varnhold.Skerrywar.Server;

/// <summary>Takes all players from a file to a database that servers can share, or none. The file stays as it is.</summary>
static class Move
{
    const int rowsTogether = 1000;

    /// <summary>The tables, and the column that counts on by itself, if there is one.</summary>
    static readonly (string name, string? counter)[] tables =
    [
        ("secrets", null), ("accounts", "aid"), ("players", "uid"), ("replies", null), ("orders", "number"), ("unreadable", null),
        ("ledger", null),
    ];

    /// <exception cref="IOException">One of the two can't be used, or there are players in the database.</exception>
    public static void Run(string file, ServerSettings settings, Action<string> log)
    {
        if (!settings.IsDatabaseShared) throw new IOException("The settings name no PostgreSQL database (Host=…) for the players.");
        if (!File.Exists(file)) throw new IOException($"There is no file {file}.");
        using var from = DatabaseFile.Open(file, repairs: false, log);
        var all = SharedDatabase.Open(settings.database);
        var to = all[0];
        try
        {
            to.Transact(() =>
            {
                if (to.Value<long>("SELECT count(*) FROM accounts") > 0)
                    throw new IOException("There are accounts in the database already. Players can only move to an empty one.");
                to.Do("DELETE FROM secrets");
                foreach (var (table, counter) in tables) log($"{table}: {Copy(from, to, table, counter)} rows are copied.");
                return true;
            });
        }
        finally
        {
            foreach (var connection in all) connection.Dispose();
        }
    }

    static long Copy(DatabaseFile from, Database to, string table, string? counter)
    {
        var count = 0L;
        foreach (var rows in from.All(table).Chunk(rowsTogether))
        {
            foreach (var (columns, values) in rows)
            {
                var places = string.Join(", ", columns.Select(static (_, place) => $"${place + 1}"));
                to.Do($"INSERT INTO {table} ({string.Join(", ", columns)}) VALUES ({places})", values);
            }
            to.Row("SELECT 1");     // nothing is sent before an answer is needed
            count += rows.Length;
        }
        if (counter is not null)
        {
            var next = to.Value<long>($"SELECT coalesce(max({counter}), 0) + 1 FROM {table}");
            to.Do($"ALTER TABLE {table} ALTER COLUMN {counter} RESTART WITH {next}");
        }
        return count;
    }
}
