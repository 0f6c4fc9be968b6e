namespace Varnhold.Skerrywar.UI;

/// <summary>The languages to choose from, by their numbers in lists.</summary>
static class LanguageChoice
{
    static readonly LanguageName[] languages = [.. LocalizationHelpers.Languages];

    /// <summary>The languages' own names for themselves.</summary>
    public static string[] Names => [.. languages.Select(static l => LocalizationHelpers.OwnNameOf(l))];

    public static int Get() => Array.IndexOf(languages, LocalizationHelpers.CurrentLanguage);

    public static bool Set(int index)
    {
        LocalizationHelpers.SetLanguage(languages[index]);
        return true;
    }
}
