using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Payments. The game asks for an order and pays it at the store; the store signs what it has been paid for, and only that counts.
/// </summary>
sealed class Orders(Database database, Players players, string? storeKey)
{
    /// <summary>What the store says of a payment. One that is still on its way counts when the store says that it has come.</summary>
    enum State { Paid, Cancelled, Pending }

    /// <summary>Orders are kept for ever, so that nobody may begin them without end.</summary>
    const int mostADay = 100;

    /// <summary>
    /// Whoever got his money back so often can buy nothing more: what he had spent by then stayed his. Orders from before can't be paid any
    /// more either, but what the store has taken money for he still gets.
    /// </summary>
    const int mostRefunds = 2;

    public bool IsOpen => storeKey is not null;

    public static CreateOrderResponse Create(Turn turn, CreateOrderRequest request)
    {
        Purchases.Offer(turn, request.RechargeId);
        if (turn.player.refunds >= mostRefunds) throw new Refusal(Reason.Failed);
        if (++turn.player.today.orders > mostADay) throw new Refusal(Reason.Failed);
        var key = RandomNumberGenerator.GetHexString(32, lowercase: true);
        turn.writes.Add(database => database.Do(
            "INSERT INTO orders (key, uid, recharge) VALUES ($1, $2, $3)", key, turn.player.uid, request.RechargeId));
        return new CreateOrderResponse { Token = key };
    }

    /// <summary>The order's number for the store, or null if this account has no such order, or may pay for nothing.</summary>
    public long? Number(string key, long aid, int recharge)
    {
        const string mine = "SELECT number, uid FROM orders JOIN players USING (uid) WHERE key = $1 AND aid = $2 AND recharge = $3";
        return database.Row(mine, key, aid, recharge) is [long number, long uid] && players.Look(uid).refunds < mostRefunds ? number : null;
    }

    /// <summary>
    /// Gives what has been paid for, or takes it back when the store has paid the money back. Each happens once, however often the game or
    /// the store tells it. False for what the store has not signed, or not for this order.
    /// </summary>
    public bool Take(string key, string payment, string signature)
    {
        if (!IsSigned(payment, signature) || Read(payment) is not var (id, product, state)) return false;
        if (state == State.Cancelled) return TakeBack(id);
        const string order = "SELECT uid, recharge, payment FROM orders WHERE key = $1";
        if (database.Hold(order, key) is not [long uid, long recharge, var credited]) return false;
        if (credited is string earlier) return earlier == id;

        var isUsed = database.Value<long>("SELECT count(*) FROM orders WHERE payment = $1", id) > 0;
        if (state != State.Paid || isUsed || product != Proto.RechargeInfo.Instance.Find((int)recharge)?.GoogleItemId) return false;
        players.Visit(uid, "payment " + id, turn => Purchases.Credit(turn, (int)recharge, id));
        database.Do("UPDATE orders SET payment = $2 WHERE key = $1", key, id);
        players.payments++;
        return true;
    }

    /// <summary>
    /// Takes back what a payment has brought. It alone says which order that was: to the store the player may have named another one.
    /// </summary>
    bool TakeBack(string id)
    {
        const string paid = "SELECT key, uid, recharge, refunded FROM orders WHERE payment = $1";
        if (database.Hold(paid, id) is not [string key, long uid, long recharge, long refunded])
        {
            // What the store signed when the money came can still be sent, and must bring nothing any more.
            database.Do("INSERT INTO orders (key, uid, recharge, payment, refunded) VALUES ($1, 0, 0, $2, 1)", "called off " + id, id);
            return false;
        }
        if (refunded != 0) return uid > 0;
        players.Visit(uid, "refund " + id, turn =>
        {
            Purchases.TakeBack(turn, (int)recharge, id);
            if (++turn.player.refunds >= mostRefunds)
                players.log($"Player {uid} got his money back for {id}, {turn.player.refunds} times by now, and can buy nothing more.");
        });
        database.Do("UPDATE orders SET refunded = 1 WHERE key = $1", key);
        return true;
    }

    static (string id, string product, State state)? Read(string payment)
    {
        try
        {
            using var document = JsonDocument.Parse(payment);
            var paid = document.RootElement;
            var state = paid.TryGetProperty("purchaseState", out var told) ? (State)told.GetInt32() : State.Paid;
            return (paid.GetProperty("orderId").GetString()!, paid.GetProperty("productId").GetString()!, state);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            return null;
        }
    }

    /// <summary>Whether the store has said something. It signs with RSA and SHA-1.</summary>
    public bool IsSigned(string payment, string signature)
    {
        var bytes = new byte[signature.Length];
        if (storeKey is null || !Convert.TryFromBase64String(signature, bytes, out var length)) return false;
        using var key = RSA.Create();
        key.ImportFromPem(storeKey);
        return key.VerifyData(Encoding.UTF8.GetBytes(payment), bytes.AsSpan(0, length), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1);
    }
}
