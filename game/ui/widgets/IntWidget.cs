namespace Varnhold.Skerrywar.UI;

/// <summary>A whole number between two ends.</summary>
public class IntWidget : ValueWidget<int>
{
    public int min, max = 100, step = 1;

    /// <summary>After the last one comes the first.</summary>
    public bool wrap;

    public override void StepUp() => Add(step);

    public override void StepDown() => Add(-step);

    public void AddClamped(int delta) => TrySetValue(Math.Clamp(Value + delta, min, max));

    /// <summary>A step too far lands on the other end, not beyond it.</summary>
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

    /// <summary>From one end to the other, or back from anywhere else.</summary>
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

    /// <summary>A value outside is brought in.</summary>
    public IntWidget WithRange(int min, int max)
    {
        (this.min, this.max) = (min, max);
        if (Math.Clamp(Value, min, max) != Value) TrySetValue(Math.Clamp(Value, min, max));
        Refresh();
        return this;
    }
}
