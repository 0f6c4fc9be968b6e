namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps fine lines of the interface from vanishing: no line is thinner than one pixel of a screen that is 1080 high.</summary>
public sealed class LineSizeManager : Component
{
    const float usualHeight = 1080;

    /// <summary>How much the height of the display counts for the width of lines, beside that of the window.</summary>
    const float displayShare = 0.25f;

    static readonly ShaderId lineWidthId = "_LineWidth";

    public float multiplier = 1;

    public static event Action? LineWidthChanged;

    /// <summary>Width of the finest line, in pixels.</summary>
    public static float LineWidth
    {
        get;
        set
        {
            field = value;
            Shader.Globals.Set(lineWidthId, value);
        }
    } = 1;

    protected override void OnCreate() => UpdateLineWidth();

    protected override void OnRectChanged() => UpdateLineWidth();

    void UpdateLineWidth()
    {
        LineWidth = WidthFor(Screen.Height, Screen.Sizes[^1].Height, multiplier);
        LineWidthChanged?.Invoke();
    }

    internal static float WidthFor(float window, float display, float multiplier) =>
        multiplier * Math.Max(usualHeight, Maths.Lerp(window, display, displayShare)) / usualHeight;
}
