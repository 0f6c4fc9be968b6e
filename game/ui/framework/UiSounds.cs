namespace Varnhold.Skerrywar;

/// <summary>The sounds that all menus share.</summary>
public static class UiSounds
{
    static readonly AudioEventReference buttonClick = "UI/ButtonClick", buttonClickGamepad = "UI/ButtonClickGamepad";

    public static readonly AudioEventReference error = "UI/InGame/Error", hoverGamepad = "UI/Menu/HoverGamepad", hover = "UI/Menu/Hover",
        back = "UI/Menu/Back", toggle = "UI/Menu/Toogle", exitLevel = "UI/InGame/ExitLevel";

    public static ControllerKind CurrentControllerType() => InputHelpers.GetCurrentControllerType();

    /// <summary>The sound of a control that did what was asked of it.</summary>
    public static AudioEventReference ClickSound() => CurrentControllerType() == ControllerKind.Mouse ? buttonClick : buttonClickGamepad;

    public static void Post(AudioEventReference sound) => AudioEventWrapper.PostEvent(sound.id);
}
