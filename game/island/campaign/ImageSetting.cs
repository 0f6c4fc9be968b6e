using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Something that is drawn on the open water of a chart.</summary>
/// <param name="sprite">The picture, or a kind of birds.</param>
/// <param name="pos">In units of the map; null where most water is free.</param>
/// <param name="eulerAngel">Degrees by which it is turned.</param>
/// <param name="shadowSize">How far its shadow falls to the right and up, in units of the picture. Without it there is none.</param>
public readonly record struct ImageSetting(string sprite, Vector2? pos, float eulerAngel, float size, Vector2 shadowSize = default)
{
    /// <summary>Reads "whale", or "whale:x,y,turn,size,shadow x,shadow y", which may end after the place.</summary>
    public static ImageSetting Parse(string text)
    {
        if (text.Split(':') is not [var name, var rest]) return new(text, null, 0, 1);
        var numbers = Array.ConvertAll(rest.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture));
        return new(name, new Vector2(numbers[0], numbers[1]), numbers.ElementAtOrDefault(2), numbers is [_, _, _, var size, ..] ? size : 1,
            numbers is [_, _, _, _, var right, var up] ? new(right, up) : default);
    }
}
