namespace Varnhold.Skerrywar.UI;

/// <summary>One of several things that the player can choose for a hero.</summary>
public sealed class UpgradeToken : Component
{
    const float size = 112;

    [NotCloned] Action? press;

    public static UpgradeToken Make()
    {
        var token = new UpgradeToken();
        Controls.Upgrade("Choice", new() { SizeDelta = new(size) }, () => token.press?.Invoke()).Add(token);
        return token;
    }

    public void Show(Lesson.Choice choice, bool isChosen, Action press)
    {
        this.press = press;
        Get<MaskedSprite>()!.Show(choice.picture, choice.isMark, choice.count);
        Get<UIClickable>()!.selected = isChosen;
    }
}
