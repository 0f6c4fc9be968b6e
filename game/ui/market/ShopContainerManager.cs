namespace Varnhold.Skerrywar.UI;

/// <summary>Tells which of the market's chests can be opened without gems. Dots follow it.</summary>
public static class ShopContainerManager
{
    const int goldKey = 2, silverKey = 3, barrelFilm = 1;

    public static bool HasGoldKey() => DataManager.Player?.CountItems(goldKey) > 0;

    public static bool HasSilverKey() => DataManager.Player?.CountItems(silverKey) > 0;

    public static bool IsAdBoxReady() => ADManager.Instance.IsAvailable(barrelFilm) && ADTimerManager.GetRemainingSeconds(barrelFilm) == 0;

    /// <summary>Lights a dot while a chest can be opened without gems.</summary>
    public static void Watch(int chest, SceneObject dot)
    {
        var (slot, condition, isReady) = chest switch
        {
            1 => (RedPointSlot.ShopBoxGoldBtn, RedPointCondition.ShopHasGoldBox, (Func<bool>)HasGoldKey),
            2 => (RedPointSlot.ShopBoxSilverBtn, RedPointCondition.ShopHasSilverBox, HasSilverKey),
            _ => (RedPointSlot.ShopBoxAdBtn, RedPointCondition.ShopHasAdBox, IsAdBoxReady),
        };
        RedPointSystem.Instance.Register(slot, dot);
        RedPointSystem.Instance.Watch(condition, slot, isReady);
    }
}
