using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>The pictures of one folder below <c>content/pictures</c>, packed into few textures.</summary>
public sealed class Atlas : IShared
{
    /// <summary>Empty pixels around each picture, so that none shows at the edge of another when drawn smaller.</summary>
    const int Padding = 4;

    /// <summary>The longest side of a page, in pixels at grain 1. Pictures that don't fit go onto another page.</summary>
    const int LargestPage = 2560;

    /// <summary>Where a picture lies on its page, from the upper left and without its padding.</summary>
    readonly record struct Cell(VectorPicture Picture, int X, int Y);

    readonly record struct Page(Texture Texture, int Width, int Height, List<Cell> Cells);

    readonly List<Page> pages = [];
    readonly List<Sprite> sprites = [];

    internal Atlas(string name, IReadOnlyList<VectorPicture> pictures, int grain)
    {
        Name = name;
        if (pictures.Count == 0) return;
        var places = Pack(pictures);
        Draw(grain);
        foreach (var (page, cell) in places) sprites.Add(MakeSprite(pages[page], cell));
    }

    /// <summary>The folder's path below <c>content/pictures</c>.</summary>
    public string Name { get; }

    /// <summary>The folder's pictures, in the alphabetical order of their files.</summary>
    public IReadOnlyList<Sprite> Sprites => sprites;

    internal IEnumerable<Texture> Sheets => pages.Select(static page => page.Texture);

    /// <summary>
    /// Paints all pages anew, with <paramref name="grain"/> pixels for each one of the files. The sprites stay as they are.
    /// </summary>
    internal void Draw(int grain)
    {
        foreach (var page in pages) Draw(page, grain);
    }

    /// <summary>Packs pictures into rows of falling height, on pages about as wide as high.</summary>
    (int Page, Cell Cell)[] Pack(IReadOnlyList<VectorPicture> pictures)
    {
        var area = pictures.Sum(p => (p.Width + 2f * Padding) * (p.Height + 2f * Padding));
        var wanted = (int)Math.Min(MathF.Sqrt(area) * 1.1f, LargestPage);
        var widest = Math.Max(wanted, pictures.Max(p => p.Width) + 2 * Padding);
        var places = new (int, Cell)[pictures.Count];
        var cells = new List<Cell>();
        int x = 0, y = 0, row = 0, width = 0;
        foreach (var i in Enumerable.Range(0, pictures.Count).OrderByDescending(i => pictures[i].Height))
        {
            var picture = pictures[i];
            var (cellWidth, cellHeight) = (picture.Width + 2 * Padding, picture.Height + 2 * Padding);
            if (x + cellWidth > widest) (x, y, row) = (0, y + row, 0);
            if (y + cellHeight > LargestPage && y > 0) FinishPage();
            var cell = new Cell(picture, x + Padding, y + Padding);
            cells.Add(cell);
            places[i] = (pages.Count, cell);
            x += cellWidth;
            row = Math.Max(row, cellHeight);
            width = Math.Max(width, x);
        }
        FinishPage();
        return places;

        void FinishPage()
        {
            pages.Add(new(new(0, 0) { Name = Name, HasMipmaps = true }, width, y + row, cells));
            cells = [];
            x = y = row = width = 0;
        }
    }

    static void Draw(Page page, int grain)
    {
        using var plain = PaintedPicture.Paint(page.Width * grain, page.Height * grain, grain, canvas =>
        {
            foreach (var cell in page.Cells)
            {
                canvas.Save();
                canvas.Translate(cell.X, cell.Y);
                canvas.ClipRect(new(0, 0, cell.Picture.Width, cell.Picture.Height));
                cell.Picture.Paint(canvas);
                canvas.Restore();
            }
        });
        foreach (var cell in page.Cells)
            PixelEdges.Seal(MemoryMarshal.Cast<byte, Colour32>(plain.GetPixelSpan()), plain.Width,
                cell.X * grain, cell.Y * grain, cell.Picture.Width * grain, cell.Picture.Height * grain, Padding * grain);
        page.Texture.Take(plain);
    }

    static Sprite MakeSprite(Page page, Cell cell)
    {
        var picture = cell.Picture;
        var area = new Rect(cell.X, page.Height - cell.Y - picture.Height, picture.Width, picture.Height);
        var size = new Vector2(page.Width, page.Height);
        var sprite = new Sprite(page.Texture, area, picture.Pivot, picture.PixelsPerUnit, picture.Border)
        {
            Name = picture.Name, UvArea = new(area.Min / size, area.Size / size),
        };
        if (picture.HasTightMesh) sprite.Mesh = SpriteOutline.Trace(sprite);
        return sprite;
    }

    public override string ToString() => $"Atlas {Name}";
}
