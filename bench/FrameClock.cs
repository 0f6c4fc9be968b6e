using System.Diagnostics;
using Engine;

namespace Bench;

/// <summary>Stops when all that comes before the drawing is done, the device's part included.</summary>
[Order(int.MaxValue)]
sealed class FrameClock : Component
{
    readonly Texture pixel = new(1, 1);
    long start;

    /// <summary>Milliseconds of the last frame.</summary>
    public double work { get; private set; }

    public void Start()
    {
        WaitForDevice();
        start = Stopwatch.GetTimestamp();
    }

    protected override void OnLateUpdate()
    {
        WaitForDevice();
        work = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>The device can't tell a pixel before it has finished its work.</summary>
    void WaitForDevice() => Device.Current!.ReadPixels(null, 0, 0, pixel);
}
