namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>A number for each month.</summary>
[ByValue]
public sealed class MonthlyProbability(float[] probabilities) : IEnumerable<float>
{
    public float[] probabilities = probabilities;

    public MonthlyProbability() : this(new float[12]) { }

    /// <summary>A number for each season, three months each: winter from December on, then spring, summer and autumn.</summary>
    public MonthlyProbability(Vector4 seasons) : this([.. Enumerable.Range(0, 12).Select(month => seasons[SeasonOfMonth(month)])]) { }

    /// <summary>The season of a month; 0 is winter.</summary>
    public static int SeasonOfMonth(int month) => (month + 1) / 3 % 4;

    public float this[int month]
    {
        get => probabilities[month];
        set => probabilities[month] = value;
    }

    public float this[Month month]
    {
        get => this[(int)month];
        set => this[(int)month] = value;
    }

    public IEnumerator<float> GetEnumerator() => probabilities.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public static implicit operator MonthlyProbability(Vector4 seasons) => new(seasons);

    public static implicit operator MonthlyProbability(float[] probabilities) => new(probabilities);
}
