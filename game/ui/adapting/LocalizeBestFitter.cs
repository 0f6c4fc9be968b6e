namespace Varnhold.Skerrywar.UI;

/// <summary>Lets the text beside it shrink into its room, but only in languages that need many letters.</summary>
public sealed class LocalizeBestFitter : Component, IGameSetup
{
    public UserSettings.Language[] bestFitLanguages = [];

    Label label = null!;

    public void OnGameAwake()
    {
        label = Get<Label>()!;
        label.Localized += Refresh;
        Refresh();
    }

    void Refresh() => label.BestFit = bestFitLanguages.Contains(UserSettings.LanguageFromName(LocalizationHelpers.CurrentLanguage));
}
