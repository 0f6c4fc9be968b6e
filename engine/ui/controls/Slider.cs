namespace Engine;

/// <summary>A value between two ends, shown as a filled track with a knob, and pulled by the pointer.</summary>
public sealed class Slider : Component, IPointerDown, IPointerUp, IDrag
{
    /// <summary>A change smaller than this part of the whole way is rounding and is not reported.</summary>
    const float Smallest = 1e-6f;

    [Cloned] float value, min, max = 1;

    /// <summary>Covers the track up to the value.</summary>
    public RectTransform? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Stands on the track at the value.</summary>
    public RectTransform? Knob
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Whether the player may move it.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether a pointer holds it, also after it has slipped off.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The value has changed, whoever changed it.</summary>
    public BoundEvent<float> Changed { get; set; } = new();

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = this.value;
            Show();
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = this.value;
            Show();
        }
    }

    /// <summary>Kept between <see cref="Min"/> and <see cref="Max"/>.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = Math.Min(Math.Max(value, min), max);
            // a new value that is no number fails this test too
            if (!(Math.Abs(value - this.value) > Smallest * (max - min))) return;
            this.value = value;
            Show();
            Changed.Invoke(value);
        }
    }

    /// <summary>The value as a part of the way, 0 to 1.</summary>
    public float Fraction
    {
        get => Maths.InverseLerp(min, max, value);
        set => Value = Maths.Lerp(min, max, value);
    }

    RectTransform Track => Knob?.Parent as RectTransform ?? Fill?.Parent as RectTransform ?? (RectTransform)Transform;

    bool Answers => Interactable && CanvasGroup.IsInteractable(Object);

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        IsHeld = true;
        Follow(e);
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => IsHeld = false;

    protected override void OnDisable() => IsHeld = false;

    void IDrag.OnDrag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !Answers) return;
        var track = Track.Rect;
        Fraction = Maths.InverseLerp(track.X, track.X + track.Width, Track.ScreenToLocal(e.Position).X);
    }

    internal override void AfterCopy() => Show();

    void Show()
    {
        var at = Fraction;
        if (Fill is { } fill) fill.AnchorMax = new(at, fill.AnchorMax.Y);
        if (Knob is not { } knob) return;
        knob.AnchorMin = new(at, knob.AnchorMin.Y);
        knob.AnchorMax = new(at, knob.AnchorMax.Y);
    }
}
