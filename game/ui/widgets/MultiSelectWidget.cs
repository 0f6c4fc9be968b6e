namespace Varnhold.Skerrywar.UI;

/// <summary>A row with several options, of which one is chosen. Its value is the number of the option.</summary>
public class MultiSelectWidget : IntWidget
{
    static readonly string[] OffOnTerms = ["SETTINGS/OFF", "SETTINGS/ON"], NoYesTerms = ["UI/COMMON/NO", "UI/COMMON/YES"];

    public string[] options = [];

    /// <summary>Whether the options are keys of texts, and not the texts themselves.</summary>
    public bool localized;

    public MultiSelectWidget OnOff()
    {
        wrap = true;
        return SetOptions(OffOnTerms, localized: true);
    }

    public MultiSelectWidget NoYes()
    {
        wrap = true;
        return SetOptions(NoYesTerms, localized: true);
    }

    public MultiSelectWidget SetOptions(string[] options, bool localized)
    {
        (this.options, this.localized, min, max) = (options, localized, 0, options.Length - 1);
        return this;
    }
}
