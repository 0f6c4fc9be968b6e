namespace Varnhold.Skerrywar.UI;

/// <summary>How far a thing to press stands out of the ground. What only tells has no edge.</summary>
/// <param name="line">Width of the ink all round; its middle runs along the control's rectangle.</param>
/// <param name="edge">Ink below it.</param>
public readonly record struct Relief(float line, float edge, BoxShadow shadow)
{
    public static readonly Relief control = new(5, 8, new(Palette.ink.WithAlpha(0.28f), Blur: 14, Drop: 16));

    /// <summary>At the top of the screen.</summary>
    public static readonly Relief cell = new(4, 6, new(Palette.ink.WithAlpha(0.22f), Blur: 10, Drop: 12));

    /// <summary>Runs in something that lies flat.</summary>
    public static readonly Relief knob = new(5, 6, default), smallKnob = new(4, 5, default);
}
