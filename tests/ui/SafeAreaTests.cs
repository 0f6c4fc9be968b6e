using Tests.Engine.Interface;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Menus keep away from edges that can't be seen, and still have the room that they were drawn for.</summary>
public sealed class SafeAreaTests : InterfaceTest
{
    [Theory]
    [InlineData(1, 1, "0 0 1000 500")]
    [InlineData(1, -1, "0 0 1000 500")]
    [InlineData(0.9f, 1, "50 25 900 450")]
    [InlineData(0.9f, -1, "50 25 900 450")]
    public void A_border_makes_menus_smaller(float safeArea, int side, string expected)
    {
        var zone = new RectTransform().Fill();
        canvas.Add(new CanvasScaler());
        canvas.Add(new SceneObject("Safe zone", zone));
        canvas.Add(new PlatformCanvasScaler { safeZoneScaler = zone });
        if (side < 0) Mirror.TurnOver(zone.Object);
        canvas.Get<PlatformCanvasScaler>()!.SetSafeAreaScale(safeArea);
        Frames();
        Assert.Equal(new Vector2(2160, 1080), zone.Size, (a, b) => Vector2.Distance(a, b) < 0.1f);
        var area = zone.GetWorldRect();
        Assert.Equal(expected, $"{area.X:0} {area.Y:0} {area.Width:0} {area.Height:0}");
        Assert.Equal(side < 0, Mirror.IsTurned(zone));
    }

    [Theory]
    [InlineData(true, NotchBehaviour.Mirrored, true, 0.05f, 0.05f, 0.03f)]
    [InlineData(true, NotchBehaviour.NotchSideOnly, true, 0.05f, 0, 0.03f)]
    [InlineData(false, NotchBehaviour.NotchSideOnly, false, 0, 0.05f, 0)]
    [InlineData(false, NotchBehaviour.Ignore, true, 0, 0, 0.03f)]
    public void A_notch_is_avoided_where_it_is(
        bool headIsLeft, NotchBehaviour behaviour, bool avoidsBar, float left, float right, float bottom)
    {
        var scaler = new PlatformCanvasScaler
        {
            iosNotchBehaviourLeft = behaviour, iosNotchBehaviourRight = behaviour, offsetForIOSHomeBar = avoidsBar,
        };
        Assert.Equal(new(left, right, 0, bottom), scaler.WithoutNeedlessInsets(new(0.05f, 0.05f, 0, 0.03f), headIsLeft));
    }
}
