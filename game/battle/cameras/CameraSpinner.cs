namespace Varnhold.Skerrywar;

/// <summary>Lets the view go on turning after a throw, slower and slower.</summary>
/// <remarks>The component is enabled only while the view turns.</remarks>
public sealed class CameraSpinner : LevelCameraComponent
{
    /// <summary>Degrees a second lost in each second.</summary>
    public float linearSlowdown = 5;

    /// <summary>Share of the speed that is left after a second.</summary>
    public float exponentialSlowdown = 0.6f;

    // Speeds in degrees a second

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
