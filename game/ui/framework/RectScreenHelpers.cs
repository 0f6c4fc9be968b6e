namespace Varnhold.Skerrywar;

/// <summary>Tells which area a rectangle of the interface covers.</summary>
public static class RectScreenHelpers
{
    /// <summary>The covered area in the units of the world, which are the screen's pixels on an overlay canvas.</summary>
    public static Rect GetWorldRect(this RectTransform area)
    {
        var rect = area.Rect;
        var (a, b) = (area.TransformPoint(rect.Min.WithZ()).XY(), area.TransformPoint(rect.Max.WithZ()).XY());
        return Rect.Between(Vector2.Min(a, b), Vector2.Max(a, b));    // a mirrored area begins at its right
    }

    /// <summary>The covered area in parts of the screen, from (0, 0) to (1, 1). For overlay canvases.</summary>
    public static Rect GetViewportRect(this RectTransform area)
    {
        var rect = area.GetWorldRect();
        return new(rect.Min / Screen.Size, rect.Size / Screen.Size);
    }

    /// <summary>
    /// The part of an older picture of the whole screen that belongs in the area. Where the screen has got another shape since then, the
    /// picture is cut, and never stretched.
    /// </summary>
    public static Rect GetUvOnScreen(this RectTransform area, Vector2 picture)
    {
        var shown = picture * Math.Min(Screen.Width / picture.X, Screen.Height / picture.Y);
        var cut = Screen.Size / shown is var room && room.X > room.Y ? new Vector2(1, room.Y / room.X) : new Vector2(room.X / room.Y, 1);
        var rect = area.GetViewportRect();
        return new(new Vector2(0.5f) + (rect.Min - new Vector2(0.5f)) * cut, rect.Size * cut);
    }
}
