namespace Varnhold.Skerrywar.UI;

/// <summary>One of several things that the player can choose for a hero.</summary>
public sealed class UpgradeToken : Component
{
    const float usualSize = 112;

    /// <summary>How much colour is left of what can't be paid.</summary>
    const float dearSaturation = 0.33f, dearAlpha = 0.45f;

    [NotCloned] Action? press;
    SceneObject news = null!;

    public static UpgradeToken Make() => Make(usualSize);

    public static UpgradeToken Make(float size)
    {
        var token = new UpgradeToken { news = Marks.News(RectTransform.At(Vector2.One, new(size * 0.36f), new(6, 6))) };
        var control = Controls.Upgrade("Choice", new() { SizeDelta = new(size) }, () => token.press?.Invoke());
        control.Add(token);
        control.Add(token.news);
        return token;
    }

    public void Show(Lesson.Choice choice, bool isChosen, Action press)
    {
        this.press = press;
        var picture = Get<MaskedSprite>()!;
        picture.Show(choice.picture, choice.isMark, choice.count);
        picture.saturation = choice.isDear ? dearSaturation : 1;
        // ink has no colour to lose
        if (choice is { isDear: true, isMark: true }) picture.image.Colour = Palette.ink.WithAlpha(dearAlpha);
        news.Active = choice.isNews;
        Get<UIClickable>()!.selected = isChosen;
    }
}
