namespace Varnhold.Skerrywar.UI;

/// <summary>A menu whose rows are written one after the other in <see cref="BuildWidgets"/>.</summary>
public abstract class GeneratedMenu : UIScreen
{
    /// <summary>Holds the rows and places them.</summary>
    public RectTransform? widgetParent;

    // The rows are copied from these

    public ButtonWidget textButtonPrefab = Widgets.Button();
    public IconButtonWidget textIconButtonPrefab = Widgets.IconButton();
    public BoolWidget boolWidgetPrefab = Widgets.Switch();
    public IntWidget intWidgetPrefab = Widgets.Scale();
    public MultiSelectWidget multiSelectWidgetPrefab = Widgets.Options();

    readonly List<Widget> widgets = [];
    bool widgetsBuilt;

    public override void OnGameAwake()
    {
        BuildOnce();
        base.OnGameAwake();
    }

    protected override void OnCreate() => BuildOnce();

    void BuildOnce()
    {
        if (widgetsBuilt) return;
        widgetsBuilt = true;
        BuildWidgets();
    }

    /// <summary>Adds the rows. Overrides call the base first and then add their rows in order.</summary>
    protected virtual void BuildWidgets() => ClearWidgets();

    protected virtual void ClearWidgets()
    {
        widgetParent?.Object.DestroyChildren();
        widgets.Clear();
    }

    /// <param name="onClick">Called by a press. It says whether the action was done.</param>
    /// <param name="parent">Where the row hangs in place of <see cref="widgetParent"/>.</param>
    public virtual ButtonWidget AddButton(Words words, Func<bool> onClick, Transform? parent = null, ButtonWidget? template = null)
    {
        var button = Copy(template ?? textButtonPrefab, parent);
        button.Setup(words, onClick);
        return button;
    }

    public IconButtonWidget AddButton(
        Words words, Func<bool> onClick, Sprite icon, Transform? parent = null, IconButtonWidget? template = null) =>
        Copy(template ?? textIconButtonPrefab, parent).Setup(words, onClick, icon);

    public BoolWidget AddBoolWidget(Words words, Func<bool> get, Func<bool, bool> set, Transform? parent = null)
    {
        var widget = Copy(boolWidgetPrefab, parent);
        widget.Init(words, get, set);
        return widget;
    }

    public IntWidget AddIntWidget(Words words, Func<int> get, Func<int, bool> set, Transform? parent = null)
    {
        var widget = Copy(intWidgetPrefab, parent);
        widget.Init(words, get, set);
        return widget;
    }

    /// <param name="optionsAreTerms">Whether the options are keys of texts, and not the texts themselves.</param>
    public MultiSelectWidget AddMultiSelectWidget(
        Words words, string[] options, bool optionsAreTerms, Func<int> get, Func<int, bool> set, Transform? parent = null) =>
        Fill(Copy(multiSelectWidgetPrefab, parent).SetOptions(options, optionsAreTerms), words, get, set);

    /// <summary>Adds a row whose options somebody else puts in.</summary>
    public MultiSelectWidget AddMultiSelectWidget(Transform? parent = null) => Copy(multiSelectWidgetPrefab, parent);

    public MultiSelectWidget AddOnOffWidget(Words words, Func<bool> get, Func<bool, bool> set, Transform? parent = null) =>
        Fill(Copy(multiSelectWidgetPrefab, parent).OnOff(), words, () => get() ? 1 : 0, value => set(value != 0));

    public MultiSelectWidget AddNoYesWidget(Words words, Func<bool> get, Func<bool, bool> set, Transform? parent = null) =>
        Fill(Copy(multiSelectWidgetPrefab, parent).NoYes(), words, () => get() ? 1 : 0, value => set(value != 0));

    /// <summary>Lets all rows that are seen show their present values.</summary>
    public virtual void RefreshWidgets() => RefreshWidgets(Transform);

    /// <summary>Lets the rows below an object show their present values.</summary>
    public static void RefreshWidgets(Transform parent)
    {
        foreach (var widget in parent.Object.AllBelow<Widget>()) widget.Refresh();
    }

    protected override void OnEnable() => Reevaluate();

    protected override void OnUpdate() => Reevaluate();

    void Reevaluate()
    {
        for (var i = 0; i < widgets.Count; i++) widgets[i].Reevaluate();
    }

    T Copy<T>(T template, Transform? parent) where T : Widget
    {
        var widget = (parent ?? widgetParent!).Object.InstantiateUnder(template);
        widgets.Add(widget);
        return widget;
    }

    static MultiSelectWidget Fill(MultiSelectWidget widget, Words words, Func<int> get, Func<int, bool> set)
    {
        widget.Init(words, get, set);
        return widget;
    }
}
