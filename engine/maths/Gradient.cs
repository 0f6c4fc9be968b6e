namespace Engine;

/// <summary>Colours along a line from 0 to 1.</summary>
public sealed class Gradient : IShared
{
    readonly (float At, Colour Colour)[] keys;

    public Gradient(params (float At, Colour Colour)[] keys) => this.keys = [.. keys.OrderBy(k => k.At)];

    public Colour At(float t)
    {
        if (keys.Length == 0) return Colour.White;
        if (t <= keys[0].At) return keys[0].Colour;
        for (var i = 1; i < keys.Length; i++)
            if (t < keys[i].At)
                return Colour.Lerp(keys[i - 1].Colour, keys[i].Colour, (t - keys[i - 1].At) / (keys[i].At - keys[i - 1].At));
        return keys[^1].Colour;
    }
}
