namespace SpriteComposing;

/// <summary>Owns the sheet that composed pictures are kept on, so that many of them are drawn together.</summary>
public sealed class SpriteComposer : Component
{
    /// <summary>Size of the sheet, in pixels.</summary>
    public int width = 2048, height = 2048;

    Sheet? sheet;

    public Texture? texture { get; private set; }

    /// <summary>
    /// Hands the sheet over to the graphics device while nothing moves. That takes longer than a frame; later only what is new goes there.
    /// </summary>
    public void Prepare()
    {
        var corner = new RenderTexture(1, 1);
        new DrawList().Copy(EnsureTexture(), corner).Execute();
        corner.Release();
    }

    /// <summary>Takes a cell for a picture and its margin. Whoever needs it no more gives it back to its sheet.</summary>
    public SheetSlot Reserve(CellRequest request)
    {
        EnsureTexture();
        return new(sheet!, sheet!.Allocate(request));
    }

    /// <summary>Copies what is in the middle of a picture into a cell.</summary>
    public void Store(Rect cell, RenderTexture source)
    {
        var kept = EnsureTexture();
        var painted = source.ReadBack(new((source.Size - cell.Size) / 2, cell.Size));
        for (var y = 0; y < painted.Height; y++)
            for (var x = 0; x < painted.Width; x++) kept[(int)cell.X + x, (int)cell.Y + y] = Clean(painted[x, y]);
        kept.Changed((int)cell.Y, (int)cell.Max.Y);
    }

    /// <summary>Gives a pixel its full colour back: on a clear ground, thin paint comes out dark.</summary>
    static Colour32 Clean(Colour32 pixel)
    {
        return pixel.A is 0 or 255 ? pixel : new(Full(pixel.R), Full(pixel.G), Full(pixel.B), pixel.A);

        byte Full(byte channel) => (byte)Math.Min(255, channel * 255 / pixel.A);
    }

    Texture EnsureTexture()
    {
        if (texture is not null) return texture;
        texture = new(width, height) { Name = "Composed", HasMipmaps = true };
        sheet = new(texture);
        return texture;
    }

    protected override void OnDestroy() => (texture, sheet) = (null, null);
}
