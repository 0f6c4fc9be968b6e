using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What the device holds for a resource. Once nobody knows the resource any more, it is freed with the next frame.</summary>
abstract class DeviceMemory(Device device)
{
    protected readonly GL gl = device.Gl;

    /// <summary>The finaliser runs on a thread that may not speak to the device.</summary>
    ~DeviceMemory() => device.Abandon(this);

    /// <summary>Frees the memory. Runs on the device's own thread.</summary>
    public abstract void Free();
}
