using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Numbers as people write them in the player's language.</summary>
public static class Numerals
{
    /// <summary>The number 1,234.5 as each language has it. What parts its digits is taken from there.</summary>
    const string example = "NUMBERS/EXAMPLE";

    /// <summary>From here on the thousands stand apart in all languages. Some keep four digits together.</summary>
    const int alwaysParted = 10_000;

    static (string example, NumberFormatInfo format) known = ("", NumberFormatInfo.InvariantInfo);

    static NumberFormatInfo Format
    {
        get
        {
            var written = LocalizationHelpers.Translate(example);
            if (known.example != written)
                known = (written, new()
                {
                    NumberGroupSeparator = KeepsFourTogether(written) ? "\u00A0" : written[1..2], NumberDecimalSeparator = written[^2..^1],
                });
            return known.format;
        }
    }

    static bool KeepsFourTogether(string written) => char.IsDigit(written[1]);

    /// <summary>A whole number with its thousands apart.</summary>
    public static string Count(double number)
    {
        var format = Format;
        return number.ToString(KeepsFourTogether(known.example) && Math.Abs(number) < alwaysParted ? "F0" : "N0", format);
    }

    /// <param name="digits">How many stand behind the point.</param>
    public static string Decimal(double number, int digits) => number.ToString("0." + new string('0', digits), Format);

    /// <param name="share">1 is all of it.</param>
    /// <param name="digits">How many may stand behind the point.</param>
    public static string Percent(double share, int digits = 0) =>
        new Words("NUMBERS/PERCENT").With("1", Short(share * 100, digits)).ToString();

    /// <summary>A small number, with a digit behind the point if it needs one.</summary>
    /// <param name="digits">How many may stand there.</param>
    public static string Short(double number, int digits = 1) => number.ToString("0." + new string('#', digits), Format);

    /// <summary>What comes in an hour.</summary>
    public static string AnHour(double number) => new Words("NUMBERS/AN_HOUR").With("1", Short(number)).ToString();
}
