using Tests.Engine.Interface;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Places = Varnhold.Skerrywar.UI.Place;

namespace Tests.UI;

/// <summary>Parts of menus have another place in tall windows.</summary>
public sealed class TallPlaceTests : InterfaceTest
{
    [Fact]
    public void A_panel_that_has_slid_in_finds_both_places()
    {
        var slide = UIVisibilityPivot.From(Vector2.UnitX, new(0.5f));
        var panel = new SceneObject("Panel", Places.At(10, 20, 200, 100)) { slide, new TallPlace(Places.At(30, 400, 300, 100)) };
        slide.SetVisible(false, instant: true);
        canvas.Add(panel);
        slide.SetVisible(true, instant: true);
        Frames();
        var wide = Place(panel);
        LookAt(300, 600);
        Assert.Equal(300, RectOf(panel).Size.X);
        LookAt(1000, 500);
        Assert.Equal(wide, Place(panel));

        void LookAt(int width, int height)
        {
            (Screen.Width, Screen.Height) = (width, height);
            panel.Active = false;
            panel.Active = true;
            Frames();
        }
    }
}
