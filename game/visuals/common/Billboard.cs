namespace Varnhold.Skerrywar;

/// <summary>Turns a flat figure towards the battle's camera.</summary>
public sealed class Billboard : Component
{
    /// <summary>How clearly a heading must lead to the other side of the screen before the figure turns round.</summary>
    const float clearly = 0.1f;

    /// <summary>Above this, what carries the figure counts as upright.</summary>
    const float upright = 0.9f;

    const float secondsToTurn = 0.12f;

    static readonly Quaternion halfTurn = Maths.Euler(0, 180, 0);

    static Vector3 cameraForward = Vector3.UnitZ;
    static Quaternion cameraRotation = Quaternion.Identity;

    /// <summary>Looks to the side of the screen to which its parent is heading.</summary>
    public bool flipWithCamera;

    /// <summary>Shows its back.</summary>
    public bool turnAround;

    /// <summary>Makes up for the camera looking down on it.</summary>
    public bool stretchHeight = true;

    public bool facingRight = true;

    /// <summary>The scale from left to right that it will have when it has turned; 0 while it does not turn.</summary>
    float turnedWidth;

    /// <summary>To be called once a frame, before the billboards have their turn.</summary>
    public static void UpdateCameraRotation() => FaceCamera(LevelCamera.Instance.Camera.Transform.Forward);

    /// <param name="forward">Where it looks.</param>
    internal static void FaceCamera(Vector3 forward)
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

    protected override void OnLateUpdate()
    {
        var parent = Transform.Parent!;
        var rotation = parent.Up is { Y: > upright } ? cameraRotation : Maths.LookRotation(cameraForward, parent.Up);
        Transform.Rotation = turnAround ? rotation * halfTurn : rotation;
        if (!flipWithCamera) return;

        var toTheRight = Vector3.Dot(parent.Forward, Vector3.Transform(Vector3.UnitX, cameraRotation));
        if ((facingRight ? toTheRight : -toTheRight) < -clearly)
        {
            facingRight = !facingRight;
            turnedWidth = -(turnedWidth != 0 ? turnedWidth : Transform.LocalScale.X);
        }
        if (turnedWidth != 0) TurnOn();
    }

    /// <summary>Like a sheet of paper: it gets narrow, and wide again the other way round.</summary>
    void TurnOn()
    {
        var scale = Transform.LocalScale;
        scale.X = Maths.MoveTowards(scale.X, turnedWidth, 2 * Math.Abs(turnedWidth) * Time.Delta / secondsToTurn);
        Transform.LocalScale = scale;
        Get<BatchedSprite>()?.RefreshScale();
        if (scale.X == turnedWidth) turnedWidth = 0;
    }
}
