namespace Varnhold.Skerrywar;

/// <summary>The sounds that all menus share.</summary>
public static class UiSounds
{
    public static readonly AudioEventReference error = "UI/InGame/Error", hoverGamepad = "UI/Menu/HoverGamepad", hover = "UI/Menu/Hover",
        back = "UI/Menu/Back", toggle = "UI/Menu/Toogle", exitLevel = "UI/InGame/ExitLevel";

    public static ControllerKind CurrentControllerType() => InputHelpers.GetCurrentControllerType();

    /// <summary>The sound of a control that did what was asked of it.</summary>
    public static AudioEventReference ClickSound() =>
        CurrentControllerType() == ControllerKind.Mouse ? "UI/ButtonClick" : "UI/ButtonClickGamepad";

    /// <summary>Does what the player has asked for. It clicks, unless that has a sound of its own.</summary>
    public static void Answer(Action press)
    {
        const string bus = "Interface";
        var before = Mixer.LastBegun(bus);
        press();
        if (Mixer.LastBegun(bus).Equals(before)) Post(ClickSound());
    }

    public static void Post(AudioEventReference sound) => AudioEventWrapper.PostEvent(sound.id);
}
