using System.Runtime.CompilerServices;

namespace Engine;

public enum StencilTest { Always, Equal, NotEqual, LessOrEqual }

public enum StencilWrite { Keep, Replace, Increase, Decrease }

/// <summary>Draws only where the stencil buffer allows it, and may leave a mark there.</summary>
public readonly record struct Stencil(StencilTest Test, byte Value,
    StencilWrite Write = StencilWrite.Keep, byte ReadMask = 255, byte WriteMask = 255);

/// <summary>How a surface looks: a shader with its values and keywords. Compared by identity; change a <see cref="Copy"/>.</summary>
public sealed class Material : ShaderValues, IShared
{
    static int made;

    /// <summary>All materials that somebody still knows.</summary>
    internal static readonly ConditionalWeakTable<Material, object?> All = [];

    readonly SortedSet<string> keywords = new(StringComparer.Ordinal);

    public Material(Shader shader, string name = "") : this(shader, name, isKnown: true) { }

    /// <param name="isKnown">Whether it belongs to <see cref="All"/>.</param>
    internal Material(Shader shader, string name, bool isKnown)
    {
        Shader = shader;
        Name = name;
        if (!isKnown) return;
        Number = Interlocked.Increment(ref made);
        All.Add(this, null);
    }

    /// <summary>The number of the newest one.</summary>
    internal static int Newest => Volatile.Read(ref made);

    public string Name { get; set; }

    public Shader Shader { get; }

    /// <summary>
    /// When the material is drawn: solid things below 2500 (near ones first), blended ones from there on (far ones first). Null: as the
    /// shader says.
    /// </summary>
    public int? Queue { get; set; }

    public Stencil? Stencil { get; set; }

    /// <summary>Draws its shapes without their colours: only the stencil mark or the depth stays.</summary>
    public bool IsInvisible { get; set; }

    /// <summary>A running number, by which the drawings of one material are kept together.</summary>
    internal int Number { get; }

    internal IReadOnlySet<string> Keywords => keywords;

    internal int KeywordsVersion { get; private set; }

    public bool IsOn(string keyword) => keywords.Contains(keyword);

    public Material Switch(string keyword, bool on = true)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) KeywordsVersion++;
        return this;
    }

    public Material With(string name, float value)
    {
        Set(name, value);
        return this;
    }

    public Material With(string name, Texture value)
    {
        Set(name, value);
        return this;
    }

    public Material Copy()
    {
        var copy = new Material(Shader, Name) { Queue = Queue, Stencil = Stencil, IsInvisible = IsInvisible };
        foreach (var keyword in keywords) copy.Switch(keyword);
        copy.CopyValuesFrom(this);
        return copy;
    }

    public override string ToString() => $"Material {Name}";
}
