using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>Mirrors all that hangs on its object while the player's language is read from the right.</summary>
public sealed class ReadingDirection : Component
{
    /// <summary>Whether it does the opposite for a part of such a menu, which keeps its side in all languages.</summary>
    public bool keepsSide;

    protected override void OnCreate()
    {
        LocalizationHelpers.LanguageChanged += Follow;
        Follow();
    }

    /// <summary>What keeps its side may hear of another language before the menu around it does, which then takes it along.</summary>
    protected override void OnUpdate()
    {
        if (keepsSide) Follow();
    }

    protected override void OnDestroy() => LocalizationHelpers.LanguageChanged -= Follow;

    void Follow()
    {
        if (Mirror.IsTurned(Transform) != (LocalizationHelpers.IsRightToLeft && !keepsSide)) Mirror.TurnOver(Object);
    }
}
