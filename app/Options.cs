using System.Globalization;

namespace Varnhold.Skerrywar.App;

/// <summary>What was asked for on the command line. The game itself may know further words.</summary>
public sealed record Options
{
    public bool Offscreen { get; init; }
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>A folder for pictures of the screen; none are taken without one.</summary>
    public string? Pictures { get; init; }

    /// <summary>Seconds after the start.</summary>
    public IReadOnlyList<double> Moments { get; init; } = [1];

    /// <summary>A voyage over generated islands, in place of the player's own campaign.</summary>
    public VoyageOrder? Voyage { get; init; }

    /// <summary>Say when the first frame was seen, then quit.</summary>
    public bool FirstFrame { get; init; }

    /// <summary>Make what each start needs, then quit.</summary>
    public bool Make { get; init; }

    /// <summary>Null when something can't be understood, or somebody asks what can be.</summary>
    public static Options? Read(ReadOnlySpan<string> words)
    {
        var options = new Options();
        while (!words.IsEmpty)
        {
            var value = words.Length > 1 ? words[1] : "";
            var taken = 2;
            switch (words[0].ToLowerInvariant())
            {
                case "--offscreen":
                    options = options with { Offscreen = true };
                    taken = 1;
                    break;
                case "--first-frame":
                    options = options with { FirstFrame = true };
                    taken = 1;
                    break;
                case "--make":
                    options = options with { Make = true };
                    taken = 1;
                    break;
                case "--size":
                    if (Numbers(value, 'x') is not [>= 1 and <= 16384 and var width, >= 1 and <= 16384 and var height]) return null;
                    options = options with { Width = (int)width, Height = (int)height };
                    break;
                case "--pictures":
                    if (value == "") return null;
                    options = options with { Pictures = value };
                    break;
                case "--at":
                    if (Numbers(value, ',') is not { Length: > 0 } moments) return null;
                    options = options with { Moments = moments };
                    break;
                case "--help":
                    return null;
                case "voyage":
                    if (VoyageOrder.Read(words[1..]) is not { } voyage) return null;
                    options = options with { Voyage = voyage };
                    taken = 1;
                    break;
                default:
                    taken = 1;
                    break;
            }
            words = words[taken..];
        }
        return options;
    }

    /// <summary>None if one of them is no number.</summary>
    static double[] Numbers(string text, char separator)
    {
        var numbers = new List<double>();
        foreach (var part in text.Split(separator))
        {
            if (!double.TryParse(part, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number)) return [];
            numbers.Add(number);
        }
        return [.. numbers];
    }
}
