namespace ArcConsistency;

/// <summary>Numbers at even distances, for what there can be several of, such as flocks on an island.</summary>
public sealed class DomainRange : Domain
{
    public enum RangeMode
    {
        /// <summary>The parameter is the distance from one number to the next.</summary>
        Spacing = 0,

        /// <summary>The parameter says how many numbers there are in a unit.</summary>
        Frequency = 1,

        /// <summary>The parameter says into how many parts the range is cut.</summary>
        Count = 2,
    }

    public float min;
    public float max = 10;
    public RangeMode mode;
    public float parameter = 1;

    bool isReported;

    protected override List<float> InitialValues() => mode switch
    {
        RangeMode.Count => DivideValues((int)parameter),
        RangeMode.Frequency => StepValues(1 / parameter),
        _ => StepValues(parameter),
    };

    List<float> StepValues(float step)
    {
        var steps = new List<float>();
        if (!(step > 0) || min + step == min)
        {
            if (!isReported) Log.Error($"{Object.Path}: a range can't go on in steps of {step}. It only has its first value");
            isReported = true;
            return [min];
        }
        for (var value = min; value <= max; value += step) steps.Add(value);
        return steps;
    }

    List<float> DivideValues(int parts)
    {
        if (parts == 0) return [min];
        var divided = new List<float>();
        for (var i = 0; i <= parts; i++) divided.Add(min + (max - min) * ((float)i / parts));
        return divided;
    }
}
