namespace Varnhold.Skerrywar.UI;

/// <summary>Shows a thing that was found on the island, until the player takes it.</summary>
public sealed class EndLevelItemPopup : Component
{
    static readonly AudioEventReference appearAudio = "UI/InGame/FoundItem", appearNewAudio = "UI/InGame/FoundItemNew",
        closeAudio = "UI/InGame/NotificationOff";

    // Set by the scene

    public MaskedSprite maskedSprite = null!;
    public Label nameLocalize = null!, text = null!;

    /// <summary>Says that voyages may begin with it from now on.</summary>
    public SceneObject news = null!;

    bool waiting;

    /// <param name="isNew">Whether nobody has found such a thing before.</param>
    public IEnumerator ShowFoundUpgrade(HeroUpgradeDefinition found, bool isNew)
    {
        maskedSprite.SetUpgrade(found, 0);
        maskedSprite.level.Object.Parent!.Active = false;
        (nameLocalize.words, text.words) = (found.nameTerm, found.descriptionTerm);
        news.Active = isNew;
        waiting = Object.Active = true;
        AudioEventWrapper.PostEvent(isNew ? appearNewAudio : appearAudio);
        while (waiting) yield return null;
        AudioEventWrapper.PostEvent(closeAudio);
        Object.Active = false;
    }

    public void Done() => waiting = false;
}
