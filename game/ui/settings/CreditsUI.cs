namespace Varnhold.Skerrywar.UI;

/// <summary>The credits over the sea, until the last name has gone or the player presses anything.</summary>
public sealed class CreditsUI : UIScreen
{
    /// <summary>How much of the sheet the names fill when they start.</summary>
    const float start = 0.6f;

    CreditsRoll roll = null!;

    public static SceneObject Build()
    {
        var menu = new CreditsUI { _wantsBackButton = false };
        var lines = CreditsRoll.Build(1000, out menu.roll);
        menu.roll.finished = menu.CloseMenu;
        var anywhere = new UIClickable { allowHoverAudio = false };
        anywhere.onClickEvent.Bind(menu, static m => m.CloseMenu());
        var sea = Panels.Sea(Place.Beyond());
        sea.Add(new UIPointerReceiver());
        sea.Add(new UINavigable());    // so that keys and gamepads end them too
        sea.Add(anywhere);
        return Screens.Open("Credits", Place.All(), menu, sea, new("Sheet", Place.Sheet()) { lines });
    }

    public override void OpenMenu()
    {
        roll.PlayCredits(start);
        base.OpenMenu();
        SetFocus(GetDefaultFocus());    // the first press already ends them
    }
}
