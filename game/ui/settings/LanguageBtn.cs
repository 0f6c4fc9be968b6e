namespace Varnhold.Skerrywar.UI;

/// <summary>A language to choose.</summary>
public sealed class LanguageBtn : Component
{
    GameLanguage language;

    public static LanguageBtn Build(Action<GameLanguage> choose)
    {
        var button = new LanguageBtn();
        Controls.Line("Language", Vector2.Zero, default, () => choose(button.language)).Add(button);
        return button;
    }

    /// <param name="name">What the language calls itself.</param>
    public void Show(string name, GameLanguage language)
    {
        this.language = language;
        GetBelow<Label>(inactive: true)!.words = Words.Plain(name);
        Get<UIClickable>()!.selected = LanguageSettings.CurrentLanguage == language;
    }
}
