namespace Varnhold.Skerrywar.UI.GridScrolling;

/// <summary>
/// Something on a <see cref="ScrollGrid"/>. The grid says where the item should be and how much of it should be seen; the item moves there
/// by itself.
/// </summary>
public sealed class ScrollGridItem : Component, IComparable<ScrollGridItem>
{
    /// <summary>An item that is seen by at least this share can be pressed.</summary>
    const float pressableFrom = 0.5f;

    public float sortKey;

    readonly AgentStateRoot stateRoot = new(4);
    CanvasGroup? group;
    AgentState onGridState = null!, inFocusWindowState = null!;
    TargetAnimator<Vector2> moveAnimator = null!;
    bool initialized;

    public ScrollGrid? grid { get; private set; }

    public float visibility { get; private set; }

    /// <summary>How far beyond the ends of the list the item is, from −1 to 1.</summary>
    public float margin { get; private set; }

    /// <summary>How much of the item is seen. Other things can fade along with it.</summary>
    public FloatTargetAnimator visibilityAnimator { get; private set; } = null!;

    public FloatTargetAnimator marginAnimator { get; private set; } = null!;

    public FadeState hasGridState { get; private set; } = null!;

    public bool isInFocusWindow => initialized && inFocusWindowState.isActive;

    protected override void OnCreate() => EnsureInitialized();

    protected override void OnUpdate() => stateRoot.UpdateStates();

    public void EnsureInitialized()
    {
        if (initialized) return;
        initialized = true;
        group = Get<CanvasGroup>();
        var root = stateRoot.rootState;
        moveAnimator = new("Move", () => Transform.LocalPosition.XY(), place => Transform.LocalPosition = place.WithZ(), root,
            new LerpTowardsVector2(20, 0.2f));
        visibilityAnimator = new("Visibility", () => visibility, SetVisibility, root, LerpTowards.standard);
        marginAnimator = new("Margin", () => margin, value => margin = value, root, LerpTowards.standard);
        hasGridState = new("HasGrid", root);
        onGridState = new("OnGrid", hasGridState);
        inFocusWindowState = new("InFocusWindow", onGridState);
    }

    void SetVisibility(float value)
    {
        visibility = value;
        if (group is null) return;
        group.Alpha = value;
        group.Interactable = group.BlocksPointer = value > pressableFrom;
    }

    internal void SetGrid(ScrollGrid? value)
    {
        grid = value;
        hasGridState.SetActive(value is not null);
    }

    internal void SetFlags(bool onGrid, bool inFocus)
    {
        onGridState.SetActive(onGrid);
        if (onGrid) inFocusWindowState.SetActive(inFocus);
    }

    /// <summary>Lets a new item fade in.</summary>
    internal void ShowFrom() => visibilityAnimator.Play();

    public void SetMoveTarget(Vector2 place) => moveAnimator.SetTargetOrJump(place);

    public void SetVisibilityTarget(float value) => visibilityAnimator.SetTargetOrJump(value);

    public void SetMarginTarget(float value) => marginAnimator.SetTargetOrJump(value);

    /// <summary>Keeps the item where it is after a change of pattern, so that it glides to its next place instead of jumping.</summary>
    public void Settle()
    {
        moveAnimator.Target = moveAnimator.Current;
        visibilityAnimator.Target = visibility;
        marginAnimator.Target = margin;
    }

    public void FinishAll()
    {
        moveAnimator.Complete();
        visibilityAnimator.Complete();
        marginAnimator.Complete();
    }

    /// <summary>Brings the item into the focus.</summary>
    public bool Focus()
    {
        grid?.FocusItem(this);
        return grid is not null;
    }

    public int CompareTo(ScrollGridItem? other) => sortKey.CompareTo(other!.sortKey);
}
