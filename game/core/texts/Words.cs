namespace Varnhold.Skerrywar;

/// <summary>
/// What a label says: one of the game's texts by its key, with what fills its gaps, or words that are the same in every language.
/// </summary>
/// <example><code>
/// Words resume = "PAUSE/RESUME";
/// var leave = new Words("PAUSE/LEAVE").With("NAME", island.name);    // "Leave {NAME}"
/// var name = Words.Plain(hero.name);
/// </code></example>
public readonly record struct Words(
    string text, bool isPlain = false, string gap = "", string filling = "", string secondGap = "", string secondFilling = "")
{
    /// <summary>Words that are not translated: names, numbers, and what the player wrote.</summary>
    public static Words Plain(string text) => new(text, isPlain: true);

    public static implicit operator Words(string key) => new(key);

    /// <summary>Fills a gap of the text, which stands there as its name in braces. No text has more than two.</summary>
    public Words With(string name, string value) =>
        gap == "" ? this with { gap = name, filling = value } : this with { secondGap = name, secondFilling = value };

    /// <summary>The text in the player's language.</summary>
    public override string ToString()
    {
        if (isPlain || string.IsNullOrEmpty(text)) return text ?? "";
        var said = LocalizationHelpers.Translate(text);
        if (!string.IsNullOrEmpty(gap)) said = said.Replace($"{{{gap}}}", filling);
        return string.IsNullOrEmpty(secondGap) ? said : said.Replace($"{{{secondGap}}}", secondFilling);
    }
}
