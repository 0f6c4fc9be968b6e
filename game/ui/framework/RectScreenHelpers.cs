namespace Varnhold.Skerrywar;

/// <summary>Tells which area a rectangle of the interface covers.</summary>
public static class RectScreenHelpers
{
    /// <summary>The covered area in the units of the world, which are the screen's pixels on an overlay canvas.</summary>
    public static Rect GetWorldRect(this RectTransform area)
    {
        var rect = area.Rect;
        return Rect.Between(area.TransformPoint(rect.Min.WithZ()).XY(), area.TransformPoint(rect.Max.WithZ()).XY());
    }

    /// <summary>The covered area in parts of the screen, from (0, 0) to (1, 1). For overlay canvases.</summary>
    public static Rect GetViewportRect(this RectTransform area)
    {
        var rect = area.GetWorldRect();
        return new(rect.Min / Screen.Size, rect.Size / Screen.Size);
    }
}
