using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Tutorial;

/// <summary>A drawn gesture for the view, which is made again and again.</summary>
public sealed class GestureSign : Component
{
    /// <summary>Seconds that the gesture takes, and with the pause after it.</summary>
    const float gesture = 1.6f, round = 2.2f;

    /// <summary>The parts of the gesture in which it comes and goes.</summary>
    const float coming = 0.12f, going = 0.25f;

    CanvasGroup group = null!;

    /// <summary>Takes the part of the gesture that is made, 0 to 1.</summary>
    Action<float> pose = null!;

    double startedAt;

    /// <summary>A double arrow bent around the island's near side, and a hand that glides along it.</summary>
    public static SceneObject Turn()
    {
        const float left = 50, right = 590, ends = 40, sag = 280;    // the arrow, as it is drawn in its picture
        var hand = new RectTransform
        {
            AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0.41f, 0.9f), SizeDelta = new(112),    // its finger is the pivot
        };
        var fading = new CanvasGroup();
        var sign = new GestureSign
        {
            group = fading,
            pose = part =>
            {
                hand.Object.Active = InputHelpers.IsControllerType(ControllerKind.Mouse);
                var along = part * part * (3 - 2 * part);
                hand.AnchoredPosition = new(Maths.Lerp(left, right, along), -ends - sag * along * (1 - along));
            },
        };
        return new("RotateNodeNew", Low(640, 160))
        {
            sign, new Picture { Sprite = Pictures.Named("turn") },
            new SceneObject("Hand", hand) { fading, new Picture { Sprite = Pictures.Named("hand") } },
        };
    }

    /// <summary>Two arrows that spread.</summary>
    public static SceneObject Nearer()
    {
        const float closed = 0.7f;
        var fading = new CanvasGroup();
        var arrows = Marks.Icon(Place.All(), "nearer");
        var sign = new GestureSign
        {
            group = fading, pose = part => arrows.Transform.LocalScale = new(Maths.Lerp(closed, 1, Ease.Out(part))),
        };
        return new("ZoomNode", Low(200, 200)) { sign, fading, arrows };
    }

    static RectTransform Low(float width, float height) => new()
    {
        AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 0), Pivot = new(0.5f, 0), AnchoredPosition = new(0, 96),
        SizeDelta = new(width, height),
    };

    protected override void OnEnable()
    {
        startedAt = Time.RealNow;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var part = (float)((Time.RealNow - startedAt) % round / gesture);
        group.Alpha = Math.Clamp(Math.Min(part / coming, (1 - part) / going), 0, 1);
        pose(Math.Min(part, 1));
    }
}
