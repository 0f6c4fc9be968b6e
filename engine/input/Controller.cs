namespace Engine;

/// <summary>A device with buttons and axes, as they are in this frame and were in the one before.</summary>
public abstract class Controller
{
    /// <summary>How far an axis or trigger must go to count as a button that is held.</summary>
    public const float HalfWay = 0.5f;

    static long uses;

    readonly float[] now, before;
    int changes;
    long lastUse;

    private protected Controller(ControllerKind kind, string name, int controls)
    {
        Kind = kind;
        Name = name;
        now = new float[controls];
        before = new float[controls];
    }

    public ControllerKind Kind { get; }

    public string Name { get; }

    /// <summary>Whether anything on the device is away from rest: held, tilted, moved.</summary>
    public bool IsActive => now.AsSpan().ContainsAnyExcept(0);

    /// <summary>Whether something was pressed, tilted or moved in this frame.</summary>
    public bool UsedThisFrame { get; private set; }

    /// <summary>Grows with every use of any device: the device with the highest number was used last. 0: never.</summary>
    internal long LastUse => lastUse;

    /// <summary>A button went up or down in this frame.</summary>
    internal bool HasChanged => changes > 0;

    /// <summary>How far a control is pressed or tilted, from −1 to 1; for a mouse axis, how far it moved.</summary>
    public float Value(InputControl control) => IsSilent ? 0 : Side(now[control.Index], control.Range);

    public ButtonState State(InputControl control) => new(Value(control) >= HalfWay, ValueBefore(control) >= HalfWay);

    /// <summary>The first key or button that went down in this frame, or half an axis that went out; null if there is none.</summary>
    public InputControl? FirstPressed
    {
        get
        {
            for (var i = 0; i < now.Length; i++)
            {
                var (side, sideBefore) = (ButtonSide(now[i]), ButtonSide(before[i]));
                if (side != 0 && side != sideBefore && CanBeBound(i))
                    return new(Kind, i, side > 0 ? AxisRange.Positive : AxisRange.Negative);
            }
            return null;
        }
    }

    float ValueBefore(InputControl control) => IsSilent ? 0 : Side(before[control.Index], control.Range);

    private protected bool IsHeld(int index) => now[index] != 0;

    /// <summary>Whether the game's actions hear nothing of the device, because what happens on it is meant for something else.</summary>
    private protected virtual bool IsSilent => false;

    private protected virtual bool CanBeBound(int index) => true;

    /// <summary>
    /// Takes over a new value. False, with nothing done, if the same button has already changed in this frame: then the change waits for
    /// the next one.
    /// </summary>
    internal bool TrySet(int index, float value)
    {
        var (was, from, to) = (ButtonSide(before[index]), ButtonSide(now[index]), ButtonSide(value));
        if (from != to)
        {
            if (from != was) return false;
            changes++;
        }
        Set(index, value);
        return true;
    }

    private protected void Set(int index, float value)
    {
        if (now[index] == value) return;
        now[index] = value;
        if (Tells(value)) MarkUsed();
    }

    /// <summary>Whether a new value shows that somebody uses the device.</summary>
    private protected virtual bool Tells(float value) => value != 0;

    internal void MarkUsed()
    {
        UsedThisFrame = true;
        lastUse = ++uses;
    }

    internal virtual void BeginFrame()
    {
        now.CopyTo(before, 0);
        changes = 0;
        UsedThisFrame = false;
    }

    /// <summary>Lets go of everything that is held.</summary>
    internal virtual void Release()
    {
        Array.Clear(now);
        changes++;
    }

    /// <summary>Brings the device back to a state in which nobody has ever touched it.</summary>
    internal virtual void Reset()
    {
        Array.Clear(now);
        BeginFrame();
        lastUse = 0;
    }

    static int ButtonSide(float value) => value >= HalfWay ? 1 : value <= -HalfWay ? -1 : 0;

    static float Side(float value, AxisRange range) => range switch
    {
        AxisRange.Full => value,
        AxisRange.Positive => Math.Max(0, value),
        _ => Math.Max(0, -value),
    };
}
