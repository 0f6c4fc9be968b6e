namespace Varnhold.Skerrywar.UI;

/// <summary>Shows one object in some languages and another one in the rest.</summary>
public sealed class LocalizeGameObject : Component
{
    /// <param name="target">The object that is shown in these languages alone.</param>
    public readonly record struct LanguageMap(SceneObject target, params UserSettings.Language[] languages);

    /// <summary>The object that is shown in all other languages.</summary>
    public SceneObject? defaultTarget;

    public LanguageMap[] overrides = [];

    protected override void OnStart()
    {
        UserSettings.onUpdated += Refresh;
        LocalizationHelpers.LanguageChanged += Refresh;
        Refresh();
    }

    protected override void OnDestroy()
    {
        UserSettings.onUpdated -= Refresh;
        LocalizationHelpers.LanguageChanged -= Refresh;
    }

    void Refresh() => Refresh(Profile.settings);

    void Refresh(UserSettings settings)
    {
        var any = false;
        foreach (var (target, languages) in overrides)
        {
            target.Active = languages.Contains(settings.language);
            any |= target.Active;
        }
        if (defaultTarget is not null) defaultTarget.Active = !any;
    }
}
