namespace Qel.Input;

/// <summary>Changes what a player's gamepads do.</summary>
public static class ControllerMapHelpers
{
    /// <summary>Lets the buttons of two actions change places, on all gamepads that the player has or will have.</summary>
    public static void SwapActions(InputPlayer player, int actionA, int actionB)
    {
        foreach (var map in player.Maps)
            if (map.Controller == ControllerKind.Joystick) ApplySwapToMap(map, actionA, actionB);
    }

    static void ApplySwapToMap(InputMap map, int actionA, int actionB)
    {
        if (map.FirstOrDefault(b => b.Action.Id == actionA) is not { } a
            || map.FirstOrDefault(b => b.Action.Id == actionB) is not { } b) return;
        map.Replace(a, a with { Action = b.Action });
        map.Replace(b, b with { Action = a.Action });
    }
}
