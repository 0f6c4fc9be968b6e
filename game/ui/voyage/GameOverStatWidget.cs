namespace Varnhold.Skerrywar.UI;

/// <summary>A line that tells one number about a campaign that has ended.</summary>
public sealed class GameOverStatWidget : Component, IPoolable
{
    public const float height = 58, lowHeight = 46;

    static readonly AudioEventReference revealSound = "UI/InGame/NotificationOn";
    static readonly Colour wonColor = Palette.ink, lostColor = Palette.oldPaper;

    public Label locLabel = null!, valueText = null!;

    Colour colour;

    public static SceneObject Build()
    {
        var line = new GameOverStatWidget
        {
            locLabel = Lettering.Plain(default),
            valueText = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleRight),
        };
        return new("Line", new RectTransform { SizeDelta = new(0, height) })
        {
            line, new UIVisibilityScaleFade { hiddenScale = 1 }, new CanvasGroup(),
            new SceneObject("Label", Place.Between(0, 230)) { line.locLabel },
            new SceneObject("Value", new RectTransform
            {
                AnchorMin = new(1, 0), AnchorMax = Vector2.One, Pivot = new(1, 0.5f), SizeDelta = new(220, 0),
            }) { line.valueText },
        };
    }

    public void Set(GameOverReason reason, Words label, Words value)
    {
        (locLabel.words, valueText.words) = (label, value);
        colour = reason == GameOverReason.Won ? wonColor : lostColor;
    }

    public void Show(bool visible)
    {
        locLabel.Colour = valueText.Colour = colour;
        Get<IUIVisibility>()!.SetVisible(visible, instant: false);
        AudioEventWrapper.PostEvent(revealSound);
    }

    /// <summary>Puts the line below all others, so that lines stand in the order in which they were taken.</summary>
    public void OnRemoved()
    {
        Object.SiblingIndex = int.MaxValue;
        Object.Active = true;
    }

    public void OnReturned()
    {
        Get<IUIVisibility>()!.SetVisible(false, instant: true);
        Object.Active = false;
    }
}
