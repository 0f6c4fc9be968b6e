namespace Varnhold.Skerrywar.UI;

/// <summary>Lets the text beside it shrink where it doesn't fit into its room, in all languages or only in some.</summary>
public sealed class LocalizeBestFitter : Component, IGameSetup
{
    public UserSettings.Language[] bestFitLanguages = Enum.GetValues<UserSettings.Language>();

    Label label = null!;

    public void OnGameAwake()
    {
        label = Get<Label>()!;
        label.Localized += Refresh;
        Refresh();
    }

    void Refresh() => label.BestFit = bestFitLanguages.Contains(UserSettings.LanguageFromName(LocalizationHelpers.CurrentLanguage));
}
