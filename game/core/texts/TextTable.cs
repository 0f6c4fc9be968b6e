namespace Varnhold.Skerrywar;

/// <summary>The game's texts in one language, from a file of lines with a key, a tab and the text.</summary>
/// <param name="name">What the game calls the language.</param>
/// <param name="ownName">What the language calls itself.</param>
/// <param name="code">The name of its file, as the table of the languages has it.</param>
/// <param name="culture">What computers call it.</param>
sealed class TextTable(LanguageName name, string ownName, string code, string culture, bool isRightToLeft = false)
{
    Dictionary<string, string>? texts;

    public LanguageName Name => name;

    public string OwnName => ownName;

    public string Code => code;

    public string Culture => culture;

    public bool IsRightToLeft => isRightToLeft;

    public string File => $"texts/{code}.tsv";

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
