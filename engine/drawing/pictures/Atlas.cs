using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The pictures of one folder below <c>content/pictures</c>, packed into few textures.</summary>
public sealed class Atlas : IShared
{
    /// <summary>Empty pixels around each picture, so that none shows at the edge of another when drawn smaller.</summary>
    const int Padding = 4;

    /// <summary>The longest side of a page, in pixels at grain 1. Pictures that don't fit go onto another page.</summary>
    const int LargestPage = 2560;

    /// <summary>
    /// Where a picture lies on its page, at grain 1, from the upper left and without its padding; and what its sprite needs besides.
    /// </summary>
    readonly record struct Cell(
        int Page, int X, int Y, int Width, int Height, Vector2 Pivot, float PixelsPerUnit, Border Border, bool HasTightMesh);

    static readonly MadeFiles made = new("Pictures");

    readonly string[] files;
    readonly List<Texture> pages = [];
    Cell[] cells = [];
    string[] names = [];
    int grain;

    /// <param name="files">Drawings, by their paths below <c>content/</c>.</param>
    internal Atlas(string name, IEnumerable<string> files, int grain)
        : this([.. files], grain)
    {
        Name = name;
        foreach (var page in pages) page.Name = name;
        Sprites = [.. cells.Select((cell, i) => MakeSprite(cell, names[i], grain))];
    }

    /// <summary>Makes the pages alone.</summary>
    Atlas(string[] files, int grain)
    {
        this.files = files;
        Draw(grain);
    }

    /// <summary>The folder's path below <c>content/pictures</c>.</summary>
    public string Name { get; } = "";

    /// <summary>The folder's pictures, in the alphabetical order of their files.</summary>
    public IReadOnlyList<Sprite> Sprites { get; } = [];

    internal IEnumerable<Texture> Sheets => pages;

    /// <summary>
    /// Fills all pages anew, with <paramref name="grain"/> pixels for each one of the files. The sprites stay as they are.
    /// </summary>
    internal void Draw(int grain)
    {
        this.grain = grain;
        if (files.Length == 0) return;
        var isKept = made.Load(OriginOf(files, grain), Read, writer =>
        {
            var pictures = files.AsParallel().AsOrdered().SelectMany(VectorPicture.Load).ToArray();
            names = Array.ConvertAll(pictures, static picture => picture.Name);
            Pack(pictures);
            for (var page = 0; page < pages.Count; page++) Paint(page, pictures, grain);
            Write(writer);
            return !pictures.Any(static picture => picture.IsMissing);    // what is wrong with a file is told at each start
        });
        for (var i = 0; i < pages.Count; i++)
        {
            var page = i;
            pages[i].ReadAgain = isKept ? () => new Atlas(files, grain).pages[page].Pixels : null;
        }
    }

    /// <summary>The most pixels of a file that stand for a unit of the world.</summary>
    internal float FinestUnit => cells.Max(static cell => cell.PixelsPerUnit);

    /// <summary>Lets the device do with half the size if that is fine enough.</summary>
    /// <param name="pixels">How many pixels of a file fall on one of the screen, at least.</param>
    /// <param name="enough">How many pixels of a sheet should do so.</param>
    internal void Fit(float pixels, float enough)
    {
        foreach (var page in pages) page.IsHalved = pixels * grain / 2 >= enough;
    }

    static string OriginOf(IEnumerable<string> files, int grain) => $"{grain} {string.Concat(files.Select(VectorPicture.OriginOf))}";

    /// <summary>Makes the pages for a later start, unless they are there already.</summary>
    internal static void Make(IEnumerable<string> files, int grain)
    {
        if (!made.Has(OriginOf(files, grain))) _ = new Atlas([.. files], grain);
    }

    void Read(BinaryReader reader)
    {
        cells = new Cell[reader.ReadInt32()];
        reader.ReadExactly(MemoryMarshal.AsBytes(cells.AsSpan()));
        names = [.. cells.Select(_ => reader.ReadString())];
        for (var page = 0; page <= cells.Max(static cell => cell.Page); page++) PageAt(page).Read(reader);
    }

    void Write(BinaryWriter writer)
    {
        writer.Write(cells.Length);
        writer.Write(MemoryMarshal.AsBytes(cells.AsSpan()));
        foreach (var name in names) writer.Write(name);
        foreach (var page in pages) page.Write(writer);
    }

    Texture PageAt(int number)
    {
        if (number == pages.Count) pages.Add(new(0, 0) { HasMipmaps = true });
        return pages[number];
    }

    /// <summary>Packs pictures into rows of falling height, on pages about as wide as high.</summary>
    void Pack(VectorPicture[] pictures)
    {
        var area = pictures.Sum(p => (p.Width + 2f * Padding) * (p.Height + 2f * Padding));
        var wanted = (int)Math.Min(MathF.Sqrt(area) * 1.1f, LargestPage);
        var widest = Math.Max(wanted, pictures.Max(p => p.Width) + 2 * Padding);
        cells = new Cell[pictures.Length];
        int page = 0, x = 0, y = 0, row = 0, width = 0;
        foreach (var i in Enumerable.Range(0, pictures.Length).OrderByDescending(i => pictures[i].Height))
        {
            var picture = pictures[i];
            var (cellWidth, cellHeight) = (picture.Width + 2 * Padding, picture.Height + 2 * Padding);
            if (x + cellWidth > widest) (x, y, row) = (0, y + row, 0);
            if (y + cellHeight > LargestPage && y > 0) FinishPage();
            cells[i] = new(page, x + Padding, y + Padding, picture.Width, picture.Height,
                picture.Pivot, picture.PixelsPerUnit, picture.Border, picture.HasTightMesh);
            x += cellWidth;
            row = Math.Max(row, cellHeight);
            width = Math.Max(width, x);
        }
        FinishPage();

        void FinishPage()
        {
            PageAt(page++).Resize(Side(width), Side(y + row));
            x = y = row = width = 0;
        }

        // Halves are exact for the sizes at which pictures are seen. Powers of two are left out, since drivers read them in another way,
        // for which they would have to make each shader once more.
        static int Side(int least)
        {
            const int step = 16;
            var side = (least + step - 1) / step * step;
            return int.IsPow2(side) ? side + step : side;
        }
    }

    void Paint(int page, VectorPicture[] pictures, int grain)
    {
        var texture = pages[page];
        using var plain = PaintedPicture.Paint(texture.Width * grain, texture.Height * grain, grain, canvas =>
        {
            for (var i = 0; i < cells.Length; i++)
            {
                var cell = cells[i];
                if (cell.Page != page) continue;
                canvas.Save();
                canvas.Translate(cell.X, cell.Y);
                canvas.ClipRect(new(0, 0, cell.Width, cell.Height));
                pictures[i].Paint(canvas);
                canvas.Restore();
            }
        });
        foreach (var cell in cells)
            if (cell.Page == page)
                PixelEdges.Seal(MemoryMarshal.Cast<byte, Colour32>(plain.GetPixelSpan()), plain.Width,
                    cell.X * grain, cell.Y * grain, cell.Width * grain, cell.Height * grain, Padding * grain);
        texture.Take(plain);
    }

    Sprite MakeSprite(Cell cell, string name, int grain)
    {
        var page = pages[cell.Page];
        var size = page.Size / grain;
        var area = new Rect(cell.X, size.Y - cell.Y - cell.Height, cell.Width, cell.Height);
        var sprite = new Sprite(page, area, cell.Pivot, cell.PixelsPerUnit, cell.Border)
        {
            Name = name, UvArea = new(area.Min / size, area.Size / size),
        };
        if (cell.HasTightMesh) sprite.Mesh = SpriteOutline.Trace(sprite);
        return sprite;
    }

    public override string ToString() => $"Atlas {Name}";
}
