namespace Varnhold.Skerrywar.Server;

/// <summary>
/// A player in the database. The row is the player: whoever holds it in a transaction may change him, and no server remembers anything of
/// him beside it. So any server can do any of his commands, and one that is killed loses nothing.
/// </summary>
sealed class PlayerRow
{
    public long uid, aid;

    /// <summary>The hash of the token with which he has signed in, and when that was made.</summary>
    public byte[] token = [];
    public long signedIn;

    /// <summary>His last connection, to whichever server. No other one is heard.</summary>
    public string connection = "";

    /// <summary>The highest number of a command so far, and the one up to which nobody knows any more what has been done.</summary>
    public long lastCommand, forgotten;

    /// <summary>What <see cref="Player"/> writes; nothing for somebody who has just come.</summary>
    public byte[] state = [];

    /// <param name="key">The column by which he is looked for: uid or aid.</param>
    public static PlayerRow? Hold(Database database, string key, long number)
    {
        var sql = $"SELECT uid, aid, token, signedIn, connection, lastCommand, forgotten, state FROM players WHERE {key} = $1";
        return database.Hold(sql, number) is not { } row ? null : new PlayerRow
        {
            uid = (long)row[0], aid = (long)row[1], token = (byte[])row[2], signedIn = (long)row[3], connection = (string)row[4],
            lastCommand = (long)row[5], forgotten = (long)row[6], state = (byte[])row[7],
        };
    }

    public void Write(Database database, long now) => database.Do(
        """
        UPDATE players SET token = $2, signedIn = $3, connection = $4, lastCommand = $5, forgotten = $6, state = $7, changed = $8
        WHERE uid = $1
        """, uid, token, signedIn, connection, lastCommand, forgotten, state, now);
}
