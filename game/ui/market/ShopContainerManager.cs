using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Tells which of the market's chests can be opened without gems. Dots follow it.</summary>
public static class ShopContainerManager
{
    const int goldChest = 1, silverChest = 2;

    public static bool HasGoldBox() => IsReady(goldChest);

    public static bool HasSilverBox() => IsReady(silverChest);

    public static bool IsAdBoxReady() => ADManager.Instance.IsAvailable(Film.Barrel)
        && ADTimerManager.GetRemainingSeconds(Film.Barrel) == 0;

    /// <summary>Whether the player has a key to a chest, or needs none today.</summary>
    static bool IsReady(int chest) => DataManager.Player is { } player && player.chests.TryGetValue(chest, out var pool)
        && (ServerClock.MsUntil(pool.NextFreeTime) <= 0 || player.CanPay([Prices.KeyTo(chest)]));

    /// <summary>Lights a dot while a chest can be opened without gems.</summary>
    public static void Watch(int chest, SceneObject dot)
    {
        var (slot, condition, isReady) = chest switch
        {
            goldChest => (RedPointSlot.ShopBoxGoldBtn, RedPointCondition.ShopHasGoldBox, (Func<bool>)HasGoldBox),
            silverChest => (RedPointSlot.ShopBoxSilverBtn, RedPointCondition.ShopHasSilverBox, HasSilverBox),
            _ => (RedPointSlot.ShopBoxAdBtn, RedPointCondition.ShopHasAdBox, IsAdBoxReady),
        };
        RedPointSystem.Instance.Register(slot, dot);
        RedPointSystem.Instance.Watch(condition, slot, isReady);
    }
}
