namespace Varnhold.Skerrywar.Server;

/// <summary>
/// A connection to the place that keeps everything: a file that one server has for itself, or a database that many servers share. What has
/// been kept stays, so a server may be killed at any moment. Only one thread at a time may use a connection.
/// </summary>
abstract class Database : IDisposable
{
    /// <summary>
    /// The steps that bring the tables from one version to the next, in the words of the file. They are only ever added to. Servers of the
    /// version before go on working meanwhile: a step adds tables, and columns that have a default, and whoever writes names his columns.
    /// </summary>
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
        """
        CREATE TABLE ledger (
            uid INTEGER NOT NULL, time INTEGER NOT NULL, reason TEXT NOT NULL,
            kind INTEGER NOT NULL, id INTEGER NOT NULL, count INTEGER NOT NULL, total INTEGER NOT NULL);
        CREATE INDEX ledgerOfPlayer ON ledger (uid, time);
        ALTER TABLE players ADD COLUMN connection TEXT NOT NULL DEFAULT '';
        ALTER TABLE players ADD COLUMN changed INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE players ADD COLUMN lastCommand INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE players ADD COLUMN forgotten INTEGER NOT NULL DEFAULT 0;
        UPDATE players SET lastCommand = (SELECT coalesce(max(number), 0) FROM replies WHERE replies.uid = players.uid);
        ALTER TABLE orders ADD COLUMN refunded INTEGER NOT NULL DEFAULT 0;
        """,
    ];

    /// <summary>Opens the place that the settings name, or makes it. Gives a connection for each thread that may work there.</summary>
    /// <exception cref="IOException">It is in use, broken, can't be written, or comes from a newer version of the game.</exception>
    public static Database[] Open(ServerSettings settings, Action<string> log) =>
        settings.IsDatabaseShared ? SharedDatabase.Open(settings.database)
        : [DatabaseFile.Open(settings.database, settings.isAtHome, log)];

    /// <summary>The number of steps that have been taken.</summary>
    protected abstract long Version { get; set; }

    /// <summary>Takes the steps that are missing, all of them or none.</summary>
    protected void Update()
    {
        Transact(() =>
        {
            var present = (int)Version;
            if (present > versions.Length) throw new StorageException(
                OpeningResult.TooNew, "The player database comes from a newer version of the game.");
            foreach (var step in versions[present..])
                foreach (var sql in step.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)) Do(sql);
            if (present < versions.Length) Version = versions.Length;
            return true;
        });
        Keep();
    }

    /// <summary>Does all that happens in the work, or nothing if it throws.</summary>
    public abstract T Transact<T>(Func<T> work);

    /// <summary>The most transactions that may happen before <see cref="Keep"/> is called.</summary>
    public virtual int MostTogether => 1;

    /// <summary>Waits until all transactions so far are sure to stay. If it throws, none of them has happened.</summary>
    public virtual void Keep() { }

    /// <summary>Begins a copy of everything, unless the day has one, or others see to that. It grows between the transactions.</summary>
    public virtual void BeginCopy(DateTimeOffset day, Action<string> log) { }

    /// <summary>Goes on with a copy for a moment. False when there is none.</summary>
    public virtual bool GoOnCopying() => false;

    /// <param name="values">The values for $1, $2 and so on.</param>
    public abstract void Do(string sql, params ReadOnlySpan<object?> values);

    /// <summary>The first row, or null.</summary>
    public abstract object[]? Row(string sql, params ReadOnlySpan<object?> values);

    /// <summary>The first row, which nobody else can change or hold until the transaction ends.</summary>
    public virtual object[]? Hold(string sql, params ReadOnlySpan<object?> values) => Row(sql, values);

    /// <summary>The first column of the first row, or the type's default when there is none.</summary>
    public T? Value<T>(string sql, params ReadOnlySpan<object?> values) => Row(sql, values) is [T value, ..] ? value : default;

    /// <summary>Whether the players are those of before, of an older copy, or all lost.</summary>
    public OpeningResult Opening { get; protected set; }

    /// <summary>Whether an older copy has taken the place of a broken file. True once, for the player to be told.</summary>
    public virtual bool TakeNews() => false;

    /// <summary>What older copies know of a player, the newest first.</summary>
    public virtual IEnumerable<byte[]> EarlierStates(long uid) => [];

    /// <summary>Lets the other servers before the same database know something.</summary>
    public virtual void Tell(string notice) { }

    public abstract void Dispose();
}
