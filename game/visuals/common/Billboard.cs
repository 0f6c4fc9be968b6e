namespace Varnhold.Skerrywar;

/// <summary>Turns a flat figure towards the battle's camera.</summary>
public sealed class Billboard : Component
{
    /// <summary>How clearly a heading must lead to the other side of the screen before the figure turns round.</summary>
    const float clearly = 0.1f;

    /// <summary>An object counts as upright if its upward direction is at least as high as this.</summary>
    const float upright = 0.9f;

    const float secondsToTurn = 0.12f;

    /// <summary>The least width of a figure that turns round, as a share of its own. So it never shrinks to a line.</summary>
    const float narrowest = 0.45f;

    /// <summary>How fast a figure straightens up: after a fifth of a second a tenth of its lean is left.</summary>
    const float straightening = 12;

    static readonly Quaternion halfTurn = Maths.Euler(0, 180, 0);

    static Vector3 cameraForward = Vector3.UnitZ;
    static Quaternion cameraRotation = Quaternion.Identity;

    /// <summary>Whether the figure looks to the side of the screen to which its parent is heading.</summary>
    public bool flipWithCamera;

    /// <summary>Whether the figure shows its back.</summary>
    public bool turnAround;

    /// <summary>Whether the figure is stretched, to make up for the camera looking down on it.</summary>
    public bool stretchHeight = true;

    public bool facingRight = true;

    /// <summary>Where the top of the figure was pushed, in heights of the figure. It swings back at once.</summary>
    [NotCloned] public Vector3 lean;

    /// <summary>The scale from left to right that the figure will have when it has turned; 0 while it does not turn.</summary>
    float turnedWidth;

    bool wasSeen;

    /// <summary>To be called once a frame, before the billboards have their turn.</summary>
    /// <param name="forward">The direction in which the battle's camera looks.</param>
    public static void UpdateCameraRotation(Vector3 forward)
    {
        cameraForward = forward.Flatten();
        cameraRotation = Maths.LookRotation(cameraForward);
    }

    protected override void OnCreate()
    {
        if (!stretchHeight) return;
        var scale = Transform.LocalScale;
        Transform.LocalScale = scale with { Y = Math.Abs(WorldConstants.viewStretch * scale.X) };
    }

    protected override void OnEnable() => wasSeen = false;

    protected override void OnLateUpdate()
    {
        var parent = Transform.Parent!;
        var up = parent.Up + lean;
        var rotation = up is { Y: > upright } && lean.Equals(Vector3.Zero) ? cameraRotation : Maths.LookRotation(cameraForward, up);
        lean = lean.LengthSquared() < 0.0001f ? Vector3.Zero : lean * MathF.Exp(-straightening * Time.Delta);
        Transform.Rotation = turnAround ? rotation * halfTurn : rotation;
        if (!flipWithCamera) return;

        var toTheRight = Vector3.Dot(parent.Forward, Vector3.Transform(Vector3.UnitX, cameraRotation));
        if ((facingRight ? toTheRight : -toTheRight) < -clearly)
        {
            facingRight = !facingRight;
            turnedWidth = -(turnedWidth != 0 ? turnedWidth : Transform.LocalScale.X);
        }
        if (turnedWidth != 0) TurnOn();
        wasSeen = true;
    }

    /// <summary>
    /// Turns the figure like a sheet of paper: it gets narrow, and wide again the other way round. One that just appears has turned
    /// already.
    /// </summary>
    void TurnOn()
    {
        var scale = Transform.LocalScale;
        var step = 2 * (1 - narrowest) * Math.Abs(turnedWidth) * Time.Delta / secondsToTurn;
        scale.X = wasSeen ? Maths.MoveTowards(scale.X, turnedWidth, step) : turnedWidth;
        if (Math.Abs(scale.X) < narrowest * Math.Abs(turnedWidth)) scale.X = narrowest * turnedWidth;
        Transform.LocalScale = scale;
        Get<BatchedSprite>()?.RefreshScale();
        if (scale.X == turnedWidth) turnedWidth = 0;
    }
}
