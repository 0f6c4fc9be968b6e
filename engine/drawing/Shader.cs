using System.Collections.Concurrent;

namespace Engine;

/// <summary>A program for the graphics device: the file <c>content/shaders/NAME.glsl</c>. Its variants compile at first use.</summary>
public sealed class Shader : Resource
{
    static readonly ConcurrentDictionary<string, int> ids = new();
    static readonly ConcurrentDictionary<string, Shader> shaders = new();
    static int lastId;

    Shader(string name) => Name = name;

    /// <summary>Values that every shader sees unless its material or renderer has its own.</summary>
    public static GlobalShaderValues Globals { get; } = new();

    public static Shader Named(string name) => shaders.GetOrAdd(name, static n => new Shader(n));

    /// <summary>The lasting number of a value's name, from 1 on.</summary>
    public static int Id(string name) => ids.GetOrAdd(name, static _ => Interlocked.Increment(ref lastId));
}
