namespace Varnhold.Skerrywar;

/// <summary>Paints the mouse pointer at the start of the program. Until that is done, the system's own pointer is seen.</summary>
public sealed class PointerPicture : Component
{
    /// <summary>Place of the pointer's tip in pixels of the file, from the upper left.</summary>
    static readonly Vector2 tip = new(2.5f);

    /// <summary>Screens higher than this have finer pixels, so the pointer is painted with more of them.</summary>
    const float plainHeight = 1440;

    readonly float scale = Math.Max(1, Screen.Height / plainHeight);
    readonly Task<Texture> painting;

    public PointerPicture() => painting = Workers.Run(() => Paint(scale));

    static Texture Paint(float scale) => PaintedPicture.Load("pictures/cursors/pointer.svg", scale);

    /// <summary>Paints the pointer for most screens, so that each start only reads it.</summary>
    public static void Make() => Paint(1);

    protected override void OnUpdate()
    {
        if (!painting.IsCompleted) return;
        Object.Destroy();
        var cursor = CursorWrapper.Instance;
        (cursor.defaultCursor, cursor.defaultHotspot) = (painting.Result, tip * scale);
        CursorWrapper.SetCursor(null, default);
    }
}
