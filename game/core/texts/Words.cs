namespace Varnhold.Skerrywar;

/// <summary>
/// What a label says: one of the game's texts by its key, with what fills its gaps, or words that are the same in every language.
/// </summary>
/// <example><code>
/// Words resume = "PAUSE/RESUME";
/// var leave = new Words("PAUSE/LEAVE").With("NAME", hero.name);    // "Leave {NAME}"
/// var name = Words.Plain(hero.name);
/// </code></example>
public readonly record struct Words(string text, bool isPlain = false)
{
    readonly record struct Filling(string gap, string text, bool isPlain);

    Filling first { get; init; }

    Filling second { get; init; }

    /// <summary>Words that are not translated: names, numbers, and what the player wrote.</summary>
    public static Words Plain(string text) => new(text, isPlain: true);

    public static implicit operator Words(string key) => new(key);

    /// <summary>Fills a gap of the text, which stands there as its name in braces. No text has more than two.</summary>
    public Words With(string name, string value) => With(name, Plain(value));

    /// <summary>Fills a gap with another of the game's texts, such as an island's name, which is translated along with this one.</summary>
    public Words With(string name, Words value)
    {
        if (value.first.gap is not null) value = Plain(value.ToString());    // a text with gaps of its own, such as "Island 7"
        var filling = new Filling(name, value.text, value.isPlain);
        return first.gap is null || first.gap == name ? this with { first = filling } : this with { second = filling };
    }

    /// <summary>The text in the player's language.</summary>
    public override string ToString() => isPlain ? text ?? "" : Fill(Fill(Translate(text), first), second);

    static string Translate(string text) => string.IsNullOrEmpty(text) ? "" : LocalizationHelpers.Translate(text);

    static string Fill(string said, Filling filling) => string.IsNullOrEmpty(filling.gap) ? said
        : said.Replace($"{{{filling.gap}}}", filling.isPlain ? filling.text : Translate(filling.text));
}
