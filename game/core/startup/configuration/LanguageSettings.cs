namespace Varnhold.Skerrywar;

/// <summary>What the server, files and services call the languages that the game may speak.</summary>
public static class LanguageSettings
{
    /// <summary>The names of the languages, in the order of <see cref="GameLanguage"/>.</summary>
    static readonly (string name, string file, string locale)[] codes =
    [
        ("English", "en", "en"), ("English", "en", "en"), ("Arabic", "ar", "ar"), ("Korean", "ko", "ko"), ("Japanese", "ja", "ja"),
        ("French", "fr", "fr"), ("Russian", "ru", "ru"), ("German", "de", "de"), ("Turkish", "tr", "tr"), ("Spanish", "es", "es"),
        ("Portuguese", "pt", "pt"), ("Chinese (Simplified)", "zh", "cn"), ("Chinese (Traditional)", "tw", "tw"), ("Indonesian", "in", "id"),
        ("Vietnamese", "vn", "vi"),
        ("Thai", "th", "th"), ("Italian", "it", "it"), ("Dutch", "du", "nl"), ("Polish", "po", "pl"), ("Malay", "ma", "ms"),
    ];

    public const GameLanguage DefaultLanguage = GameLanguage.EN;

    /// <summary>The language that the player reads.</summary>
    public static GameLanguage CurrentLanguage
    {
        get
        {
            string name = LocalizationHelpers.CurrentLanguage;
            return Known((GameLanguage)Array.FindLastIndex(codes, code => code.name == name));
        }
    }

    /// <summary>Changes the language. Does nothing if the game does not speak it.</summary>
    public static void SetLanguage(GameLanguage language) => LocalizationHelpers.SetLanguage(codes[(int)Known(language)].name);

    /// <param name="alternative">Whether to give the language's other code. Only Indonesian has one.</param>
    public static string FileCode(GameLanguage language, bool alternative = false) =>
        alternative && language == GameLanguage.INA ? "id" : codes[(int)Known(language)].file;

    /// <param name="language">The language; INVALID stands for the current one.</param>
    public static string LocaleCode(GameLanguage language) =>
        codes[(int)Known(language == GameLanguage.INVALID ? CurrentLanguage : language)].locale;

    /// <summary>The file with the first texts of a language, below the folder of the game's content.</summary>
    public static string ExtendConfigFile(GameLanguage language) => $"config_extend_{FileCode(language)}.ini";

    /// <summary>Reads the first texts of a language, or the English ones where it has none.</summary>
    /// <returns>False, with a line in the log, if there are none at all.</returns>
    public static bool LoadLanguageConfig(GameLanguage language)
    {
        var file = ExtendConfigFile(language);
        if (Content.Text(Content.Has(file) ? file : ExtendConfigFile(DefaultLanguage)) is not { } text) return false;
        ConfigReader.Instance.Parse(text);
        return true;
    }

    /// <summary>The language, or English for a number that no language has.</summary>
    static GameLanguage Known(GameLanguage language) =>
        language is > GameLanguage.INVALID and <= GameLanguage.MA ? language : DefaultLanguage;
}
