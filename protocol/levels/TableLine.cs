using System.Globalization;

namespace Proto;

/// <summary>A line of one of the files in <c>content/levels</c>, which people change by hand, by the headings of its columns.</summary>
public readonly record struct TableLine(string[] headings, string[] cells)
{
    public string this[string column] => Array.IndexOf(headings, column) is var place && place >= 0 && place < cells.Length ? cells[place]
        : throw new FormatException($"\"{cells[0]}\" has no {column}");

    /// <summary>Nothing if the file has no such column.</summary>
    public string Find(string column) => Array.IndexOf(headings, column) < 0 ? "" : this[column];

    /// <summary>0 for an empty cell.</summary>
    public T Number<T>(string column) where T : struct, IParsable<T> =>
        this[column] is { Length: > 0 } text ? T.Parse(text, CultureInfo.InvariantCulture) : default;

    /// <param name="read">Gives what is in a file of the game's content; null if there is none.</param>
    /// <exception cref="InvalidDataException">The file is missing or empty.</exception>
    public static List<TableLine> Read(string file, Func<string, string?> read)
    {
        var lines = (read(file) ?? throw new InvalidDataException($"{file} is missing")).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length < 2) throw new InvalidDataException($"{file} is empty");
        var headings = lines[0].TrimEnd('\r').Split('\t');
        return [.. lines.Skip(1).Select(line => new TableLine(headings, line.TrimEnd('\r').Split('\t')))];
    }

    /// <summary>Makes something of such files.</summary>
    /// <param name="files">Their names.</param>
    /// <exception cref="InvalidDataException">They make no sense. The message names them.</exception>
    public static T Use<T>(string files, Func<T> make)
    {
        try { return make(); }
        catch (Exception e) when (e is not InvalidDataException && IsFault(e))
        {
            throw new InvalidDataException($"{files} is broken: {e.Message}", e);
        }
    }

    /// <summary>Whether an error comes from a text that makes no sense.</summary>
    public static bool IsFault(Exception e) => e is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException
        or KeyNotFoundException or InvalidOperationException or InvalidDataException;
}
