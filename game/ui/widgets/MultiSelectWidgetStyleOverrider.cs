namespace Varnhold.Skerrywar.UI;

/// <summary>Gives a row with options another look than its template: its ground, its two arrows, and what lies below these.</summary>
public sealed class MultiSelectWidgetStyleOverrider : Component
{
    public PolygonMask? backgroundPolygon, leftArrowPolygon, rightArrowPolygon, leftArrowShade, rightArrowShade;

    /// <param name="background">Each style may be left out, and then changes nothing.</param>
    public void ApplyStyles(PolygonStyle? background, PolygonStyle? arrow, PolygonStyle? arrowShade)
    {
        Apply(background, backgroundPolygon);
        Apply(arrow, leftArrowPolygon, rightArrowPolygon);
        Apply(arrowShade, leftArrowShade, rightArrowShade);
    }

    static void Apply(PolygonStyle? style, params ReadOnlySpan<PolygonMask?> shapes)
    {
        if (style is null) return;
        foreach (var shape in shapes) shape?.style = style;
    }
}
