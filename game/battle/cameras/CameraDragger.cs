namespace Varnhold.Skerrywar;

/// <summary>
/// Lets the island follow a finger or the mouse: sideways it turns, up and down it moves. Also measures the speed at which it is let go.
/// </summary>
public sealed class CameraDragger : LevelCameraComponent
{
    /// <summary>How quickly the measured speed follows the real one, a second.</summary>
    const float measuring = 20;

    /// <summary>
    /// Turning faster than the first speed, the island does not also rise or sink; below the second it does so freely. In degrees a second.
    /// </summary>
    const float levelSpeed = 400, freeSpeed = 200;

    /// <summary>
    /// Factors on the speed of a throw: short flicks count for more, long drags for less. The times are those of a short and a long drag,
    /// in seconds.
    /// </summary>
    const float flickBoost = 1.5f, longDragBoost = 0.8f, flickTime = 0.0333f, longDragTime = 0.3333f;

    /// <summary>Seconds for which a touch screen may say nothing of a finger that moves.</summary>
    const float silence = 0.033f;

    /// <summary>Degrees for a drag across the whole screen.</summary>
    public float rotationMultiplier = 1;

    /// <summary>An island that is let go at fewer degrees a second stands still.</summary>
    public float dragReleaseSpeedThreshold = 95;

    public float dragReleaseSpeedLimit = 1000;

    /// <summary>If the finger has rested for so many seconds, the island is not thrown.</summary>
    public float dragReleaseThresholdTime = 0.15f;

    public bool isDragging { get; private set; }

    FrameStamp dragStartStamp, lastDragStamp;
    Vector2 dragVelocity;   // degrees and units of height a second

    public void BeginDrag()
    {
        dragStartStamp = FrameStamp.now;
        lastDragStamp = FrameStamp.zero;
        dragVelocity = default;
        isDragging = true;
    }

    /// <param name="delta">The way of the finger, in pixels.</param>
    public void OnDrag(Vector2 delta)
    {
        if (!camera.HasPicture) return;
        var turn = rotationMultiplier * delta.X / Screen.Width;
        var rise = -delta.Y / Screen.Height * camera.ViewHeight * WorldConstants.viewStretch;
        var elapsed = Math.Max(lastDragStamp.unscaledTimeSince, Time.RealDelta);
        if (elapsed > dragReleaseThresholdTime)
        {
            dragStartStamp = FrameStamp.now;
            dragVelocity = new Vector2(turn, rise) / Time.RealDelta;
        }
        else dragVelocity = Maths.Lerp(dragVelocity, new Vector2(turn, rise) / elapsed, elapsed * measuring);
        lastDragStamp = FrameStamp.now;

        var level = Maths.InverseLerp(levelSpeed, freeSpeed, Math.Abs(dragVelocity.X));
        rise *= level * level;
        dragVelocity.Y *= level * level;
        camera.YawBy(turn);
        camera.PanBy(new(0, rise, 0));
    }

    /// <summary>Ends the drag. Gives the speed at which the island was thrown: degrees of yaw and units of height a second.</summary>
    public Vector2 EndDrag()
    {
        isDragging = false;
        var rest = lastDragStamp.unscaledTimeSince;
        if (rest > dragReleaseThresholdTime || rest > silence && lastDragStamp.framesSince > 1) return default;
        if (Math.Abs(dragVelocity.X) < dragReleaseSpeedThreshold) return default;
        var boost = Maths.Lerp(flickBoost, longDragBoost, Maths.InverseLerp(flickTime, longDragTime, dragStartStamp.unscaledTimeSince));
        return dragVelocity with { X = Math.Clamp(dragVelocity.X * boost, -dragReleaseSpeedLimit, dragReleaseSpeedLimit) };
    }
}
