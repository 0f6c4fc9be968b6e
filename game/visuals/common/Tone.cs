namespace Varnhold.Skerrywar.UI;

/// <summary>A flat colour, and the darker one of planes that lie in shade.</summary>
public readonly record struct Tone(Colour light, Colour shade)
{
    public static Tone Hex(string light, string shade) => new(Colour.Hex(light), Colour.Hex(shade));
}
