using System.Diagnostics;
using Engine;

namespace Bench;

/// <summary>Measures the work of a frame before the drawing, the device's part included.</summary>
[Order(int.MaxValue)]
sealed class FrameClock : Component
{
    static readonly Texture pixel = new(1, 1);
    long start;

    /// <summary>Milliseconds that the last frame took.</summary>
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

    /// <summary>Waits until the device has finished its work, since it can't tell a pixel before.</summary>
    public static void WaitForDevice() => Device.Current!.ReadPixels(null, 0, 0, pixel);
}
