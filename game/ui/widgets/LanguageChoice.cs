namespace Varnhold.Skerrywar.UI;

/// <summary>The languages to choose from, by their numbers in lists.</summary>
static class LanguageChoice
{
    static readonly IReadOnlyList<GameLanguage> languages = LanguageSettings.Open;

    /// <summary>The languages' own names for themselves.</summary>
    public static string[] Names => [.. languages.Select(LanguageSettings.OwnNameOf)];

    /// <summary>The number of the player's language; that of the first one if his can't be chosen any more.</summary>
    public static int Get() => Math.Max(0, languages.Index().FirstOrDefault(static l => l.Item == LanguageSettings.CurrentLanguage).Index);

    public static bool Set(int index)
    {
        LanguageSettings.SetLanguage(languages[index]);
        return true;
    }
}
