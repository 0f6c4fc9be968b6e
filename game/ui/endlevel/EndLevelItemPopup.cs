using static Varnhold.Skerrywar.UI.ResultCards;

namespace Varnhold.Skerrywar.UI;

/// <summary>Shows a thing that was found on the island, until the player takes it.</summary>
public sealed class EndLevelItemPopup : Component
{
    static readonly AudioEventReference appearAudio = "UI/InGame/FoundItem", appearNewAudio = "UI/InGame/FoundItemNew",
        closeAudio = "UI/InGame/NotificationOff";

    MaskedSprite maskedSprite = null!;
    Label nameLocalize = null!, text = null!;

    /// <summary>Says that voyages may begin with it from now on.</summary>
    SceneObject news = null!;

    bool waiting;

    public static SceneObject Build()
    {
        var token = MaskedSprite.Build("Picture", At(0, 74, 230, 230));
        var popup = new EndLevelItemPopup
        {
            maskedSprite = token.Get<MaskedSprite>()!, nameLocalize = Lettering.Name(default, Lettering.panelTitle),
            text = Lettering.Story(default), news = Badge(190, 168),
        };
        popup.maskedSprite.borders = [new(Palette.lamp, 1, outlineWidth: 1)];
        popup.text.Alignment = TextAlignment.UpperCentre;
        var made = Page("Found", Line(Lettering.Name("RESULT/FOUND", 50), 256), token, popup.news, Line(popup.nameLocalize, -108, 110),
            Line(popup.text, -216, 104),
            Controls.Button("Take", At(0, -356, 460, 128), "BUTTONS/Common/Claim", popup.Done, leads: true, size: Lettering.mainButton));
        made.Add(popup);
        return made;
    }

    /// <param name="isNew">Whether nobody has found such a thing before.</param>
    public IEnumerator ShowFoundUpgrade(HeroUpgradeDefinition found, bool isNew)
    {
        maskedSprite.SetUpgrade(found, 0);
        maskedSprite.level.Object.Parent!.Active = false;
        return Show(found.nameTerm, found.descriptionTerm, isNew);
    }

    /// <summary>The same for what has a name and nothing else, such as a thing of the story.</summary>
    /// <param name="name">A term.</param>
    public IEnumerator ShowFoundItem(string name)
    {
        maskedSprite.ClearGraphics();
        return Show(name, "", isNew: false);
    }

    IEnumerator Show(string name, string story, bool isNew)
    {
        (nameLocalize.words, text.words) = (name, story);
        news.Active = isNew;
        waiting = Object.Active = true;
        AudioEventWrapper.PostEvent(isNew ? appearNewAudio : appearAudio);
        while (waiting) yield return null;
        AudioEventWrapper.PostEvent(closeAudio);
        Object.Active = false;
    }

    public void Done() => waiting = false;
}
