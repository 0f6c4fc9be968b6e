using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>The noise that the shaders make, for what is worked out once instead of in each pixel: 0 to 1 and around one half.</summary>
static class SoftNoise
{
    /// <summary>The period, in cells, of <see cref="Picture"/>.</summary>
    const int period = 8;

    /// <summary>
    /// A picture of noise that repeats after <see cref="period"/> cells. Red has three octaves, for clouds and mist. The other channels
    /// have one octave each: with whole cells, with cells half as wide, and with cells two thirds as wide.
    /// </summary>
    public static Texture Picture { get; } = Paint();

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Texture Paint()
    {
        const int perCell = 16, size = period * perCell;
        var picture = new Texture(size, size) { Name = "Noise", Wrap = TextureWrap.Repeat };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                float u = x / (float)perCell, v = y / (float)perCell;
                var clouds = 0.57f * At(u, v, period) + 0.285f * At(u * 2, v * 2, 2 * period, 1) + 0.145f * At(u * 4, v * 4, 4 * period, 2);
                picture[x, y] = new Colour(clouds, At(u, v, period, 3),
                    At(u * 2, v * 2, 2 * period, 4), At(u * 1.5f, v * 1.5f, period * 3 / 2, 5));
            }
        picture.Changed();
        return picture;
    }

    /// <param name="round">The number of cells after which the noise begins anew. 0: never.</param>
    /// <param name="kind">Each number gives another noise. The shaders' own is 0.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float At(float x, float y, int round = 0, int kind = 0)
    {
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(y);
        float u = Fade(x - column), v = Fade(y - row);
        int nextColumn = column + 1, nextRow = row + 1;
        if (round > 0) (column, row, nextColumn, nextRow) = (column % round, row % round, nextColumn % round, nextRow % round);
        (column, nextColumn) = (column + 1000 * kind, nextColumn + 1000 * kind);
        return Maths.Lerp(Maths.Lerp(Hash(column, row), Hash(nextColumn, row), u),
            Maths.Lerp(Hash(column, nextRow), Hash(nextColumn, nextRow), u), v);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    static float Hash(int x, int y)
    {
        var (a, b) = ((uint)x * 1597334673u, (uint)y * 3812015801u);
        return ((a ^ b) * 1597334673u >> 8) / 16777215f;
    }
}
