namespace Varnhold.Skerrywar;

/// <summary>Turns a flat figure towards the battle's camera.</summary>
public sealed class Billboard : Component
{
    /// <summary>How clearly a heading must lead to the other side of the screen before the figure turns round.</summary>
    const float clearly = 0.1f;

    /// <summary>Above this, what carries the figure counts as upright.</summary>
    const float upright = 0.9f;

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

    /// <summary>To be called once a frame, before the billboards have their turn.</summary>
    public static void UpdateCameraRotation()
    {
        cameraForward = LevelCamera.Instance.Camera.Transform.Forward.Flatten();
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
        if ((facingRight ? toTheRight : -toTheRight) >= -clearly) return;
        facingRight = !facingRight;
        Transform.LocalScale *= new Vector3(-1, 1, 1);
        Get<BatchedSprite>()?.RefreshScale();
    }
}
