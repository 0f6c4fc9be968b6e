namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The list of a <see cref="PopupWidget"/>. It opens beside the widget, and is as long as its options need and the screen allows.
/// </summary>
public sealed class PopupWidget_Popup : UIScreen
{
    /// <summary>The greatest size of the list, which also says where it begins.</summary>
    public RectTransform maxSize = null!;

    public RectTransform box = null!;
    public Label title = null!;

    readonly ElementPool<PopupWidgetOption> Options = new();
    PopupWidget? owner;

    /// <param name="place">The place of the longest list.</param>
    /// <param name="aside">How far to the right of the widget the list stands.</param>
    public static SceneObject Build(string name, RectTransform place, float aside = 0)
    {
        const float head = 100, inset = 24, ring = 18;
        var width = place.SizeDelta.X;
        var popup = new PopupWidget_Popup
        {
            _wantsBackButton = false, maxSize = place,
            box = new() { SizeDelta = new(width, 2 * head), Pivot = new(0.5f - aside / width, 1) },
            title = Lettering.Name(default, Lettering.question, alignment: TextAlignment.MiddleLeft),
        };
        var list = Panels.ScrollList(Place.Within(inset - ring, head - ring, inset - ring, inset - ring), PopupWidgetOption.Build());
        list.Child("Rows")!.Get<ColumnLayout>()!.Padding = Border.All(ring);    // the ring of the focus goes around the rows
        popup.scrollRect = list.Get<ScrollView>();

        // A press beside the list closes it.
        var beside = new UIClickable { allowHoverAudio = false };
        beside.onClickEvent.Bind(popup, static p => p.CloseMenu());
        var screen = Screens.Open(name, Place.All(), popup,
            new("Beside", Place.Beyond()) { new EmptyGraphic(), new UIPointerReceiver(), beside },
            new("Longest", place),
            new("Box", popup.box)
            {
                Panels.Sheet(isNeat: false),
                new SceneObject("Title", Place.AcrossTop(inset + 32, 22, 64)) { popup.title },
                list,
            });
        screen.Add(new UiBehaviorDelegates());
        return screen;
    }

    public void Bind(PopupWidget owner)
    {
        this.owner = owner;
        visibility.SetVisible(false, instant: true);
        Options.Init(AllBelow<PopupWidgetOption>(inactive: true));
        Options.Reserve(owner.options.Length);
        if (owner.label is { } label) title.words = label.words;
        Get<UiBehaviorDelegates>()!.dimensionsChanged += FitBox;
    }

    public override void OpenMenu()
    {
        var (options, current) = (owner!.options, owner.Value);
        Options.ReturnAll();
        for (var i = 0; i < options.Length; i++)
        {
            var line = Options.Get();
            line.Setup(this, i, options[i], owner.localized);
            line.Object.SiblingIndex = int.MaxValue;
            line.SetMarked(i == current);
        }
        base.OpenMenu();
        Layout.Rebuild(scrollRect!.Content!);
        FitBox();
        RequestScrollTo(LineOfValue, instant: true);
    }

    IUINavigable? LineOfValue => Options.inUse.ElementAtOrDefault(owner!.Value)?.Get<IUINavigable>();

    protected override IUINavigable? GetDefaultFocus() =>
        focus is null && previousFocus is null && LineOfValue is { } line ? line : base.GetDefaultFocus();

    public void Select(int index)
    {
        owner!.TrySetValue(index);
        foreach (var line in Options.inUse) line.SetMarked(false);
        CloseMenu();
    }

    void FitBox()
    {
        if (owner is null) return;
        var frame = box.Size.Y - ((RectTransform)scrollRect!.Transform).Size.Y;
        box.SizeDelta = box.SizeDelta with { Y = Math.Min(scrollRect.Content!.Size.Y + frame, maxSize.Size.Y) };
        box.Position = new(owner.Transform.Position.X, maxSize.TransformPoint(new(0, maxSize.Rect.Max.Y, 0)).Y, 0);
    }
}
