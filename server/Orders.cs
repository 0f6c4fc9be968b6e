using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Payments. The game asks for an order and pays it at the store; the store signs what it has been paid for, and only that counts.
/// </summary>
sealed class Orders(Database database, string? storeKey)
{
    public bool IsOpen => storeKey is not null;

    public static CreateOrderResponse Create(Turn turn, CreateOrderRequest request)
    {
        Purchases.Offer(turn, request.RechargeId);
        turn.player.orders++;
        var key = RandomNumberGenerator.GetHexString(32, lowercase: true);
        turn.writes.Add(database => database.Do(
            "INSERT INTO orders (key, uid, recharge) VALUES (?1, ?2, ?3)", key, turn.player.uid, request.RechargeId));
        return new CreateOrderResponse { Token = key };
    }

    /// <summary>The order's number for the store, or null if this account has no such order.</summary>
    public long? Number(string key, long aid, string recharge)
    {
        const string mine = "SELECT number FROM orders JOIN players USING (uid) WHERE key = ?1 AND aid = ?2 AND recharge = ?3";
        return database.Row(mine, key, aid, recharge) is [long number] ? number : null;
    }

    /// <summary>
    /// Checks a payment: for whom and for what it is, and whether it has been credited before. Null if the store has not signed it.
    /// </summary>
    public (long uid, int recharge, string payment, bool isCredited)? Check(string key, string payment, string signature)
    {
        if (storeKey is null || !IsSigned(payment, signature)) return null;
        var order = database.Row("SELECT uid, recharge, payment FROM orders WHERE key = ?1", key);
        if (order is not [long uid, long recharge, var credited]) return null;
        try
        {
            var paid = JsonDocument.Parse(payment).RootElement;
            var id = paid.GetProperty("orderId").GetString()!;
            if (credited is string earlier) return earlier == id ? (uid, (int)recharge, id, true) : null;
            var isUsed = database.Value<long>("SELECT count(*) FROM orders WHERE payment = ?1", id) > 0;
            var isForThis = paid.GetProperty("productId").GetString() == Proto.RechargeInfo.Instance.Find((int)recharge)?.GoogleItemId;
            return isUsed || !isForThis ? null : (uid, (int)recharge, id, false);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>The store signs with RSA and SHA-1.</summary>
    bool IsSigned(string payment, string signature)
    {
        var bytes = new byte[signature.Length];
        if (!Convert.TryFromBase64String(signature, bytes, out var length)) return false;
        using var key = RSA.Create();
        key.ImportFromPem(storeKey);
        return key.VerifyData(Encoding.UTF8.GetBytes(payment), bytes.AsSpan(0, length), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1);
    }
}
