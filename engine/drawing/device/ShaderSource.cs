using System.Collections.Concurrent;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The text of a shader with its includes, and what its head says about how to draw.</summary>
sealed partial class ShaderSource
{
    const string folder = "shaders/";

    static readonly ConcurrentDictionary<string, ShaderSource> sources = new();

    readonly List<string> files = [];
    readonly List<(string Name, string Value, string Keyword)> head = [];
    readonly HashSet<string> keywords = [];
    readonly StringBuilder text = new();

    ShaderSource(string name)
    {
        try { Include(name + ".glsl"); }
        catch (IOException e) { Problem = e.Message; }
    }

    public static ShaderSource Of(Shader shader) => sources.GetOrAdd(shader.Name, static n => new ShaderSource(n));

    public string Text => text.ToString();

    /// <summary>Why the shader has no text; null if it has one.</summary>
    public string? Problem { get; }

    /// <summary>The names of the textures that it may read.</summary>
    public IReadOnlyList<int> Pictures => field ??= [.. Picture().Matches(Text).Select(static match => Shader.Id(match.Groups[1].Value))];

    /// <summary>Whether it draws parts of menus rather than things in the world.</summary>
    public bool IsForInterface => files.Contains("interface-vertex.glsl");

    /// <summary>Whether the shapes it draws are large and simple: see <see cref="CornerConstants"/>.</summary>
    public bool HasFewCorners { get; private set; }

    public RenderState StateWith(IReadOnlySet<string> on)
    {
        try { return RenderState.From(head.Where(h => h.Keyword == "" || on.Contains(h.Keyword)).Select(h => (h.Name, h.Value))); }
        catch (FormatException e)
        {
            Log.Error($"{folder}{files[0]}: {e.Message}");
            return RenderState.From([]);
        }
    }

    /// <summary>The keywords that make a difference to this shader.</summary>
    public SortedSet<string> Matching(IReadOnlySet<string> material, IReadOnlySet<string> global)
    {
        var matching = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var keyword in keywords)
            if (material.Contains(keyword) || global.Contains(keyword)) matching.Add(keyword);
        return matching;
    }

    /// <summary>Turns a compiler's first complaint into one line with file and line number.</summary>
    public string Locate(string complaints)
    {
        var first = complaints.Split('\n', 2)[0].Trim();
        var place = Place().Match(first);
        if (!place.Success || int.Parse(place.Groups[1].Value) is var file && file >= files.Count) return $"{folder}{files[0]}: {first}";
        return $"{folder}{files[file]}:{place.Groups[2].Value}: {first[(place.Index + place.Length)..].TrimStart(' ', ':')}";
    }

    void Include(string file)
    {
        if (files.Contains(file)) return;
        if (!Content.Has(folder + file)) throw new IOException($"There is no {folder}{file}");
        var number = files.Count;
        files.Add(file);
        text.Append($"#line 1 {number}\n");
        var line = 0;
        foreach (var raw in File.ReadLines(Content.FullPath(folder + file)))
        {
            line++;
            var words = raw.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case ["#include", var name, ..]:
                    Include(name.Trim('"'));
                    text.Append($"#line {line + 1} {number}\n");
                    continue;
                case ["#pragma", "corners", "few"]:
                    HasFewCorners = true;
                    break;
                case ["#pragma", var setting, var value]:
                    head.Add((setting, value, ""));
                    break;
                case ["#pragma", var setting, var value, "if", var keyword]:
                    head.Add((setting, value, keyword));
                    keywords.Add(keyword);
                    break;
                case ["#if" or "#ifdef" or "#ifndef" or "#elif", ..]:
                    keywords.UnionWith(raw.Split([' ', '(', ')', '!', '&', '|'], StringSplitOptions.RemoveEmptyEntries)
                        .Where(w => w[0] == '_'));
                    break;
            }
            text.Append(raw).Append('\n');
        }
    }

    [GeneratedRegex(@"^uniform sampler2D (\w+)", RegexOptions.Multiline)]
    private static partial Regex Picture();

    [GeneratedRegex(@"^\D*?(\d+)[:(](\d+)(?:\(\d+\))?\)?")]
    private static partial Regex Place();
}
