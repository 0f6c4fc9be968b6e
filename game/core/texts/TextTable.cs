namespace Varnhold.Skerrywar;

/// <summary>A language of the game by all its names, and its texts, from a file of lines with a key, a tab and the text.</summary>
/// <param name="number">What the server calls the language.</param>
/// <param name="setting">What the player's settings call it.</param>
/// <param name="name">What the game calls it.</param>
/// <param name="ownName">What it calls itself.</param>
/// <param name="code">The name of its file, as the table of the languages has it.</param>
sealed class TextTable(GameLanguage number, UserSettings.Language setting, LanguageName name, string ownName, string code)
{
    Dictionary<string, string>? texts;

    public GameLanguage Number => number;

    public UserSettings.Language Setting => setting;

    public LanguageName Name => name;

    public string OwnName => ownName;

    public string Code { get; } = code;

    /// <summary>What computers call it.</summary>
    public string Culture { get; init; } = code;

    /// <summary>What the file with its first texts calls it.</summary>
    public string FirstCode { get; init; } = code;

    public bool IsRightToLeft { get; init; }

    public string File => $"texts/{Code}.tsv";

    public IReadOnlyDictionary<string, string> Texts => texts ??= Read();

    Dictionary<string, string> Read()
    {
        var read = new Dictionary<string, string>(StringComparer.Ordinal);
        var content = (Content.Text(File) ?? "").AsSpan();
        foreach (var range in content.Split('\n'))
        {
            // Blanks at the end of a text are kept, since code writes on behind them.
            var line = content[range].TrimEnd('\r');
            var tab = line.IndexOf('\t');
            if (tab <= 0) continue;
            var text = line[(tab + 1)..];
            var end = text.IndexOf('\t');
            read[line[..tab].ToString()] = (end < 0 ? text : text[..end]).ToString();
        }
        read.Remove("key");   // the first line of the file holds only headings
        return read;
    }
}
