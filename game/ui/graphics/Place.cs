namespace Varnhold.Skerrywar.UI;

/// <summary>Rectangles in menus, measured in units of a layout of 2160 × 1080, from the edges of the rectangle that they hang in.</summary>
public static class Place
{
    /// <summary>Measured from the upper left corner.</summary>
    public static RectTransform At(float left, float top, float width, float height) => Hang(new(0, 1), left, -top, width, height);

    /// <summary>Measured from the upper right corner.</summary>
    public static RectTransform AtRight(float right, float top, float width, float height) => Hang(new(1, 1), -right, -top, width, height);

    /// <summary>Measured from the lower left corner.</summary>
    public static RectTransform AtBottom(float left, float bottom, float width, float height) =>
        Hang(new(0, 0), left, bottom, width, height);

    /// <summary>Measured from the lower right corner.</summary>
    public static RectTransform AtBottomRight(float right, float bottom, float width, float height) =>
        Hang(new(1, 0), -right, bottom, width, height);

    /// <param name="up">How far above the middle.</param>
    public static RectTransform InMiddle(float width, float height, float up = 0) =>
        new() { SizeDelta = new(width, height), AnchoredPosition = new(0, up) };

    /// <summary>Reaches from side to side, at a distance from the top.</summary>
    public static RectTransform AcrossTop(float side, float top, float height) => new()
    {
        AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1),
        AnchoredPosition = new(0, -top), SizeDelta = new(-2 * side, height),
    };

    /// <summary>Fills all of the rectangle around it.</summary>
    public static RectTransform All(float inset = 0) => new RectTransform().Fill(inset);

    /// <summary>Fills the rectangle around it but for some room on the left and on the right.</summary>
    /// <param name="inset">Room above and below.</param>
    public static RectTransform Between(float left, float right, float inset = 0) => new()
    {
        AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(left, inset), OffsetMax = new(-right, -inset),
    };

    /// <summary>Fills the rectangle around it but for some room on each side.</summary>
    public static RectTransform Within(float left, float top, float right, float bottom) => new()
    {
        AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(left, bottom), OffsetMax = new(-right, -top),
    };

    /// <summary>Has a width of its own, and ends at the same distance from the bottom however high the rectangle around it is.</summary>
    public static RectTransform Column(float left, float top, float width, float bottom) => new()
    {
        AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), OffsetMin = new(left, bottom), OffsetMax = new(left + width, -top),
    };

    /// <summary>Fills the whole screen, also the edges that the rectangle around it leaves free for round corners and notches.</summary>
    public static RectTransform Beyond() => All(-400);

    /// <summary>A sheet of 2160 × 1080 in the middle of the screen, whose parts keep together on screens of other shapes.</summary>
    public static RectTransform Sheet() => InMiddle(2160, 1080);

    /// <summary>
    /// What a full screen has for its own: 2064 × 848 below the top row, in the middle of screens of any shape.
    /// </summary>
    public static RectTransform Body() => InMiddle(2064, 848, up: -68);

    /// <summary>
    /// The band between the top row and the lowest one: 1080 high and in the middle, however high the screen is, but as wide as the screen.
    /// </summary>
    public static RectTransform Band() => new() { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(0, 1080) };

    // The pivot is in the middle, so that things grow and are mirrored on the spot.
    static RectTransform Hang(Vector2 corner, float x, float y, float width, float height) => new()
    {
        AnchorMin = corner, AnchorMax = corner, SizeDelta = new(width, height),
        AnchoredPosition = new Vector2(x, y) + (new Vector2(0.5f) - corner) * new Vector2(width, height),
    };
}
