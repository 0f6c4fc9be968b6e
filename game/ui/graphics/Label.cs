namespace Varnhold.Skerrywar.UI;

/// <summary>A text in the interface that stays in the player's language.</summary>
public sealed class Label : Text, IReadable
{
    static int changes;

    int seenChange = changes;

    static Label() => LocalizationHelpers.LanguageChanged += RefreshAll;

    /// <summary>The words that are shown. A change is seen at once.</summary>
    public Words words
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Heard when the text was put into the present language.</summary>
    public event Action? Localized;

    /// <summary>Translates all labels that are seen. The others follow when they are seen again.</summary>
    static void RefreshAll()
    {
        changes++;
        foreach (var label in Scenes.Every<Label>()) label.Follow();
    }

    protected override void OnEnable()
    {
        if (seenChange != changes) Follow();
        KeepReadable();
    }

    public void KeepReadable() => Mirror.TurnBack(this);

    void Follow()
    {
        seenChange = changes;
        if (!words.isPlain) Refresh();    // a plain text may have been changed by hand since
    }

    void Refresh()
    {
        if (words.text is null) return;
        Value = words.ToString();
        Localized?.Invoke();
    }
}
