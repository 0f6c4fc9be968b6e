namespace Varnhold.Skerrywar;

/// <summary>What keys, buttons and sticks do until the player changes them.</summary>
static class InputMaps
{
    /// <summary>Defines the maps. To be called before any player is there.</summary>
    public static void Define() => InputPlayer.DefaultMaps =
    [
        new(ControllerKind.Keyboard)
        {
            // Positive values turn towards the left of the picture.
            { "CameraYaw", Key.D, Key.A },
            { "CameraPanVertical", Key.S, Key.W },
            { "CameraZoomDigital", Key.F, Key.R },
            { "CameraZoomDigital", Key.Minus, Key.Equal },
            { "CameraZoomDigital", Key.KeypadMinus, Key.KeypadPlus },
            { "SelectSquad1", Key.Digit1 },
            { "SelectSquad2", Key.Digit2 },
            { "SelectSquad3", Key.Digit3 },
            { "SelectSquad4", Key.Digit4 },
            { "SelectPreviousSquad", Key.Q },
            { "SelectNextSquad", Key.E },
            { "GameplayDeselect", Key.X },
            { "ActiveAbility1", Key.Z },
            { "ActiveAbility2", Key.C },
            { "ActiveAbility3", Key.V },
            { "ActiveAbility4", Key.B },
            { "ActiveAbility5", Key.N },
            { "ActiveAbility6", Key.M },
            { "ManualSlomo", Key.LeftShift },
            { "Pause", Key.P },
            { "Pause", Key.Escape },
        },
        new(ControllerKind.Keyboard, KeyAssignmentHelpers.chart)
        {
            { "ChartMove", Key.A, Key.D },
            { "NextChapter", Key.N },
        },
        new(ControllerKind.Keyboard, KeyAssignmentHelpers.menus)
        {
            { "Screenshot", Key.F12 },
            { "ShowFrameRate", Key.F3 },
            { "ShowInside", Key.F4 },
            { "UIHorizontal", Key.Left, Key.Right },
            { "UIVertical", Key.Down, Key.Up },
            { "UISubmit", Key.Enter },
            { "UISubmit", Key.KeypadEnter },
            { "UISubmit", Key.Space },
            { "UICancel", Key.Escape },
            { "UITabLeft", Key.PageUp },
            { "UITabRight", Key.PageDown },
        },
        new(ControllerKind.Keyboard, layout: KeySteering.viewLayout)
        {
            { "CameraYaw", Key.Right, Key.Left },
            { "CameraPanVertical", Key.Down, Key.Up },
        },
        new(ControllerKind.Mouse) { { "CameraZoomWheel", MouseAxis.Wheel } },
        new(ControllerKind.Joystick)
        {
            { "CameraYaw", PadAxis.RightX.Positive, PadAxis.RightX.Negative },
            { "CameraPanVertical", PadAxis.RightY },
            { "ChartMove", PadAxis.RightX },
            { "CameraZoomAnalog", PadAxis.LeftTrigger, PadAxis.RightTrigger },
            { "CursorHorizontal", PadAxis.LeftX },
            { "CursorVertical", PadAxis.LeftY },
            { "GameplaySelect", PadButton.South },
            { "GameplayDeselect", PadButton.East },
            { "ManualSlomo", PadButton.RightStick },
            { "Pause", PadButton.Start },
            { "UIHorizontal", PadAxis.LeftX },
            { "UIHorizontal", PadButton.Left, PadButton.Right },
            { "UIVertical", PadAxis.LeftY },
            { "UIVertical", PadButton.Down, PadButton.Up },
            { "UISubmit", PadButton.South },
            { "UICancel", PadButton.East },
            { "UISecondary", PadButton.West },
            { "UITertiary", PadButton.North },
            { "UITertiary", PadButton.Start },    // in menus it leads to the settings
            { "UITabLeft", PadButton.LeftShoulder },
            { "UITabRight", PadButton.RightShoulder },
        },

        // For somebody who films a battle with a gamepad of his own. Turning, raising and zooming work as in the game.
        new(ControllerKind.Joystick, layout: CinematicCameraController.layout, enabled: false)
        {
            { "CineCameraPanX", PadAxis.LeftX },
            { "CineCameraPanZ", PadAxis.LeftY },
            { "CineCameraSnapRotate", PadButton.LeftShoulder, PadButton.RightShoulder },
            { "CineCameraSnapRotate45", PadButton.Left, PadButton.Right },
            { "CineCameraRTZ", PadButton.North },
            { "Slomo", PadButton.West },
        },

        // The player chooses in the settings what the cross and the shoulder buttons do in a battle.
        new(ControllerKind.Joystick, layout: GameController.classicLayout)
        {
            { "NavigateAbilities", PadButton.Left, PadButton.Right },
            { "SelectPreviousSquad", PadButton.LeftShoulder },
            { "SelectNextSquad", PadButton.RightShoulder },
        },
        new(ControllerKind.Joystick, layout: GameController.quickSelectLayout, enabled: false)
        {
            { "SelectSquad1", PadButton.Left },
            { "SelectSquad2", PadButton.Up },
            { "SelectSquad3", PadButton.Right },
            { "SelectSquad4", PadButton.Down },
            { "NavigateAbilities", PadButton.LeftShoulder, PadButton.RightShoulder },
        },
    ];
}
