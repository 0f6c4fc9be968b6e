namespace Varnhold.Skerrywar;

/// <summary>Turns the view while a key or a stick is held.</summary>
/// <remarks>The component is enabled only while the view turns.</remarks>
public sealed class CameraRotator : LevelCameraComponent
{
    /// <summary>The motion, in degrees.</summary>
    public SimpleLinearAccelerator mover = new();

    public float RotationVelocity => mover.velocity;

    public CameraRotator() => Enabled = false;

    /// <param name="input">−1 to 1. It counts for one frame.</param>
    public void SetRotateInput(float input)
    {
        mover.input = input;
        Enabled = true;
    }

    public void StopRotating()
    {
        mover.Stop();
        Enabled = false;
    }

    protected override void Tick()
    {
        if (mover.Step(DeltaTime, out var turn)) camera.YawBy(turn);
        else Enabled = false;
        mover.input = 0;
    }
}
