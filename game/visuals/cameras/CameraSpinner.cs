namespace Varnhold.Skerrywar;

/// <summary>Goes on turning after a throw, slower and slower.</summary>
/// <remarks>Enabled only while it turns.</remarks>
public sealed class CameraSpinner : LevelCameraComponent
{
    /// <summary>Degrees a second lost in each second.</summary>
    public float linearSlowdown = 5;

    /// <summary>The part of its speed that is left after a second.</summary>
    public float exponentialSlowdown = 0.6f;

    // In degrees a second

    public float maxSpinVelocity = 360, minSpinVelocity = 0.01f;

    public float spinVelocity { get; private set; }

    public bool IsSpinning => Enabled;

    public CameraSpinner() => Enabled = false;

    public void Spin(float velocity)
    {
        spinVelocity = Math.Clamp(velocity, -maxSpinVelocity, maxSpinVelocity);
        Enabled = true;
    }

    public void StopSpinning()
    {
        spinVelocity = 0;
        Enabled = false;
    }

    protected override void OnIslandSetup() => StopSpinning();

    protected override void Tick()
    {
        var dt = DeltaTime;
        camera.YawBy(spinVelocity * dt);
        spinVelocity = Maths.MoveTowards(spinVelocity * MathF.Pow(exponentialSlowdown, dt), 0, linearSlowdown * dt);
        if (Math.Abs(spinVelocity) < minSpinVelocity) StopSpinning();
    }
}
