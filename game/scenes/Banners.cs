namespace Varnhold.Skerrywar;

/// <summary>The colours that squads wear.</summary>
static class Banners
{
    const int side = 256, cell = 64;

    static readonly Texture sheet = new(side, side) { Name = "Cloth", Filter = TextureFilter.Point };
    static readonly Dictionary<(Colour, Colour), Sprite> parts = [];

    /// <summary>A cell of the sheet from which the pictures of soldiers take the colours of their clothes: light and shade, side by side.</summary>
    public static Sprite Part(Colour light, Colour shade)
    {
        if (parts.TryGetValue((light, shade), out var known)) return known;
        var (row, column) = Math.DivRem(parts.Count, side / cell);
        for (var y = 0; y < cell; y++)
            for (var x = 0; x < cell; x++) sheet[column * cell + x, row * cell + y] = x < cell / 4 ? light : shade;
        sheet.Changed();
        return parts[(light, shade)] = new(sheet, new(column * cell, row * cell, cell, cell), new(0.5f));
    }
}
