namespace Varnhold.Skerrywar.UI;

/// <summary>How far a control stands out of the ground. What can't be pressed has no edge.</summary>
/// <param name="line">Width of the ink line all round; its middle runs along the control's rectangle.</param>
/// <param name="edge">Height of the ink below the control.</param>
public readonly record struct Relief(float line, float edge, BoxShadow shadow)
{
    public static readonly Relief control = new(5, 8, new(Palette.ink.WithAlpha(0.28f), Blur: 14, Drop: 16));

    /// <summary>For the cells at the top of the screen.</summary>
    public static readonly Relief cell = new(4, 6, new(Palette.ink.WithAlpha(0.22f), Blur: 10, Drop: 12));

    /// <summary>For knobs that run in a flat track.</summary>
    public static readonly Relief knob = new(5, 6, default), smallKnob = new(4, 5, default);
}
