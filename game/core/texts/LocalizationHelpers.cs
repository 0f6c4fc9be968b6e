using System.Globalization;
using Language = Varnhold.Skerrywar.UserSettings.Language;

namespace Varnhold.Skerrywar;

/// <summary>The game's texts in the player's language.</summary>
/// <remarks>What a language lacks is shown in English. A key without any text shows itself, and is logged once.</remarks>
public static class LocalizationHelpers
{
    /// <summary>The name of the setting with the player's choice.</summary>
    const string settingKey = "Language";

    static readonly TextTable english = new(GameLanguage.EN, Language.English, "English", "English", "en");

    /// <summary>
    /// All languages of the game, in the order in which the player leafs through them. Only those whose file is there can be read.
    /// </summary>
    internal static readonly TextTable[] Known =
    [
        english,
        new(GameLanguage.DE, Language.German, "German", "Deutsch", "de"),
        new(GameLanguage.FR, Language.French, "French", "Français", "fr"),
        new(GameLanguage.ES, Language.Spanish, "Spanish", "Español", "es"),
        new(GameLanguage.IT, Language.Italian, "Italian", "Italiano", "it"),
        new(GameLanguage.PT, Language.Portugese, "Portuguese", "Português (Brasil)", "pt"),
        new(GameLanguage.DU, Language.Dutch, "Dutch", "Nederlands", "nl") { FirstCode = "du" },
        new(GameLanguage.PO, Language.Polish, "Polish", "Polski", "pl") { FirstCode = "po" },
        new(GameLanguage.RU, Language.Russian, "Russian", "Русский", "ru"),
        new(GameLanguage.TR, Language.Turkish, "Turkish", "Türkçe", "tr"),
        new(GameLanguage.AR, Language.Arabic, "Arabic", "العربية", "ar") { IsRightToLeft = true },
        new(GameLanguage.JA, Language.Japanese, "Japanese", "日本語", "ja"),
        new(GameLanguage.KO, Language.Korean, "Korean", "한국어", "ko"),
        new(GameLanguage.ZH_CN, Language.ChineseSimplified, "Chinese (Simplified)", "简体中文", "cn") { FirstCode = "zh", Culture = "zh-Hans" },
        new(GameLanguage.ZH_TW, Language.ChineseTraditional, "Chinese (Traditional)", "繁體中文", "tw") { Culture = "zh-Hant" },
        new(GameLanguage.TH, Language.Thai, "Thai", "ไทย", "th"),
        new(GameLanguage.VN, Language.Vietnamese, "Vietnamese", "Tiếng Việt", "vi") { FirstCode = "vn" },
        new(GameLanguage.INA, Language.Indonesian, "Indonesian", "Bahasa Indonesia", "id") { FirstCode = "in" },
        new(GameLanguage.MA, Language.Malay, "Malay", "Bahasa Melayu", "ms") { FirstCode = "ma" },
    ];

    /// <summary>Other names that computers have for a language's culture.</summary>
    static readonly Dictionary<string, string> isoMappings = new() { ["zh"] = "zh-Hans", ["zh-CHS"] = "zh-Hans", ["zh-CHT"] = "zh-Hant" };

    static readonly HashSet<string> missing = [];
    static readonly DebugChannelGroup debugChannel = new("LocalizationHelpers", DebugVerbosity.Normal);
    static TextTable[]? available;
    static TextTable? current;

    /// <summary>Told when the texts are in another language.</summary>
    public static event Action? LanguageChanged;

    static TextTable[] Available => available ??= [.. Known.Where(static t => t == english || Content.Has(t.File))];

    internal static TextTable Current => current ??= Find(Settings.GetText(settingKey)) ?? OfSystem ?? english;

    /// <summary>The computer's own language, if players may choose it.</summary>
    static TextTable? OfSystem
    {
        get
        {
            if (LanguageOf(SystemCulture.Value) is not { } table || !LanguageSettings.Open.Contains(table.Number)) return null;
            Log.Info($"初始化玩家语言 语言ID --{(int)table.Number}");
            return Find(table.Name);
        }
    }

    /// <summary>The languages that the game has texts in.</summary>
    public static IReadOnlyList<LanguageName> Languages => [.. Available.Select(static t => t.Name)];

    public static LanguageName CurrentLanguage => Current.Name;

    /// <summary>What computers call the language, such as "en" or "zh-Hans".</summary>
    public static string CurrentCulture => Current.Culture;

    /// <summary>Whether the language is written from right to left, which also turns the menus over.</summary>
    public static bool IsRightToLeft => Current.IsRightToLeft;

    /// <summary>Whether a file only has texts in a language that the player doesn't read. English ones stand in for missing ones.</summary>
    public static bool IsForOthers(string file) =>
        Array.Find(Known, table => table.File == file) is { } table && table != english && table != Current;

    /// <summary>Changes the language. Does nothing if the game does not speak it.</summary>
    public static void SetLanguage(LanguageName name)
    {
        if (Find(name) is not { } table || table == Current) return;
        current = table;
        Settings.Set(settingKey, table.Name);
        Fonts.Language = table.Culture;
        LanguageChanged?.Invoke();
    }

    /// <summary>Goes on to the next language, after the last one to the first.</summary>
    public static string NextLanguage()
    {
        var index = Array.IndexOf(Available, Current);
        SetLanguage(Available[(index + 1) % Available.Length].Name);
        return CurrentLanguage;
    }

    public static string Translate(TermKey term) => Translate(term, CurrentLanguage);

    public static string Translate(TermKey term, LanguageName language)
    {
        if ((Find(language) ?? english).Texts.TryGetValue(term, out var text) || english.Texts.TryGetValue(term, out text)) return text;
        if (missing.Add(term)) Log.Warning($"There is no text for \"{term}\"");
        OnScreenDebug.Show(debugChannel, 0, 10, DebugVerbosity.Normal, $"there is no text for \"{term}\"");
        return term;
    }

    public static bool HasText(TermKey term) => english.Texts.ContainsKey(term);

    /// <summary>The keys of all texts.</summary>
    public static IEnumerable<string> Terms => english.Texts.Keys;

    /// <summary>The keys of a category in the order of the file, without those of categories below it.</summary>
    public static string[] TermsIn(string category) =>
        [.. english.Texts.Keys.Where(key => key.Length > category.Length
            && key.StartsWith(category) && key.LastIndexOf('/') == category.Length)];

    /// <summary>Finds a language also by a name with a region, such as "English (Australia)".</summary>
    static TextTable? Find(string name)
    {
        foreach (var table in Available)
            if (table.Name == name) return table;
        var region = name.IndexOf(" (", StringComparison.Ordinal);
        return region < 0 ? null : Array.Find(Available, t => t.Name == name[..region]);
    }

    /// <summary>The language of a culture or of the nearest wider one, if the game has it: zh-TW is a kind of zh-Hant.</summary>
    internal static TextTable? LanguageOf(CultureInfo culture)
    {
        for (; culture.Name.Length > 0; culture = culture.Parent)
        {
            var name = isoMappings.GetValueOrDefault(culture.Name, culture.Name);
            if (Array.Find(Known, table => table.Culture == name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Forgets the language, for a new start in the same process.</summary>
    internal static void Reset() => current = null;
}
