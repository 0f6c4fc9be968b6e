using Qel.Utilities;

namespace Varnhold.Skerrywar;

/// <summary>Counts the number in its text up to a target.</summary>
public sealed class CoinUpAnimation : Component
{
    /// <summary>Seconds between two steps.</summary>
    public float tickInterval = 0.01f;

    /// <summary>Seconds for the whole way.</summary>
    public float countDuration = 1;

    int shownValue, startValue, targetValue, stepSize;
    float elapsed;

    /// <summary>Counts from the number that is shown up to a new one. It never counts down.</summary>
    public void SetTarget(int value)
    {
        targetValue = value;
        startValue = shownValue;
        stepSize = (int)MathF.Ceiling((value - shownValue) / (countDuration / tickInterval));
        elapsed = 0;
    }

    protected override void OnUpdate()
    {
        if (shownValue >= targetValue) return;
        elapsed += Time.Delta;
        Show(Math.Min(startValue + (int)(elapsed / tickInterval) * stepSize, targetValue));
    }

    protected override void OnEnable() => Reset();

    protected override void OnDisable() => Reset();

    void Reset()
    {
        targetValue = 0;
        Show(0);
    }

    void Show(int value)
    {
        shownValue = value;
        Get<Text>()!.Value = IntStringCache.GetNumber(value);
    }
}
