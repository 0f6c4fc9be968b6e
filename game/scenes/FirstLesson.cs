using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.UI;
using Icon = Varnhold.Skerrywar.Tutorial.TutorialIcons.IconType;

namespace Varnhold.Skerrywar;

/// <summary>The lesson on the first island: what it says for each device.</summary>
static class FirstLesson
{
    public static SceneObject Build()
    {
        TutorialIcons.MouseIcons mouse =
            new(Pictures.Named("mouse-left-lit"), Pictures.Named("mouse-right-lit"), Pictures.Named("mouse-wheel-lit"));
        var icons = new TutorialIcons
        {
            WinMouse = mouse, macMouse = mouse, touchTap = Pictures.Named("tap"), touchDrag = Pictures.Named("pull"),
        };
        return new("Lesson", Place.All())
        {
            icons,
            new StartLevelTutorial
            {
                icons = icons, hasPlayer = static () => AllScenes.hasPlayer, hasLanded = static () => ChartRoad.hasLanded,
                mouseConfig = Mouse(new("UI/Guide/MoveMouse", Icon.Mouse2)),
                oneButtonConfig = Mouse(new("UI/Guide/MoveClick", Icon.Mouse1)),
                touchConfig = new()
                {
                    selectSquad = new("UI/Guide/SelectTouch", Icon.TouchTap), moveSquad = new("UI/Guide/MoveTouch", Icon.TouchTap),
                    m_RotateGuide = new("UI/Guide/RotateTouch", Icon.TouchDrag), m_ZoomGuide = "UI/Guide/ZoomTouch",
                },
                keysConfig = new()
                {
                    selectSquad = new("UI/Guide/SelectKeys") { keys = [("SelectSquad1", Pole.Positive)] }, moveSquad = "UI/Guide/MoveKeys",
                    m_RotateGuide = new("UI/Guide/RotateKeys") { keys = [("CameraYaw", Pole.Positive), ("CameraYaw", Pole.Negative)] },
                    m_ZoomGuide = new("UI/Guide/ZoomKeys")
                    {
                        keys = [("CameraZoomDigital", Pole.Positive), ("CameraZoomDigital", Pole.Negative)],
                    },
                },
                joystickConfig = Pad(new("UI/Guide/Select", Icon.JoystickBumperLeft, Icon.JoystickBumperRight)),
                altJoystickConfig = Pad(new("UI/Guide/Select", Icon.JoystickDPadLeft)),
            },
        };
    }

    static StartLevelTutorialDef Mouse(Notification move) => new()
    {
        selectSquad = new("UI/Guide/SelectMouse", Icon.Mouse1), moveSquad = move,
        m_RotateGuide = new("UI/Guide/RotateMouse", Icon.Mouse1), m_ZoomGuide = new("UI/Guide/ZoomMouse", Icon.MouseWheel),
    };

    static StartLevelTutorialDef Pad(Notification select) => new()
    {
        selectSquad = select, moveSquad = new("UI/Guide/MovePad", Icon.JoystickStickLeft, Icon.JoystickSubmit),
        m_RotateGuide = new("UI/Guide/Rotate", Icon.JoystickStickRight),
        m_ZoomGuide = new("UI/Guide/Zoom", Icon.JoystickTriggerRight, Icon.JoystickTriggerLeft),
    };
}
