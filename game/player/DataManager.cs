using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Keeps what servers have told: who the player is and what he has bought, beside where they are and what time they have.
/// </summary>
public sealed class DataManager : ServerBook
{
    readonly Dictionary<int, RechargeData> recharges = [];

    PlayerData? player;

    public static new DataManager Instance => (DataManager)ServerBook.Instance;

    /// <summary>The player's record; null until the server has sent it.</summary>
    public static PlayerData? Player => HasInstance ? Instance.player : null;

    /// <summary>Takes over all that the server says of the player after a sign-in.</summary>
    /// <exception cref="InvalidDataException">The message holds no player.</exception>
    public void ApplyInit(Init message)
    {
        SetServerTime(message.ServerTime);
        if (player is not null)
        {
            // A server that went back to a copy may know nothing of the player, and begin anew with him. So does the game then.
            if (player.Uuid != message.Uid) GameLoop.Restart();
            player.Refresh(message);
        }
        else
        {
            player = PlayerData.Build(message) ?? throw new InvalidDataException("The server's first message tells of no player");
            StoredPreferences.player = player.Uuid;
            player.BuildChapters();
        }
        if (message.IsGetEvaluateReward) StoredPreferences.SetInt(PlayerPrefKey.Review, 1);
        SyncRechargeData(message.RechargeInfo);
        player.UpdateWarToken(message.BattleTokenInfo);
    }

    // Purchases

    public RechargeData? GetRechargeData(int rechargeId) => recharges.GetValueOrDefault(rechargeId);

    /// <summary>Replaces all known purchases by these.</summary>
    public void SyncRechargeData(IReadOnlyCollection<RechargeInfo> messages)
    {
        foreach (var id in recharges.Keys.Except(messages.Select(message => message.RechargeId)).ToList()) recharges.Remove(id);
        foreach (var message in messages) UpdateRechargeData(message);
    }

    /// <summary>Takes over one purchase that is new or has brought its gifts. The others stay as they are.</summary>
    public void UpdateRechargeData(RechargeInfo message)
    {
        if (recharges.TryGetValue(message.RechargeId, out var known)) known.Update(message);
        else if (PlatformSettings.Instance.Platform is not { platformKind: PlatformKind.AppStore })
            recharges[message.RechargeId] = new(message);
    }

    // Listeners to changes. Before the server has sent the player there is no record to listen to.

    public void AddPlayerInfoListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind> listener) =>
        player?.AddKindListener(kind, listener);

    public void RemovePlayerInfoListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind> listener) =>
        player?.RemoveKindListener(kind, listener);

    protected override void OnDestroy()
    {
        StoredPreferences.player = 0;
        base.OnDestroy();
    }
}
