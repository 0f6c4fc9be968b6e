using System.Text.RegularExpressions;
using Engine;
using Proto;
using Varnhold.Skerrywar;

namespace Tests.Core;

/// <summary>
/// Holds the texts of a language against the English ones, and against the room that each has on the screens.
/// </summary>
static partial class TextCheck
{
    /// <summary>The part of its size to which a single line may shrink.</summary>
    const float smallest = 0.7f;

    /// <summary>A large title may become as small as this.</summary>
    const float ordinary = 36;

    /// <summary>Where a language would have to bend the island's name, this button says that one leaves the island.</summary>
    const string leaving = "PAUSE/LEAVE";

    public readonly record struct Fault(string Key, string What, string Text)
    {
        public override string ToString() => $"{Key}\t{What}\t{Text}";
    }

    /// <summary>Where a text is shown, as the fourth column of the English texts says: "620 × 2, 36 SemiBold".</summary>
    readonly record struct Room(float Width, int Lines, float Size, FontWeight Weight)
    {
        public static Room? Read(string said) => Form().Match(said) is { Success: true } match
            ? new(Number(match, 1), (int)Number(match, 2), Number(match, 3), Enum.Parse<FontWeight>(match.Groups[4].Value))
            : null;

        static float Number(Match match, int group) => float.Parse(match.Groups[group].Value);
    }

    static readonly ShapedText shaped = new();
    static readonly TextLines lines = new();

    /// <summary>The languages in the order in which players choose from them, as the file says now.</summary>
    public static IEnumerable<LanguageSettingInfoItem> Languages
    {
        get
        {
            var table = new LanguageSettingInfo();
            table.LoadFromJson(Content.Text(TablesConfig.PathOf(nameof(LanguageSettingInfo)))!);
            table.lazy_load();
            return table._table.OrderBy(static row => row.Order);
        }
    }

    /// <summary>
    /// The keys that a language has no text for, the first texts too. Whoever writes as English does needs no names of people.
    /// </summary>
    public static IEnumerable<string> Missing(string language) =>
        Rows("en").Select(static row => row[0]).Except(Rows(language).Select(static row => row[0]))
            .Where(key => language is "ar" or "ru" or "th" or "ja" or "ko" or "cn" or "tw" || !NameOfPeople().IsMatch(key))
            .Concat(FirstTexts("en").Keys.Except(FirstTexts(language).Keys));

    /// <summary>All that is wrong with the texts that are there.</summary>
    public static List<Fault> Faults(string language)
    {
        var faults = new List<Fault>();
        var english = Rows("en").ToDictionary(static row => row[0]);
        var texts = new Dictionary<string, string>();
        foreach (var row in Rows(language))
            if (row.Length < 2 || row[1].Length == 0) faults.Add(new(row[0], "says nothing", ""));
            else if (!texts.TryAdd(row[0], row[1])) faults.Add(new(row[0], "stands there twice", row[1]));

        Fonts.Language = LocalizationHelpers.Known.First(table => table.Code == language).Culture;
        var canMeasure = MissingFont(language) is null;
        foreach (var (key, text) in texts)
            if (!english.TryGetValue(key, out var original)) faults.Add(new(key, "is no key", text));
            else
            {
                var what = Difference(original[1], text);
                if (key == leaving && what == "lacks {NAME}") what = null;
                if (Room.Read(original.ElementAtOrDefault(3) ?? "") is not { } room) what ??= "has no room in en.tsv";
                else if (canMeasure) what ??= TooLarge(Filled(key, text, texts), room);
                if (what is not null) faults.Add(new(key, what, text));
            }

        var first = FirstTexts("en");
        foreach (var (key, text) in FirstTexts(language))
            if ((first.TryGetValue(key, out var original) ? Difference(original, text) : "is no key") is { } what)
                faults.Add(new(key, what, text));
        return faults;
    }

    /// <summary>The font that a language is written in, if this machine lacks it. Nothing can be measured then.</summary>
    public static string? MissingFont(string language)
    {
        var font = language switch
        {
            "ar" => "Noto Naskh Arabic",
            "th" => "Noto Serif Thai",
            "ja" or "ko" or "cn" or "tw" => "Noto Serif CJK JP",
            _ => "Vollkorn",
        };
        return Fonts.Face(font, FontWeight.Black) is null ? font : null;
    }

    static IEnumerable<string[]> Rows(string language)
    {
        var file = $"texts/{language}.tsv";
        return !Content.Has(file) ? []
            : Content.Text(file)!.Split('\n').Skip(1).Where(static line => line.Length > 0).Select(static line => line.Split('\t'));
    }

    /// <summary>The texts that are needed before the others can be read.</summary>
    static Dictionary<string, string> FirstTexts(string language)
    {
        var file = LanguageSettings.ExtendConfigFile((GameLanguage)Languages.First(row => row.LanguageKey == language).number);
        return !Content.Has(file) ? []
            : Content.Text(file)!.Split('\n').Select(static line => FirstText().Match(line)).Where(static match => match.Success)
                .ToDictionary(static match => match.Groups[1].Value, static match => match.Groups[2].Value);
    }

    static string? Difference(string english, string text)
    {
        var (wanted, given) = (Marks(english), Marks(text));
        // A wide colon brings its own blank.
        if (wanted.Except(text.EndsWith('：') ? [.. given, "\u00A0"] : given).FirstOrDefault() is { } lost)
            return $"lacks {lost.Replace("\u00A0", "the no-break space at its end")}";
        if (given.Except(wanted).FirstOrDefault() is { } surplus) return $"has {surplus.Replace("\u00A0", "a no-break space at its end")}";
        if (given.Length > wanted.Length) return "has a mark twice";
        if (text != text.Trim(' ') || text.Contains("  ")) return "has blanks too many";
        var hasFullStop = text.TrimEnd('\u00A0') is [.., '.' or '。'] and not [.., '.', '.', '.'];
        return hasFullStop && english[^1] is not ('.' or ':' or '?') && !Unit().IsMatch(english) ? "needs no full stop" : null;
    }

    static string[] Marks(string text) => [.. Mark().Matches(text).Select(static match => match.Value)];

    /// <summary>The text as players may see it: with the longest name of an island, or a number.</summary>
    static string Filled(string key, string text, Dictionary<string, string> texts) => Mark().Replace(text, match => match.Value switch
    {
        "{NAME}" or "{ISLAND}" => key.StartsWith("RESULT/") && key != "RESULT/JOINS" || key.StartsWith("PAUSE/") || key == "HANDBOOK/JOINS"
            ? texts.Where(static row => row.Key.StartsWith("ISLAND_NAMES/")).MaxBy(static row => row.Value.Length).Value
            : texts.GetValueOrDefault("TABLE/HERO/3/NAME", "Sunniva"),
        "{Timer}" => "12:34",
        "\u00A0" => match.Value,
        _ => "88",
    });

    static string? TooLarge(string text, in Room room)
    {
        shaped.Set(text, room.Weight, TextDirection.ByContent, []);
        foreach (var letter in shaped.Letters)
            if (letter is { IsVisible: true, Face: not null, Glyph: 0 }) return "has a letter that its font lacks";
        if (room.Lines == 1)
        {
            lines.Wrap(shaped, float.PositiveInfinity);
            var times = lines.Width * room.Size * smallest / room.Width;
            return times > 1 + TextLines.Rounding ? $"is {(times - 1) * 100:f0} % too long" : null;
        }
        lines.Wrap(shaped, room.Width / room.Size);
        return lines.HasTornWord ? "has a word longer than its line"
            : lines.Count > room.Lines ? $"needs {lines.Count} lines, has {room.Lines}" : null;
    }

    /// <summary>Says so if the box in which a text is shown holds less than the English texts' fourth column promises.</summary>
    public static string? TooSmall(Varnhold.Skerrywar.UI.Label label)
    {
        if (label.words.isPlain || label.words.text is not { Length: > 0 } key) return null;
        rooms ??= Rows("en").ToDictionary(static row => row[0], static row => Room.Read(row.ElementAtOrDefault(3) ?? ""));
        if (rooms.GetValueOrDefault(key) is not { } room) return null;
        var box = label.RectTransform.Size;
        var size = label.BestFit ? Math.Max(label.SmallestSize, Math.Min(label.Size * smallest, ordinary)) : label.Size;
        var grows = Math.Abs(box.X - label.PreferredWidth) < 1;    // a layout gives it all the width that it needs
        var lines = !label.Wraps ? 1 : Math.Abs(box.Y - label.PreferredHeight) < 1 ? int.MaxValue    // or the height
            : Math.Max(1, (int)((box.Y / size - 1) / label.LineHeight + 1 + TextLines.Rounding));
        var needed = room.Width / (room.Lines == 1 ? room.Size * smallest : room.Size);
        var isWide = grows || box.X / size * (room.Lines == 1 && lines > 1 ? 1.8f : 1) > needed * 0.98f;
        return isWide && lines >= room.Lines ? null
            : $"{key} has {box.X:f0} × {Math.Min(lines, 9)}, {label.Size:f0}, not {room.Width:f0} × {room.Lines}, {room.Size:f0}";
    }

    static Dictionary<string, Room?>? rooms;

    [GeneratedRegex(@"^(\d+) × (\d+), (\d+) (\w+)$")]
    private static partial Regex Form();

    /// <summary>What code looks for in a text: gaps that it fills, pictures, partings, and the blank before what it adds.</summary>
    [GeneratedRegex(@"\{\w+\}|<[^<>]+>|@#@|\\n|\u00A0$")]
    private static partial Regex Mark();

    /// <summary>A number with its unit, which languages shorten as they like.</summary>
    [GeneratedRegex(@"^\{\w+\}[ /][a-z]+$")]
    private static partial Regex Unit();

    [GeneratedRegex(@"^(HERO_NAMES/|TABLE/HERO/\d+/NAME$)")]
    private static partial Regex NameOfPeople();

    [GeneratedRegex(@"^(\w+) = ?(.*);\r?$")]
    private static partial Regex FirstText();
}
