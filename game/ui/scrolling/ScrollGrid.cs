namespace Varnhold.Skerrywar.UI.GridScrolling;

public enum ScrollDirection { Horizontal = 0, Vertical = 1 }

/// <summary>
/// Moves a list of items through a fixed pattern of places, all items by one place at a time. Beyond the ends of the pattern they are
/// pushed aside and fade.
/// </summary>
/// <remarks>Item i stands at the place i + offset. The items in the focus are drawn over the others.</remarks>
public sealed class ScrollGrid : Component, IDragStart, IDrag, IDragEnd
{
    /// <summary>How far items beyond an end are pushed out at most.</summary>
    const float margin = 32;

    /// <summary>How far beside the items a finger still gets hold of the list.</summary>
    const float hitMargin = 100;

    /// <summary>Seconds for which a list runs on with the speed that it had when it was let go.</summary>
    const float inertia = 0.2f;

    /// <summary>A pattern of places.</summary>
    [ByValue]
    public sealed class Def
    {
        /// <summary>The focus, where items are chosen; the grid's own rectangle if there is none.</summary>
        public RectTransform? center;
        public ScrollGridField[] fields = [];
    }

    public ScrollDirection direction;
    public Def gridSetup = new();

    /// <summary>Holds the items. It has to cover the same rectangle as the grid.</summary>
    public SceneObject itemContainer = null!;

    /// <summary>Holds items that were taken out.</summary>
    public SceneObject trashcan = null!;

    /// <summary>Whether the list can be pulled even when there is nothing more to see.</summary>
    public bool DeficiencyOnDrag;

    readonly AgentStateRoot stateRoot = new(4);
    readonly List<GridSlot> slots = [];
    readonly List<Rect> cells = [];
    readonly List<ScrollGridItem> items = [];
    readonly EmptyGraphic hitbox = new() { CatchesPointer = false };
    AgentState contentsState = null!, snappingState = null!, draggingState = null!;
    FloatTargetAnimator offsetAnimator = null!;
    bool initialized, recenterPending = true, itemsChanged;
    int draggedBy;
    float grabOffset;

    public event Action<int>? onTargetChanged;
    public event Action<float>? onScrolled;

    /// <summary>The first and the last place in the focus.</summary>
    public int focusFirst { get; private set; }

    public int focusLast { get; private set; }

    /// <summary>The offset at which the list comes to rest.</summary>
    public int targetOffset { get; private set; }

    public float currentOffset { get; private set; }

    public IReadOnlyList<ScrollGridItem> Items => items;

    Vector2 axis => direction == ScrollDirection.Horizontal ? Vector2.UnitX : -Vector2.UnitY;

    float middleOfFocus => (focusFirst + focusLast) / 2f;

    /// <summary>How far the list has moved, as a share that holds for any pattern.</summary>
    public float NormalizedCurrent => items.Count == 0 ? 0 : (currentOffset - middleOfFocus) / items.Count;

    public float NormalizedTarget => items.Count == 0 ? 0 : (targetOffset - middleOfFocus) / items.Count;

    void EnsureInitialized()
    {
        if (initialized) return;
        initialized = true;
        contentsState = new("Contents", stateRoot.rootState);
        var area = new SceneObject("Hitbox", new RectTransform()) { hitbox };
        Object.Add(area);
        area.SiblingIndex = 0;
        contentsState.AddUpdate(UpdateContents);
        contentsState.onEnter += () =>
        {
            (recenterPending, targetOffset, hitbox.CatchesPointer) = (true, 0, true);
        };
        contentsState.onExit += () =>
        {
            (hitbox.CatchesPointer, targetOffset, currentOffset, itemsChanged) = (false, 0, 0, false);
        };
        snappingState = new("Snapping", contentsState, exclusive: true);
        contentsState.onVacant = () => snappingState.Activate();
        draggingState = new("Dragging", contentsState, exclusive: true);
        offsetAnimator = new(() => currentOffset, ApplyOffset, snappingState, new LerpTowards(14, 0.2f));
        stateRoot.rootState.onEnter += () => contentsState.SetActive(items.Count > 0);
        stateRoot.rootState.SetActive(Object.ActiveInScene);
        stateRoot.rootState.RefreshVacancy();
        if (slots.Count == 0) RebuildSlots();
        ScrollTo(targetOffset);
        ApplyOffset(currentOffset);
    }

    protected override void OnEnable()
    {
        FitLayout();
        stateRoot.rootState.Activate();
    }

    protected override void OnDisable() => stateRoot.rootState.Deactivate();

    protected override void OnRectChanged() => FitLayout();

    protected override void OnUpdate() => stateRoot.UpdateStates();

    void FitLayout()
    {
        EnsureInitialized();
        var (current, target) = (NormalizedCurrent, NormalizedTarget);
        RebuildSlots();
        if (!contentsState.isActive) return;
        JumpToNormalized(current);
        ScrollToNormalized(target);
    }

    void RebuildSlots()
    {
        slots.Clear();
        var focus = (gridSetup.center ?? (RectTransform)Transform).GetWorldRect();
        var along = Transform.TransformVector(axis.WithZ()).XY().Normalised();    // a mirrored list begins on the right
        foreach (var field in gridSetup.fields)
        {
            if (!field.IsAlive()) continue;
            cells.Clear();
            field.AddCells(cells);
            foreach (var cell in cells)
            {
                var (corner, size) = (Transform.InverseTransformPoint(cell.Min.WithZ()),
                    Transform.InverseTransformVector(cell.Size.WithZ()));
                var way = Vector2.Dot(cell.Centre - focus.Centre, along);
                slots.Add(new((RectTransform)field.Transform, new(corner.XY(), size.XY()), way, focus.Contains(cell.Centre)));
            }
        }
        slots.Sort();
        (focusFirst, focusLast) = (slots.FindIndex(static s => s.inFocus), slots.FindLastIndex(static s => s.inFocus));
        if (focusFirst < 0) (focusFirst, focusLast) = (int.MaxValue, int.MinValue);
    }

    // Where an item stands at a place, which may lie between two others or beyond the ends

    Vector2 PositionAt(float at)
    {
        if (slots.Count == 0) return default;
        var inside = Math.Clamp(at, 0, slots.Count - 1);
        var first = (int)inside;
        var centre = Maths.Lerp(slots[first].rect.Centre, slots[Math.Min(first + 1, slots.Count - 1)].rect.Centre, inside - first);
        return centre + axis * MarginAt(at) * margin;
    }

    float MarginAt(float at)
    {
        var beyond = at - Math.Clamp(at, 0, Math.Max(slots.Count - 1, 0));
        return Math.Sign(beyond) * (1 - MathF.Pow(2, -Math.Abs(beyond)));
    }

    float VisibilityAt(float at) => Maths.InverseLerp(-1, 0, at) * Maths.InverseLerp(slots.Count, slots.Count - 1, at);

    void ApplyOffset(float offset)
    {
        EnsureInitialized();
        currentOffset = offset;
        for (var i = 0; i < items.Count; i++)
        {
            var at = i + offset;
            items[i].SetMoveTarget(PositionAt(at));
            items[i].SetVisibilityTarget(VisibilityAt(at));
            items[i].SetMarginTarget(MarginAt(at));
        }
        SortDrawing(offset);
    }

    /// <summary>Sorts the items for drawing: the farther from the focus, the lower. Only items that change their place are moved.</summary>
    void SortDrawing(float offset)
    {
        // From the lowest up: items before the focus from the first one on, items behind it from the last one back, and then the focus
        // itself.
        var (firstIn, lastIn) = ((int)MathF.Ceiling(focusFirst - offset), (int)MathF.Floor(focusLast - offset));
        firstIn = Math.Clamp(firstIn, 0, items.Count);
        lastIn = Math.Clamp(lastIn, firstIn - 1, items.Count - 1);
        var layer = 0;
        for (var i = 0; i < firstIn; i++) Put(items[i], layer++);
        for (var i = items.Count - 1; i > lastIn; i--) Put(items[i], layer++);
        for (var i = firstIn; i <= lastIn; i++) Put(items[i], layer++);

        void Put(ScrollGridItem item, int layer)
        {
            if (itemContainer.Children[layer] != item.Object) item.Object.SiblingIndex = layer;
        }
    }

    void UpdateItemFlags(int offset)
    {
        for (var i = 0; i < items.Count; i++)
        {
            var at = i + offset;
            items[i].SetFlags(at >= 0 && at < slots.Count, at >= focusFirst && at <= focusLast);
        }
    }

    /// <summary>Lets the list glide to an offset, as far as there are items.</summary>
    public void ScrollTo(int offset)
    {
        EnsureInitialized();
        offset = Math.Min(Math.Max(offset, focusLast - items.Count + 1), focusFirst);
        if (slots.Count == 0 || focusFirst == int.MaxValue) offset = 0;    // no place is in the focus
        targetOffset = offset;
        offsetAnimator.SetTarget(offset);
        UpdateItemFlags(offset);
        onTargetChanged?.Invoke(offset);
        UpdateHitbox();
    }

    public bool Step(int delta)
    {
        var before = targetOffset;
        ScrollTo(targetOffset + delta);
        if (targetOffset != before) return true;
        UiSounds.Post(UiSounds.error);
        return false;
    }

    public void TabLeft() => Step(1);

    public void TabRight() => Step(-1);

    /// <summary>Brings an item into the focus, unless the player holds the list.</summary>
    public void FocusItem(ScrollGridItem item)
    {
        if (snappingState.isActive) ScrollTo(OffsetToShow(item));
    }

    public int OffsetToShow(ScrollGridItem item)
    {
        var index = IndexOf(item);
        return Math.Max(Math.Min(targetOffset, focusLast - index), focusFirst - index);
    }

    /// <summary>The item that stands on the first place of the focus at an offset; none on an empty grid.</summary>
    public ScrollGridItem? ItemAtFocus(int offset) => items.Count == 0 ? null : items[Math.Clamp(focusFirst - offset, 0, items.Count - 1)];

    public int IndexOf(ScrollGridItem item) => items.IndexOf(item);

    public void ScrollToNormalized(float part) => ScrollTo((int)MathF.Round(items.Count * part + middleOfFocus));

    public void JumpToNormalized(float part) => ApplyOffset(items.Count * part + middleOfFocus);

    void UpdateHitbox()
    {
        var place = hitbox.RectTransform;
        if (items.Count == 0)
        {
            place.SizeDelta = Vector2.Zero;
            return;
        }
        var (first, last) = (PositionAt(targetOffset), PositionAt(targetOffset + items.Count - 1));
        var (low, high) = (Vector2.Min(first, last) - new Vector2(hitMargin), Vector2.Max(first, last) + new Vector2(hitMargin));
        place.LocalPosition = ((low + high) / 2).WithZ();
        place.SizeDelta = high - low;
    }

    /// <summary>Distance from the middle of the first place to that of the last.</summary>
    float Span => Vector2.Dot(axis, slots[^1].rect.Centre - slots[0].rect.Centre);

    float PointerToSlotPosition(Vector2 screenPosition)
    {
        if (slots.Count < 2 || Span == 0) return 0;
        var at = Transform.InverseTransformPoint(screenPosition.WithZ()).XY();
        return Vector2.Dot(at - slots[0].rect.Centre, axis) / (Span / (slots.Count - 1));
    }

    public void OnDragStart(PointerEvent e)
    {
        if (items.Count == 0 || !DeficiencyOnDrag && focusLast - focusFirst >= items.Count - 1) return;
        if (draggingState.isActive) return;    // a second finger would tear the list away from the first
        draggedBy = e.PointerId;
        grabOffset = PointerToSlotPosition(e.Position) - currentOffset;
        draggingState.Activate();
    }

    public void OnDrag(PointerEvent e)
    {
        if (!IsDraggedBy(e)) return;
        ApplyOffset(PointerToSlotPosition(e.Position) - grabOffset);
        UpdateItemFlags((int)MathF.Round(currentOffset));
        onScrolled?.Invoke(currentOffset);
    }

    bool IsDraggedBy(PointerEvent e) => draggingState.isActive && e.PointerId == draggedBy;

    public void OnDragEnd(PointerEvent e)
    {
        if (!IsDraggedBy(e)) return;
        var rest = currentOffset;
        snappingState.Activate();
        // Speeds use real time, because lists are pulled in a paused game too.
        var way = Vector2.Dot(axis, Transform.InverseTransformVector(e.Delta.WithZ()).XY());
        var speed = Time.RealDelta > 0 && slots.Count > 1 ? way / Time.RealDelta / (Span / slots.Count) : 0;
        ScrollTo((int)MathF.Round(rest + inertia * speed));
    }

    /// <summary>Changes to another pattern. The list stays as far on as it was, or shows a given item.</summary>
    public void Setup(Def def, bool sort = false, ScrollGridItem? focusItem = null)
    {
        var before = NormalizedTarget;
        gridSetup = def;
        foreach (var item in items) item.Settle();
        if (sort) items.Sort();
        EnsureInitialized();
        RebuildSlots();
        if (focusItem is not null) ScrollTo(OffsetToShow(focusItem));
        else ScrollToNormalized(before);
        ApplyOffset(targetOffset);
    }

    public void AddItem(ScrollGridItem item)
    {
        EnsureInitialized();
        item.EnsureInitialized();
        item.grid?.RemoveItem(item);
        item.ShowFrom();
        items.Add(item);
        item.Object.SetParent(itemContainer);
        item.SetGrid(this);
        contentsState.SetActive(stateRoot.rootState.isActive);
        if (contentsState.isActive && !recenterPending) ScrollTo(targetOffset);    // the item counts at once
        offsetAnimator.Play();
    }

    public void RemoveItem(ScrollGridItem item)
    {
        if (items.Remove(item)) item.Object.SetParent(trashcan);
        item.SetGrid(null);
        item.Settle();
        if (items.Count == 0) contentsState.Deactivate();
        else ScrollTo(targetOffset);
        itemsChanged = true;
    }

    public void Clear()
    {
        foreach (var item in items)
        {
            item.Object.SetParent(trashcan);
            item.SetGrid(null);
            item.Settle();
        }
        items.Clear();
        if (initialized) contentsState.Deactivate();
    }

    void UpdateContents()
    {
        if (recenterPending)
        {
            recenterPending = false;
            ScrollTo(targetOffset);
            offsetAnimator.Complete();
        }
        if (!itemsChanged) return;
        itemsChanged = false;
        foreach (var item in items) item.Settle();
        offsetAnimator.Complete();
    }

    public void FinishAnimations()
    {
        ApplyOffset(targetOffset);
        foreach (var item in items) item.FinishAll();
    }

    public void SetItemScale(Vector3 scale)
    {
        foreach (var item in items) item.Transform.LocalScale = scale;
    }

    public void ResetItemScale() => SetItemScale(Vector3.One);
}
