using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Reads the tables in <c>content/levels</c>, which people change by hand: a line for each thing, and headings above.</summary>
static class LevelSheet
{
    public readonly record struct Line(string[] headings, string[] cells)
    {
        public string this[string column] => cells[Array.IndexOf(headings, column)];

        /// <summary>0 where the cell is empty.</summary>
        public T Number<T>(string column) where T : struct, IParsable<T> =>
            this[column] is { Length: > 0 } text ? T.Parse(text, CultureInfo.InvariantCulture) : default;
    }

    public static IEnumerable<Line> Lines(string file)
    {
        var lines = (Content.Text(file) ?? throw new InvalidDataException($"{file} is missing"))
            .Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length < 2) throw new InvalidDataException($"{file} is empty");
        var headings = lines[0].TrimEnd('\r').Split('\t');
        return lines.Skip(1).Select(line => new Line(headings, line.TrimEnd('\r').Split('\t')));
    }

    /// <param name="files">What is read, to be named if it makes no sense.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static T Read<T>(string files, Func<T> read)
    {
        try { return read(); }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException
            or KeyNotFoundException or InvalidOperationException)
        {
            throw new InvalidDataException($"{files} is broken: {e.Message}", e);
        }
    }
}
