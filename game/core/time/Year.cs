namespace Varnhold.Skerrywar.WorldEnvironment;

public enum Season { Winter, Spring, Summer, Autumn }

public enum Month { Jan, Feb, Mar, Apr, May, Jun, Jul, Aug, Sep, Oct, Nov, Dec }

/// <summary>A moment counted in years: whole numbers are the middle of a winter.</summary>
public record struct Year(float value)
{
    /// <summary>Time of year, 0 to 1. Setting it goes on to the next such time.</summary>
    public float yearFraction
    {
        readonly get => Cycle.Fraction(value);
        set => this.value = Cycle.Forward(this.value, value);
    }

    /// <summary>The month. Setting it goes on to the next beginning of that month.</summary>
    public Month month
    {
        readonly get => (Month)(months % 12);
        set => yearFraction = (int)value / 12f;
    }

    /// <summary>Months since the first winter.</summary>
    public float months
    {
        readonly get => value * 12;
        set => this.value = value / 12;
    }

    public readonly Season season => (Season)Cycle.Quarter(yearFraction);

    public readonly float seasonRadian => value * MathF.Tau;

    /// <summary>1 in the middle of winter, −1 in the middle of summer.</summary>
    public readonly float winterSummerWave => MathF.Cos(seasonRadian);

    /// <summary>1 in the middle of spring, −1 in the middle of autumn.</summary>
    public readonly float springAutumnWave => MathF.Sin(seasonRadian);

    // How near the middle of a season is: 1 in the middle, 0 half a year later

    public readonly float winterness => 0.5f + winterSummerWave / 2;
    public readonly float summerness => 0.5f - winterSummerWave / 2;
    public readonly float springiness => 0.5f + springAutumnWave / 2;
    public readonly float autumness => 0.5f - springAutumnWave / 2;

    public static implicit operator Year(float years) => new(years);

    public static implicit operator float(Year year) => year.value;
}
