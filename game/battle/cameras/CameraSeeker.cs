namespace Varnhold.Skerrywar;

/// <summary>Turns the view softly to a yaw, or from one of the views across the island's corners to the next.</summary>
/// <remarks>The component is enabled only while the view turns.</remarks>
public sealed class CameraSeeker : LevelCameraComponent
{
    /// <summary>How many views there are around the island, and the yaw of the first.</summary>
    public int numberOfLatches = 4;

    public float latchGlobalOffset = 45;

    /// <summary>The view stops so many degrees beyond a corner, so that no edge of the island stands upright in the picture.</summary>
    public float latchOvershootDegrees = 10;

    /// <summary>The motion, in degrees.</summary>
    public SimpleLinearSeeker seeker = new() { mode = SimpleLinearSeeker.SeekMode.angle };

    public bool IsSeeking => Enabled;

    public CameraSeeker() => Enabled = false;

    public void StepLatches(float direction, int count)
    {
        for (; count > 0; count--) SeekTo(NextLatch(IsSeeking ? seeker.target : camera.Yaw, direction));
    }

    float NextLatch(float from, float direction)
    {
        var side = direction < 0 ? -1 : 1;
        var step = 360f / numberOfLatches;
        var nearest = Maths.Round((from - latchGlobalOffset) / step);
        return latchGlobalOffset + step * (nearest + side) + side * latchOvershootDegrees;
    }

    public void SeekTo(float yaw)
    {
        seeker.target = yaw;
        Enabled = true;
    }

    public void StopSeeking()
    {
        Enabled = false;
        seeker.Stop();
    }

    /// <summary>Stops the view if it turns in the other direction.</summary>
    public void CancelIfOpposite(float direction) => seeker.CancelIfOpposed(direction);

    protected override void Tick()
    {
        seeker.position = camera.Yaw;
        if (seeker.Step(DeltaTime)) camera.Yaw = seeker.position;
        else StopSeeking();
    }
}
