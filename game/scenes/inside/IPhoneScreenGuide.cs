using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Where a phone's notch hides the screen.</summary>
public enum NotchSide { Off, Right, Left }

/// <summary>For developers: covers what a phone's notch would hide, and tells the interface to keep away from it.</summary>
public sealed class IPhoneScreenGuide : Component, IGameSetup
{
    const string storedAs = "IPhoneScreenGuide";

    /// <summary>Width of a notch, as a part of the screen's width.</summary>
    const float depth = 0.05f;

    SceneObject leftNotch = null!, rightNotch = null!;

    public static SceneObject Build()
    {
        var guide = new IPhoneScreenGuide { leftNotch = Notch("Left", 0), rightNotch = Notch("Right", 1) };
        return new("Phone", Place.All()) { guide, guide.leftNotch, guide.rightNotch };
    }

    static SceneObject Notch(string name, float edge)
    {
        const float height = 0.5f;
        var place = new RectTransform
        {
            AnchorMin = new(edge - depth, (1 - height) / 2), AnchorMax = new(edge + depth, (1 + height) / 2), SizeDelta = default,
        };
        return new(name, place) { new RoundedBox { Radius = 60, Colour = Colour.Black, CatchesPointer = false } };
    }

    public void OnGameAwake()
    {
        MobileScreenDetector.screenChanged += OnScreenChanged;
        Show((NotchSide)Settings.GetInt(storedAs));
    }

    protected override void OnDestroy() => MobileScreenDetector.screenChanged -= OnScreenChanged;

    /// <summary>Shows the notch also after the next start, until it is switched off.</summary>
    public static void SetShown(NotchSide side)
    {
        Settings.Set(storedAs, (int)side);
        Show(side);
    }

    static void Show(NotchSide side) => MobileScreenDetector.Report(
        new(side == NotchSide.Left ? depth : 0, side == NotchSide.Right ? depth : 0, 0, 0), side == NotchSide.Off ? null
            : side == NotchSide.Left);

    void OnScreenChanged(Vector4 insets, bool? headIsLeft) =>
        (leftNotch.Active, rightNotch.Active) = (headIsLeft == true, headIsLeft == false);
}
