namespace Varnhold.Skerrywar.UI;

/// <summary>A row that does something.</summary>
public class ButtonWidget : Widget
{
    /// <summary>Called by a press. It says whether the action was done.</summary>
    public event Func<bool>? action;

    public ButtonWidget Setup(Words words, Func<bool>? action)
    {
        Init(words);
        this.action = action;
        return this;
    }

    public void OnButtonClickedHandler() => UiSounds.Post(action?.Invoke() == true ? ConfirmSound : FailSound);
}
