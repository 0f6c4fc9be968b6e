using System.Collections.Concurrent;

namespace Engine;

/// <summary>A program for the graphics device: the file <c>content/shaders/NAME.glsl</c>. Its variants compile at first use.</summary>
public sealed class Shader : Resource
{
    static readonly ConcurrentDictionary<string, int> ids = new();
    static readonly ConcurrentDictionary<string, Shader> shaders = new();
    static readonly List<string> names = [""];

    Shader(string name) => Name = name;

    /// <summary>Values that every shader sees unless its material or renderer has its own.</summary>
    public static GlobalShaderValues Globals { get; } = new();

    public static Shader Named(string name) => shaders.GetOrAdd(name, static n => new Shader(n));

    /// <summary>The lasting number of a value's name, from 1 on.</summary>
    public static int Id(string name) => ids.TryGetValue(name, out var id) ? id : NewId(name);

    public static string NameOf(int id)
    {
        lock (names) return names[id];
    }

    static int NewId(string name)
    {
        lock (names)
        {
            if (ids.TryGetValue(name, out var id)) return id;
            names.Add(name);
            return ids[name] = names.Count - 1;
        }
    }
}
