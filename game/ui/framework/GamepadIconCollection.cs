namespace Qel.UISystem;

/// <summary>The signs on the buttons of one family of gamepads.</summary>
public sealed class GamepadIconCollection : DataAsset
{
    /// <summary>The four buttons under the right thumb, as the game uses them: left and upper, lower and right.</summary>
    public Sprite? actionTopRow1, actionTopRow2, actionBottomRow1, actionBottomRow2;

    public Sprite? dPadLeft, dPadRight, dPadUp, dPadDown, dPadLeftRight, dPadUpDown;
    public Sprite? bumperLeft, bumperRight, triggerLeft, triggerRight, stickLeft, stickRight;

    public Sprite? GetIcon(UIAction action) => action switch
    {
        UIAction.Submit => actionBottomRow1,
        UIAction.Secondary => actionTopRow1,
        UIAction.Tertiary => actionTopRow2,
        UIAction.Cancel => actionBottomRow2,
        UIAction.TabRight => bumperRight,
        UIAction.TabLeft => bumperLeft,
        _ => null,
    };
}
