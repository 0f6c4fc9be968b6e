using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Rewrites a shader so that the corners of a shape bring along the constants that its pixels need.</summary>
/// <remarks>
/// Without a graphics card, the driver fetches each constant anew for every pixel. That takes half the time of a large shape, while what
/// corners bring costs next to nothing. As each corner has more to carry then, it pays only where they are few: such a shader says so in
/// its head, with <c>#pragma corners few</c>, and declares its constants outside of both stages.
/// </remarks>
static partial class CornerConstants
{
    public static string ForCorners(string text)
    {
        var whole = new StringBuilder("#define main placeCorner\n");
        whole.Append(Constant().Replace(text, "$0\nflat out $1 brought$2;\n#define HAS$2"));
        whole.Append("\n#undef main\nvoid main()\n{\n    placeCorner();\n");
        foreach (Match constant in Constant().Matches(text))
        {
            var name = constant.Groups[2].Value;
            whole.Append($"#ifdef HAS{name}\n    brought{name} = {name};\n#endif\n");
        }
        return whole.Append("}\n").ToString();
    }

    public static string ForPixels(string text) => Constant().Replace(text, "flat in $1 brought$2;\n#define $2 brought$2");

    [GeneratedRegex(@"^uniform (float|vec[234]|mat4) (\w+)[^;]*;", RegexOptions.Multiline)]
    private static partial Regex Constant();
}
