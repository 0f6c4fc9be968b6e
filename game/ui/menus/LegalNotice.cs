namespace Varnhold.Skerrywar.UI;

/// <summary>Says on the title what players agree to, until they have sailed for the first time. A press shows the terms.</summary>
public sealed class LegalNotice : Component
{
    const string storedAs = "HasAgreed";

    /// <summary>The page with the terms. Without one there is nothing to agree to.</summary>
    static string Address => ConfigReader.Instance.GetValue(ClientConstants.SETTING, ClientConstants.CONFIG_OF_TERMS_PAGE);

    public static SceneObject Build(RectTransform place)
    {
        var words = Lettering.Story("TITLE/TERMS_NOTE", Lettering.note, Palette.ink);
        words.CatchesPointer = true;
        return new SceneObject("Terms", place) { new LegalNotice(), words }
            .Pressable(static () => GameUtils.OpenUrl(Address)).WithoutFocus();
    }

    public void Refresh() => Object.Active = Settings.GetInt(storedAs) == 0 && Address.Length > 0;

    public void Agree()
    {
        if (Object.Active) Settings.Set(storedAs, 1);
    }
}
