namespace Varnhold.Skerrywar;

/// <summary>Paints the mouse pointer at the start of the program and shows it once it is done. Until then there is the system's own.</summary>
sealed class PointerPicture : Component
{
    /// <summary>In pixels of the file, from the upper left.</summary>
    static readonly Vector2 tip = new(2.5f);

    /// <summary>Screens higher than this have finer pixels, of which the pointer needs more.</summary>
    const float plainHeight = 1440;

    readonly float scale = Math.Max(1, Screen.Height / plainHeight);
    readonly Task<Texture> painting;

    public PointerPicture() => painting = Workers.Run(() => PaintedPicture.Load("pictures/cursors/pointer.svg", scale));

    protected override void OnUpdate()
    {
        if (!painting.IsCompleted) return;
        Object.Destroy();
        var cursor = CursorWrapper.Instance;
        (cursor.defaultCursor, cursor.defaultHotspot) = (painting.Result, tip * scale);
        CursorWrapper.SetCursor(null, default);
    }
}
