namespace Varnhold.Skerrywar;

/// <summary>The signs on the buttons of the three families of gamepads. Each family calls the same buttons differently.</summary>
static class PadIcons
{
    public static GamepadIconCollection Xbox => Collection("Xbox", south: "a", east: "b", west: "x", north: "y");

    public static GamepadIconCollection PlayStation =>
        Collection("PlayStation", south: "cross", east: "circle", west: "square", north: "triangle");

    public static GamepadIconCollection Switch => Collection("Switch", south: "b", east: "a", west: "y", north: "x");

    static GamepadIconCollection Collection(string name, string south, string east, string west, string north) => new()
    {
        Name = name,
        actionBottomRow1 = Icon(south), actionBottomRow2 = Icon(east), actionTopRow1 = Icon(west), actionTopRow2 = Icon(north),
        dPadLeft = Icon("dpad-left"), dPadRight = Icon("dpad-right"), dPadUp = Icon("dpad-up"), dPadDown = Icon("dpad-down"),
        dPadLeftRight = Icon("dpad-sideways"), dPadUpDown = Icon("dpad-upright"),
        bumperLeft = Icon("bumper-left"), bumperRight = Icon("bumper-right"),
        triggerLeft = Icon("trigger-left"), triggerRight = Icon("trigger-right"),
        stickLeft = Icon("stick-left"), stickRight = Icon("stick-right"),
    };

    static Sprite? Icon(string name) => Pictures.Named("pad-" + name);
}
