using System.Buffers;
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Who is who. A guest is known by his device's id, which only the device knows: here is just its hash. Signing in gives a token. It is
/// signed with the key that all servers of a list share, so each of them can check it without asking.
/// </summary>
sealed class Accounts(byte[] key)
{
    const int randomLength = 16, signedLength = randomLength + 8 + 8;

    static readonly TimeSpan tokensLast = TimeSpan.FromDays(30);

    /// <summary>The key that lies with the players. The first server that asks for it makes it.</summary>
    public static byte[] Key(Database database)
    {
        const string known = "SELECT value FROM secrets WHERE name = 'tokens'";
        if (database.Value<byte[]>(known) is { } key) return key;
        const string add = "INSERT INTO secrets (name, value) VALUES ('tokens', $1) ON CONFLICT DO NOTHING";
        database.Do(add, RandomNumberGenerator.GetBytes(ServerSettings.keyLength));
        return database.Value<byte[]>(known)!;
    }

    public static string NewDeviceId() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Whether a text is a device's id. Ids are so long that nobody can guess one.</summary>
    public static bool IsDeviceId(string text) => text.Length == 32 && text.All(char.IsAsciiHexDigit);

    /// <param name="isAtHome">
    /// Only one person plays here, so a device that isn't known is his, with its settings lost: it gets the account that played last.
    /// </param>
    /// <exception cref="Refusal">He has no account, and may not have another one.</exception>
    public static (long aid, bool isNew) FindOrAdd(Database database, string device, bool isAtHome, Func<bool> mayJoin)
    {
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(device));
        if (Known() is var known and not 0) return (known, false);
        if (isAtHome && database.Value<long>("SELECT aid FROM players ORDER BY signedIn DESC, aid LIMIT 1") is var last and not 0)
            return (last, false);
        if (!mayJoin()) throw new Refusal(Reason.Failed);
        const string add = "INSERT INTO accounts (aid, device) VALUES ($1, $2) ON CONFLICT DO NOTHING RETURNING aid";
        return database.Value<long>(add, NewNumber(), hash) is var made and not 0 ? (made, true)
            : (Known(), false);     // another server was faster

        long Known() => database.Value<long>("SELECT aid FROM accounts WHERE device = $1", hash);
    }

    /// <summary>
    /// A number of 62 bits that no other account gets, neither in another database with the same key nor after going back to a copy.
    /// </summary>
    static long NewNumber() => BitConverter.ToInt64(RandomNumberGenerator.GetBytes(8)) & long.MaxValue >> 1;

    public static bool IsKnown(Database database, long aid) =>
        database.Value<long>("SELECT aid FROM accounts WHERE aid = $1", aid) != 0;

    /// <summary>Makes a token: random bytes, the account, the time, and the signature of all that.</summary>
    public string NewToken(long aid, long now)
    {
        var token = new byte[signedLength + HMACSHA256.HashSizeInBytes];
        RandomNumberGenerator.Fill(token.AsSpan(0, randomLength));
        BinaryPrimitives.WriteInt64LittleEndian(token.AsSpan(randomLength), aid);
        BinaryPrimitives.WriteInt64LittleEndian(token.AsSpan(randomLength + 8), now);
        HMACSHA256.HashData(key, token.AsSpan(0, signedLength), token.AsSpan(signedLength));
        return Convert.ToHexStringLower(token);
    }

    /// <summary>When a token was made; null if it is not this account's or too old.</summary>
    public long? Check(string token, long aid, long now)
    {
        var bytes = new byte[signedLength + HMACSHA256.HashSizeInBytes];
        if (token.Length != bytes.Length * 2 || Convert.FromHexString(token, bytes, out _, out _) != OperationStatus.Done) return null;
        var signature = HMACSHA256.HashData(key, bytes.AsSpan(0, signedLength));
        if (!CryptographicOperations.FixedTimeEquals(signature, bytes.AsSpan(signedLength))) return null;
        var owner = BinaryPrimitives.ReadInt64LittleEndian(bytes.AsSpan(randomLength));
        var made = BinaryPrimitives.ReadInt64LittleEndian(bytes.AsSpan(randomLength + 8));
        return owner == aid && now - made <= tokensLast.TotalMilliseconds ? made : null;
    }
}
