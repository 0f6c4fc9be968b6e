namespace Engine;

/// <summary>Shows what hangs below it only where the graphic on its own object is. Masks in masks leave what all of them cover.</summary>
/// <remarks>Each mask marks its shape with one bit of the stencil buffer, so eight can stand in each other.</remarks>
public class Mask : Component
{
    /// <summary>Whether the mask's graphic is drawn too. Its shape is where it is at least half opaque.</summary>
    public bool ShowsGraphic
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Canvases.MarkOrderDirty();
        }
    } = true;

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>A stencil that draws only where so many masks cover the picture.</summary>
    public static Stencil Inside(int depth) => new(StencilTest.Equal, Bits(depth), ReadMask: Bits(depth), WriteMask: 0);

    /// <summary>A stencil that draws everywhere else.</summary>
    internal static Stencil Outside(int depth) => Inside(depth) with { Test = StencilTest.NotEqual };

    /// <summary>Whether the pointer reaches what hangs below at a point of the screen.</summary>
    public virtual bool IsRaycastLocationValid(Vector2 screenPoint) => !IsRunning || RectTransform.ContainsScreenPoint(screenPoint);

    /// <param name="above">The masks that cut this one.</param>
    internal static Material Marking(Material material, int above) => material.With(
        new(above == 0 ? StencilTest.Always : StencilTest.Equal, Bits(above + 1), StencilWrite.Replace, Bits(above), Bits(above + 1)),
        isMark: true);

    internal static Material Clearing(Material material, int above) => material.With(
        new(StencilTest.Always, Bits(above), StencilWrite.Replace, ReadMask: 0, WriteMask: (byte)(1 << above)), isMark: false);

    static byte Bits(int count) => (byte)((1 << count) - 1);

    private protected override void OnEntered()
    {
        RectTransform.mask = this;
        Canvases.MarkOrderDirty();
    }

    private protected override void OnLeft()
    {
        if (RectTransform.mask == this) RectTransform.mask = null;
        Canvases.MarkOrderDirty();
    }
}
