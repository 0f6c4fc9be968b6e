using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The sample menu in the real program, in the hands of a player.</summary>
public sealed class SampleMenuTests : IDisposable
{
    readonly Play play = new("--size", "1080x540") { isHidden = true };

    public void Dispose() => play.Dispose();

    SceneObject Open(string language = "en")
    {
        Play.ClearStage();
        var menu = SampleMenu.Open(language);
        play.Frames(2);
        return menu;
    }

    /// <summary>A point of a control on the screen, from its middle in units of the sheet.</summary>
    static Vector2 On(SceneObject control, float x = 0, float y = 0) =>
        control.Transform.TransformPoint(new(((RectTransform)control.Transform).Rect.Centre + new Vector2(x, y), 0)).XY();

    bool Shows(Vector2 place, Colour colour) =>
        (((Colour)play.Picture[(int)place.X, (int)place.Y]).Vector - colour.Vector).Length() < 0.02f;

    [Fact]
    public void Buttons_follow_the_pointer()
    {
        var train = Open().Child("Train")!;
        var clicks = 0;
        train.Get<Qel.UISystem.UIClickable>()!.clicked += () => clicks++;
        var face = On(train, x: -72);
        Assert.True(Shows(face, Palette.lamp));

        InputQueue.MoveMouse(On(train));
        play.Seconds(0.4);
        Assert.True(Shows(face, Palette.litLamp));
        InputQueue.Press(PointerButton.Left);
        play.Frames();
        Assert.True(Shows(face, Palette.pressedLamp));
        InputQueue.Release(PointerButton.Left);
        play.Seconds(0.4);
        Assert.True(Shows(face, Palette.litLamp));
        Assert.Equal(1, clicks);

        // At the upper rim of its area the face sinks away from under the pointer, which stays on the control all the same.
        InputQueue.MoveMouse(On(train, y: 58));
        InputQueue.Press(PointerButton.Left);
        play.Frames(10);
        Assert.Equal(ControlState.Pressed, train.Get<ControlLook>()!.state);

        InputQueue.MoveMouse(On(train, y: 68));
        play.Seconds(0.4);
        InputQueue.Release(PointerButton.Left);
        play.Frames();
        Assert.True(Shows(face, Palette.lamp));
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData("en", 1)]
    [InlineData("ar", -1)]
    public void Slider_switch_list_and_field_do_their_work(string language, int rightwards)
    {
        var menu = Open(language);
        menu.Child("More")!.Active = true;
        menu.Transform.LocalPosition += new Vector3(0, 200, 0);   // brings the lower part of the menu into sight
        play.Frames();

        var slider = menu.Child("Settings/Volume")!;
        var bar = slider.GetBelow<ScaleBar>()!;
        Assert.Equal(0.66f, bar.Amount, 0.01f);
        play.Drag(On(slider, x: 30), On(slider, x: -63));
        Assert.Equal(0.25f, bar.Amount, 0.02f);
        Assert.Equal(rightwards, Math.Sign(On(slider).X - slider.Child("Knob")!.Transform.Position.X));
        slider.Get<Slider>()!.Value = 1;
        play.Drag(On(slider, x: 145), On(slider, x: -63));    // by the half of the knob that stands out
        Assert.Equal(0.25f, bar.Amount, 0.02f);

        var toggle = menu.Child("Settings/Off")!;
        var before = toggle.Child("Knob")!.Transform.Position.X;
        play.Click(On(toggle));
        play.Seconds(0.5);
        Assert.True(toggle.Get<SwitchLook>()!.isOn);
        Assert.Equal(54 * menu.Transform.WorldMatrix.M22 * rightwards, toggle.Child("Knob")!.Transform.Position.X - before, 0.5f);

        var list = menu.Child("More/Tasks/List")!;
        var row = list.Child("Rows/Task 2")!;
        var height = row.Transform.Position.Y;
        play.Drag(On(list), On(list, y: 60));
        play.Seconds(1);
        Assert.True(row.Transform.Position.Y > height + 25);
        InputQueue.MoveMouse(On(list));
        InputQueue.TurnWheel(new(0, 20));
        play.Seconds(1.5);
        Assert.Equal(height, row.Transform.Position.Y, 0.5f);

        var field = menu.Child("More/Ship")!;
        play.Click(On(field));
        InputQueue.Type("Sea Goat");
        play.Frames(2);
        Assert.Equal("Sea Goat", field.GetBelow<InputField>()!.Value);
        Assert.Equal(ControlState.Focus, field.Get<Look>()!.state);
        play.Save("menu-used-" + language);
    }

    [Fact]
    public void A_still_menu_is_cheap()
    {
        var menu = Open();
        menu.Child("More")!.Active = true;
        foreach (var look in menu.AllBelow<Look>())
            if (look.state == ControlState.Focus) look.state = ControlState.Rest;
        // The campaign that gets ready and the sign-in would be measured too
        LoadingManager.Instance.StopRoutines();
        LoadingManager.Instance.Object.Child("Server")!.Destroy();
        play.Seconds(1);
        play.isHidden = false;
        play.Frames(2);
        Assert.InRange(menu.AllBelow<Graphic>().Count, 200, 1000);
        Assert.InRange(DrawStatistics.DrawCalls, 1, 60);

        Assert.Equal(0, Allocations.Of(() => play.Frames(30)));    // some things happen once a second
    }
}
