using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>Mirrors all that hangs on its object while the player's language is read from the right.</summary>
public sealed class ReadingDirection : Component
{
    protected override void OnCreate()
    {
        LocalizationHelpers.LanguageChanged += Follow;
        Follow();
    }

    protected override void OnDestroy() => LocalizationHelpers.LanguageChanged -= Follow;

    void Follow()
    {
        if (Mirror.IsTurned(Transform) != LocalizationHelpers.IsRightToLeft) Mirror.TurnOver(Object);
    }
}
