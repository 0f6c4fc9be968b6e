using Proto;

namespace Varnhold.Skerrywar;

/// <summary>What the server, files and services call the languages that the game may speak.</summary>
public static class LanguageSettings
{
    public const GameLanguage DefaultLanguage = GameLanguage.EN;

    /// <summary>The language that the player reads.</summary>
    public static GameLanguage CurrentLanguage => LocalizationHelpers.Current.Number;

    /// <summary>
    /// The languages from which players choose, in the order of their table. The title shows them before the tables are loaded, so it is
    /// read ahead. All are there if it can't be read, which the start tells in its own time.
    /// </summary>
    public static IReadOnlyList<GameLanguage> Open
    {
        get
        {
            var table = TablesConfig.Loaded(nameof(LanguageSettingInfo)) as LanguageSettingInfo ?? ReadAhead();
            return table is null ? [.. LocalizationHelpers.Known.Select(static known => known.Number)]
                : [.. table._table.Where(static row => row.IsOpen == 1).OrderBy(static row => row.Order)
                    .Select(static row => (GameLanguage)row.number)];
        }
    }

    static LanguageSettingInfo? ReadAhead()
    {
        try
        {
            var table = new LanguageSettingInfo();
            table.LoadFromJson(Content.Text(TablesConfig.PathOf(nameof(LanguageSettingInfo))) ?? "");
            table.lazy_load();
            return table;
        }
        catch (InvalidDataException) { return null; }
    }

    /// <summary>What a language calls itself.</summary>
    public static string OwnNameOf(GameLanguage language) => Known(language).OwnName;

    /// <summary>Changes the language. Does nothing if the game does not speak it.</summary>
    public static void SetLanguage(GameLanguage language) => LocalizationHelpers.SetLanguage(Known(language).Name);

    /// <param name="alternative">Whether to give the language's other code. Only Indonesian has one.</param>
    public static string FileCode(GameLanguage language, bool alternative = false) =>
        alternative && language == GameLanguage.INA ? "id" : Known(language).FirstCode;

    /// <param name="language">The language; INVALID stands for the current one.</param>
    public static string LocaleCode(GameLanguage language) =>
        Known(language == GameLanguage.INVALID ? CurrentLanguage : language).Code;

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
    static TextTable Known(GameLanguage language) =>
        Array.Find(LocalizationHelpers.Known, table => table.Number == language) ?? Known(DefaultLanguage);
}
