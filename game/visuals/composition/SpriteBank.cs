using System.Globalization;

namespace SpriteComposing;

/// <summary>Knows another version of a sprite by the number at the end of its name.</summary>
public sealed class SpriteBank : Component
{
    public List<Sprite> variants = [];

    readonly Dictionary<Sprite, Sprite> lookup = [];

    /// <summary>The sprite itself if there is none. Its answer stays the same.</summary>
    public Sprite GetVariant(Sprite source)
    {
        if (lookup.TryGetValue(source, out var known)) return known;
        var digits = source.Name.AsSpan(source.Name.AsSpan().TrimEnd("0123456789").Length);
        var found = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < variants.Count
            ? variants[number] : source;
        return lookup[source] = found;
    }
}
