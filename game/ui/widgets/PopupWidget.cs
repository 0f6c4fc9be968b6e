namespace Varnhold.Skerrywar.UI;

/// <summary>A row with several options, chosen from a list that opens.</summary>
public sealed class PopupWidget : MultiSelectWidget
{
    /// <summary>The text that shows the chosen option.</summary>
    public Label? value;

    [NotCloned]
    public PopupWidget_Popup? Popup { get; private set; }

    public PopupWidget AttachPopup(PopupWidget_Popup popup)
    {
        Popup = popup;
        popup.Bind(this);
        ValueChanged += ShowOption;
        Refreshed += ShowOption;
        ShowOption(Value);
        return this;
    }

    void ShowOption(int index)
    {
        if (value is not null) value.words = localized ? options[index] : Words.Plain(options[index]);
    }
}
