using Qel.Input;
using Qel.UISystem;
using Tests.Engine.Interface;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A canvas with the stack of menus and all devices, but no game behind it.</summary>
public abstract class MenuTest : InterfaceTest
{
    protected readonly UIManager manager = new();

    protected MenuTest()
    {
        Varnhold.Skerrywar.InputMaps.Define();
        scene.Add(new SceneObject("Input") { new InputHelpers(), manager });
    }

    /// <summary>Opens a menu of buttons, each with its name and the place of its middle.</summary>
    protected TMenu Menu<TMenu>(params (string name, float x, float y)[] buttons) where TMenu : UIMenu, new()
    {
        var menu = new TMenu();
        var root = new SceneObject(typeof(TMenu).Name, new RectTransform().Fill()) { menu };
        foreach (var (name, x, y) in buttons)
            root.Add(Controls.Button(name, RectTransform.At(default, new(80, 40), new(x - 40, y - 20)),
                Words.Plain(name), () => pressed.Add(name)));
        canvas.Add(root);
        return menu;
    }

    protected readonly List<string> pressed = [];

    protected static string? Focus(UIMenu menu) => (menu.focus as Component)?.Name;

    protected static UIClickable ButtonOf(UIMenu menu, string name) => menu.Object.Child(name)!.Get<UIClickable>()!;

    protected static void Press(InputControl control)
    {
        InputQueue.Press(control);
        Frames();
        InputQueue.Release(control);
        Frames();
    }

    protected static Vector2 MiddleOf(SceneObject control) => control.Transform.TransformPoint(new(RectOf(control).Rect.Centre, 0)).XY();

    protected static void Click(SceneObject control, PointerButton button = PointerButton.Left)
    {
        InputQueue.MoveMouse(MiddleOf(control));
        Frames();
        Press(button);
    }

    /// <summary>A gamepad that the player has touched.</summary>
    protected static Gamepad TakePad(ushort vendor = 0x045e, ushort product = 0x02ea)
    {
        var pad = new Gamepad("Pad", vendor, product);
        InputQueue.Connect(pad);
        InputQueue.Press(pad, PadButton.RightStick);
        Frames();
        InputQueue.Release(pad, PadButton.RightStick);
        Frames(2);
        return pad;
    }

    public override void Dispose()
    {
        foreach (var pad in Controllers.Gamepads.ToArray()) InputQueue.Disconnect(pad);
        Frames();
        base.Dispose();
    }
}
