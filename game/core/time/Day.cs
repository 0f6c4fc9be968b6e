namespace Varnhold.Skerrywar.WorldEnvironment;

public enum DayPhase { Night, Morning, Day, Evening }

/// <summary>A moment counted in days: whole numbers are midnights.</summary>
public record struct Day(float value)
{
    /// <summary>Time of day, 0 to 1. Setting it goes on to the next such time.</summary>
    public float dayFraction
    {
        readonly get => Cycle.Fraction(value);
        set => this.value = Cycle.Forward(this.value, value);
    }

    /// <summary>Time of day in hours, 0 to 24.</summary>
    public float hour
    {
        readonly get => dayFraction * 24;
        set => dayFraction = value / 24;
    }

    /// <summary>Hours since the first midnight.</summary>
    public float hours
    {
        readonly get => value * 24;
        set => this.value = value / 24;
    }

    /// <summary>The part of the day, each six hours long: the night goes from nine in the evening to three.</summary>
    public readonly DayPhase dayPhase => (DayPhase)Cycle.Quarter(dayFraction);

    public static implicit operator Day(float days) => new(days);

    public static implicit operator float(Day day) => day.value;
}
