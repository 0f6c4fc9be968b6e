namespace Varnhold.Skerrywar.UI;

/// <summary>A row of a menu: some words, and something to change or to do.</summary>
public class Widget : Component
{
    /// <summary>Shows the widget's value. Called once, when the row has got its words.</summary>
    public interface IWidgetInit
    {
        void OnWidgetInit(Widget widget);
    }

    public Label? label;
    public string id = "";

    Func<bool>? visibleWhen;
    Action? onReevaluate;

    /// <summary>The part of the row that keys and pads can reach.</summary>
    [NotCloned]
    public IUINavigable? navigable { get; set; }

    /// <summary>Heard when the row's action was done.</summary>
    public AudioEventReference ConfirmSound
    {
        get => field ?? UiSounds.ClickSound();
        set;
    }

    /// <summary>Heard when the row's action was refused.</summary>
    public AudioEventReference FailSound { get; set; } = UiSounds.error;

    public Widget Init(Words words)
    {
        SetLabelTerm(words);
        navigable = GetBelow<IUINavigable>(inactive: true);
        foreach (var part in AllBelow<IWidgetInit>(inactive: true)) part.OnWidgetInit(this);
        return this;
    }

    public Widget SetLabelTerm(Words words)
    {
        if (label is not null) label.words = words;
        return this;
    }

    public Widget WithConfirmSound(AudioEventReference sound)
    {
        ConfirmSound = sound;
        return this;
    }

    /// <summary>Shows the row only while a condition holds.</summary>
    public Widget WithVisibleWhen(Func<bool> condition)
    {
        visibleWhen = condition;
        return this;
    }

    public Widget WithOnReevaluate(Action action)
    {
        onReevaluate = action;
        return this;
    }

    /// <summary>
    /// Checks the row's conditions. Called once a frame by the menu, because a row that is off can't come back by itself.
    /// </summary>
    public virtual void Reevaluate()
    {
        if (visibleWhen is not null) Object.Active = visibleWhen();
        onReevaluate?.Invoke();
    }

    /// <summary>Shows the row's present value.</summary>
    public virtual void Refresh() { }

    protected override void OnEnable() => Refresh();
}
