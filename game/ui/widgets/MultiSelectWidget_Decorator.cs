namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the name of the chosen option between two arrows. When another is chosen, the names slide past.</summary>
public sealed class MultiSelectWidget_Decorator : Component, Widget.IWidgetInit
{
    /// <summary>Longest step in seconds. A longer frame slows the names down instead of making them jump.</summary>
    const float maxStepTime = 0.025f;

    /// <summary>How fast the names slide, a second: in parts of the way that is left, and in options on top of that.</summary>
    const float quickness = 11, steadySpeed = 6;

    /// <summary>How far a name slides aside, in parts of its width.</summary>
    const float reach = 0.3f;

    /// <summary>How far an arrow starts off, in units.</summary>
    const float nudge = 12;

    public MultiSelectWidget widget = null!;

    /// <summary>The label from which the names take their look.</summary>
    public Label valueReference = null!;

    public UIClickable decrementClick = null!, incrementClick = null!;

    readonly List<Label> labels = [];

    /// <summary>The options that have labels.</summary>
    string[] named = [];

    Colour textColour;
    float targetPosition, shownPosition;

    public void OnWidgetInit(Widget widget)
    {
        NameOptions();
        valueReference.Object.Active = false;
        textColour = valueReference.Colour;
        this.widget.ValueChanged += Slide;
        this.widget.Refreshed += JumpTo;
    }

    /// <summary>Makes the labels, anew if the row has got other options, such as the sizes of another display.</summary>
    void NameOptions()
    {
        if (named == widget.options) return;
        named = widget.options;
        foreach (var label in labels) label.Object.Destroy();
        labels.Clear();
        foreach (var option in named)
        {
            var copy = valueReference.Object.Parent!.InstantiateUnder(valueReference);
            copy.Object.Active = false;
            // A number among keys of texts, such as a frame rate, is the same in every language.
            copy.words = widget.localized && !int.TryParse(option, out _) ? option : Words.Plain(option);
            labels.Add(copy);
        }
    }

    protected override void OnDestroy()
    {
        widget.ValueChanged -= Slide;
        widget.Refreshed -= JumpTo;
    }

    /// <summary>Lets the names slide, and the arrow that leads there start off with them, also when keys have chosen.</summary>
    void Slide(int value)
    {
        SetTarget(value);
        var isUp = targetPosition > shownPosition;
        (isUp ? incrementClick : decrementClick).Get<Look>()?.Nudge(new(isUp ? nudge : -nudge, 0));
    }

    void SetTarget(int value)
    {
        var count = labels.Count;
        targetPosition = value;
        shownPosition = (shownPosition + count) % count;
        decrementClick.disabled = !widget.wrap && value == widget.min;
        incrementClick.disabled = !widget.wrap && value == widget.max;
        if (!widget.wrap) return;
        var way = targetPosition - shownPosition;
        var otherWay = way - MathF.Sign(way) * count;
        if (Math.Abs(otherWay) < Math.Abs(way)) targetPosition = shownPosition + otherWay;
    }

    void JumpTo(int value)
    {
        NameOptions();
        if (labels.Count == 0) return;
        SetTarget(value);
        shownPosition = targetPosition;
        Arrange();
    }

    protected override void OnLateUpdate()
    {
        if (shownPosition == targetPosition) return;
        var time = Math.Min(Time.RealDelta, maxStepTime);
        shownPosition = Maths.MoveTowards(Maths.Lerp(shownPosition, targetPosition, time * quickness), targetPosition, time * steadySpeed);
        Arrange();
    }

    void Arrange()
    {
        var count = labels.Count;
        var at = (shownPosition + count) % count;
        var (first, second, part) = ((int)at % count, (int)MathF.Ceiling(at) % count, at % 1);
        for (var i = 0; i < count; i++) labels[i].Object.Active = i == first || i == second;
        Put(labels[first], part);
        if (second != first) Put(labels[second], part - 1);
    }

    void Put(Label label, float aside)
    {
        var way = MathF.Sign(label.Transform.LocalScale.X);    // a mirrored menu turns its words back
        label.RectTransform.Pivot = new(0.5f + reach * aside * way, label.RectTransform.Pivot.Y);
        label.Colour = textColour.WithAlpha((1 - aside * aside) * textColour.A);
    }
}
