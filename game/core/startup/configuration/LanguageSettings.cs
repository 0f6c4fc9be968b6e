using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>The language that the player reads, and what files and services call it.</summary>
public sealed class LanguageSettings
{
    const string settingKey = "LanguageSettingKey";

    /// <summary>How the names of files and how services shorten each language, in the order of <see cref="GameLanguage"/>.</summary>
    static readonly (string file, string locale)[] codes =
    [
        ("en", "en"), ("en", "en"), ("ar", "ar"), ("ko", "ko"), ("ja", "ja"), ("fr", "fr"), ("ru", "ru"), ("de", "de"), ("tr", "tr"), ("es", "es"),
        ("pt", "pt"), ("zh", "cn"), ("tw", "tw"), ("in", "id"), ("vn", "vi"), ("th", "th"), ("it", "it"), ("du", "nl"), ("po", "pl"), ("ma", "ms"),
    ];

    /// <summary>Malay is only for those who choose it.</summary>
    static readonly Dictionary<string, GameLanguage> ofDevices = new()
    {
        ["ar"] = GameLanguage.AR, ["zh"] = GameLanguage.ZH_CN, ["zh-Hant"] = GameLanguage.ZH_TW, ["nl"] = GameLanguage.DU, ["fr"] = GameLanguage.FR,
        ["de"] = GameLanguage.DE, ["id"] = GameLanguage.INA, ["it"] = GameLanguage.IT, ["ja"] = GameLanguage.JA, ["ko"] = GameLanguage.KO,
        ["pl"] = GameLanguage.PO, ["pt"] = GameLanguage.PT, ["ru"] = GameLanguage.RU, ["es"] = GameLanguage.ES, ["th"] = GameLanguage.TH,
        ["tr"] = GameLanguage.TR, ["vi"] = GameLanguage.VN,
    };

    public static LanguageSettings Instance { get; } = new();

    public GameLanguage CurrentLanguage { get; private set; } = DefaultLanguage;

    public const GameLanguage DefaultLanguage = GameLanguage.EN;

    public static CultureInfo DeviceLanguage => SystemCulture.Value;

    public bool IsArabic => CurrentLanguage == GameLanguage.AR;

    /// <param name="alternative">Only Indonesian has another one.</param>
    public static string FileCode(GameLanguage language, bool alternative = false) =>
        alternative && language == GameLanguage.INA ? "id" : codes[(int)Known(language)].file;

    /// <param name="language">INVALID is the current one.</param>
    public string LocaleCode(GameLanguage language) => codes[(int)Known(language == GameLanguage.INVALID ? CurrentLanguage : language)].locale;

    /// <summary>Where the first texts of a language are, below the folder of the game's content.</summary>
    public static string ExtendConfigFile(GameLanguage language) => $"config_extend_{FileCode(language)}.ini";

    public void SetLanguage(GameLanguage language)
    {
        CurrentLanguage = language;
        Settings.Set(settingKey, (int)language);
    }

    /// <summary>The language that the player has chosen, or else that of his device.</summary>
    public void LoadStoredLanguage()
    {
        if (Settings.Has(settingKey)) CurrentLanguage = Known((GameLanguage)Settings.GetInt(settingKey));
        else
        {
            LoggerHelper.Info("default language = " + DeviceLanguage.EnglishName);
            CurrentLanguage = LanguageOf(DeviceLanguage);
        }
    }

    internal static GameLanguage LanguageOf(CultureInfo culture)
    {
        for (; culture.Name.Length > 0; culture = culture.Parent)
            if (ofDevices.TryGetValue(culture.Name, out var language)) return language;
        return DefaultLanguage;
    }

    /// <param name="onDone">Called in any case.</param>
    public void ChangeLanguage(GameLanguage language, Action? onDone = null)
    {
        if (language != CurrentLanguage || onDone is null)
        {
            SetLanguage(language);
            LoadLanguageConfig(language);
        }
        onDone?.Invoke();
    }

    /// <summary>Reads the first texts of a language, or the English ones where it has none.</summary>
    /// <returns>False, with a line in the log, if there are none at all.</returns>
    public static bool LoadLanguageConfig(GameLanguage language)
    {
        var file = ExtendConfigFile(language);
        if (Content.Text(Content.Has(file) ? file : ExtendConfigFile(DefaultLanguage)) is not { } text) return false;
        ConfigReader.Instance.Parse(text);
        return true;
    }

    /// <summary>English for a number that no language has.</summary>
    static GameLanguage Known(GameLanguage language) => language is > GameLanguage.INVALID and <= GameLanguage.MA ? language : DefaultLanguage;
}
