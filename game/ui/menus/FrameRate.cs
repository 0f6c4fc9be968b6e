using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>For developers: tells in a corner how many frames a second are drawn. F3 switches it on and off.</summary>
public sealed class FrameRate : Component
{
    static readonly InputActionReference toggle = "ShowFrameRate";

    public Text text = null!;

    public static SceneObject Build()
    {
        var text = Lettering.Plain(default, 28, Palette.paper);
        var figure = new SceneObject("Figure", Place.AtBottom(24, 12, 200, 40))
        {
            text, new TextOutline { Width = 5, Colour = Palette.ink },
        };
        figure.Active = false;
        return new("Frame rate", Place.All()) { new FrameRate { text = text }, figure };
    }

    protected override void OnUpdate()
    {
        if (InputPlayer.Get(0)[toggle.id].Pressed) text.Object.Active ^= true;
        if (text.Object.Active) text.Value = (1 / Time.SmoothDelta).ToString("f2", CultureInfo.InvariantCulture);
    }
}
