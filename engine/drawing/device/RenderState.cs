using System.Globalization;

namespace Engine;

/// <remarks>
/// Coverage is solid: opacity says how much of a pixel the shape covers, which smooths edges that its triangles don't have.
/// </remarks>
enum Blend { None, Alpha, Premultiplied, Add, Multiply, Coverage }

enum Cull { Back, Front, None }

/// <summary>On: nearer shapes hide this one, and it hides farther ones. Read: it is hidden but hides nothing. Off: neither.</summary>
enum Depth { On, Read, Off }

/// <summary>How the pixels of a shape get into the picture: said in the head of a shader, as in <c>#pragma blend alpha</c>.</summary>
readonly record struct RenderState(Blend Blend, Cull Cull, Depth Depth, int Queue)
{
    public const int Solid = 2000, FirstBlended = 2500, Blended = 3000;

    /// <summary>Reads the settings of a head, given as name and value. What it does not say follows from the blending.</summary>
    public static RenderState From(IEnumerable<(string Name, string Value)> settings)
    {
        var blend = Blend.None;
        var cull = Cull.Back;
        Depth? depth = null;
        int? queue = null;
        foreach (var (name, value) in settings)
        {
            var known = name switch
            {
                "blend" => Enum.TryParse(value, true, out blend),
                "cull" => Enum.TryParse(value, true, out cull),
                "depth" => Set(Enum.TryParse(value, true, out Depth d), d, ref depth),
                "queue" => Set(int.TryParse(value, CultureInfo.InvariantCulture, out var q), q, ref queue),
                _ => false,
            };
            if (!known) throw new FormatException($"#pragma {name} {value} is no setting");
        }
        var blended = blend is not (Blend.None or Blend.Coverage);
        return new(blend, cull, depth ?? (blended ? Depth.Read : Depth.On), queue ?? (blended ? Blended : Solid));
    }

    static bool Set<T>(bool read, T value, ref T? setting) where T : struct
    {
        if (read) setting = value;
        return read;
    }
}
