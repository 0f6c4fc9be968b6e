namespace Varnhold.Skerrywar.UI;

/// <summary>A row with a whole number between two ends.</summary>
public class IntWidget : ValueWidget<int>
{
    public int min, max = 100, step = 1;

    /// <summary>Whether the first value follows on the last.</summary>
    public bool wrap;

    public override void StepUp() => Add(step);

    public override void StepDown() => Add(-step);

    public void AddClamped(int delta) => TrySetValue(Math.Clamp(Value + delta, min, max));

    /// <summary>Moves the value on and begins anew at the other end. A step too far lands on that end, not beyond it.</summary>
    public void AddWrapped(int delta)
    {
        var value = Value + delta;
        TrySetValue(value > max ? min : value < min ? max : value);
    }

    void Add(int delta)
    {
        if (wrap) AddWrapped(delta);
        else AddClamped(delta);
    }

    /// <summary>Changes from one end to the other, or to the lower one from anywhere else.</summary>
    public void SwitchEnds() => TrySetValue(Value == min ? max : min);

    public IntWidget WithStep(int step)
    {
        this.step = step;
        return this;
    }

    public IntWidget WithWrap(bool wrap)
    {
        this.wrap = wrap;
        return this;
    }

    /// <summary>Sets the range. A value outside is brought into it.</summary>
    public IntWidget WithRange(int min, int max)
    {
        (this.min, this.max) = (min, max);
        if (Math.Clamp(Value, min, max) != Value) TrySetValue(Math.Clamp(Value, min, max));
        Refresh();
        return this;
    }
}
