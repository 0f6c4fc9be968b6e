namespace Varnhold.Skerrywar;

/// <summary>The addresses, switches and first texts that the game is delivered with.</summary>
/// <remarks>
/// <code>
/// # a remark
/// [SECTION]
/// key = value;
/// </code>
/// </remarks>
public sealed class ConfigReader
{
    const char comment = '#', sectionStart = '[', sectionEnd = ']', lineEnd = ';';

    readonly Dictionary<string, ConfigSection> sections = [];

    public static ConfigReader Instance { get; } = new();

    /// <summary>Adds what a text says. Later texts add to earlier ones and replace their values.</summary>
    public void Parse(string text)
    {
        ConfigSection? section = null;
        var number = 0;
        foreach (var piece in text.Split('\n'))
        {
            number++;
            var line = piece.Replace("\r", "");
            if (line.Length == 0 || line[0] == comment) continue;
            if (TryParseSectionLine(line, out var name)) section = GetOrAddSection(name);
            else if (section is not null && TryParseKeyLine(line, out var key, out var value)) section.Set(key, value);
            else Log.Error($"Line {number} of the configuration is not understood, and left out: {line}");
        }
    }

    /// <summary>The value of a key; empty when there is no such key.</summary>
    public string GetValue(string section, string key)
    {
        if (sections.TryGetValue(section, out var found)) return found.Get(key);
        LoggerHelper.Error($"Config Section [{section}] has no Key [{key}]");
        return "";
    }

    public void SetValue(string section, string key, string value) => GetOrAddSection(section).Set(key, value);

    public ConfigSection GetOrAddSection(string name) => sections.TryGetValue(name, out var section) ? section : sections[name] = new();

    public string[]? SectionValues(string section) => sections.GetValueOrDefault(section)?.SectionValues();

    public static bool TryParseSectionLine(string line, out string name)
    {
        var isSection = line.Length > 1 && line[0] == sectionStart && line[^1] == sectionEnd;
        name = isSection ? line[1..^1] : "";
        return isSection;
    }

    public static bool TryParseKeyLine(string line, out string key, out string value)
    {
        var equals = line.IndexOf('=');
        var isKey = equals >= 0 && line[^1] == lineEnd;
        (key, value) = isKey ? (line[..equals].Trim(), line[(equals + 1)..^1].Trim()) : ("", "");
        return isKey;
    }
}
