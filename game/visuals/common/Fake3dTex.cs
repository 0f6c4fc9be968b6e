namespace Varnhold.Skerrywar;

/// <summary>
/// A grid of colours in space, kept in an ordinary texture for shaders that have no other: each z is a row, in which the
/// cells of one y after the other stand side by side. What is written is seen after <see cref="Upload"/>.
/// </summary>
public sealed class Fake3dTex
{
    readonly TexturePool? pool;
    Texture? held;

    /// <param name="texture">The texture to keep the grid in. Its size and pixels stay.</param>
    public Fake3dTex(Int3 size, Texture texture)
    {
        this.size = size;
        held = texture;
        texture.Filter = TextureFilter.Point;
    }

    public Fake3dTex(Int3 size, Colour colour, TexturePool pool) : this(size, pool.Get(Columns(size), Rows(size), TextureFilter.Point))
    {
        this.pool = pool;
        Fill(colour);
    }

    static int Columns(Int3 size) => Maths.NextPowerOfTwo(size.x * size.y);

    static int Rows(Int3 size) => Maths.NextPowerOfTwo(size.z);

    public Int3 size { get; }

    public Texture texture => held ?? throw new ObjectDisposedException(nameof(Fake3dTex));

    public Colour32[] pixels => texture.Pixels;

    /// <summary>The cell's place among the texture's pixels. The cell must be inside the grid.</summary>
    public int PixelIndex(Int3 cell) => cell.x + cell.y * size.x + cell.z * texture.Width;

    public void SetColor(Int3 cell, Colour colour) => pixels[PixelIndex(cell)] = colour;

    public void AddColor(Int3 cell, Colour colour)
    {
        ref var pixel = ref pixels[PixelIndex(cell)];
        var sum = ((Colour)pixel).Vector + colour.Vector;
        pixel = new Colour(sum.X, sum.Y, sum.Z, sum.W);
    }

    public void LerpColor(Int3 cell, Colour colour, float t)
    {
        ref var pixel = ref pixels[PixelIndex(cell)];
        pixel = Colour.Lerp(pixel, colour, t);
    }

    /// <param name="channel">Red, green, blue and opacity are 0 to 3.</param>
    public void LerpChannel(Int3 cell, int channel, float value, float t)
    {
        ref var pixel = ref pixels[PixelIndex(cell)];
        Colour colour = pixel;
        pixel = colour.SetChannel(channel, Maths.Lerp(colour.GetChannel(channel), value, t));
    }

    /// <summary>Spreads a colour over the cells around a point, which it may lie between.</summary>
    public void SplatColor(Vector3 point, Colour colour)
    {
        for (var corner = 0; corner < 8; corner++)
            if (IsNear(point, corner, out var cell, out var weight)) AddColor(cell, colour * weight);
        Upload();
    }

    /// <summary>Moves a channel of the cells around a point towards a value.</summary>
    public void SplatChannel(Vector3 point, int channel, float value, float amount)
    {
        for (var corner = 0; corner < 8; corner++)
            if (IsNear(point, corner, out var cell, out var weight)) LerpChannel(cell, channel, value, weight * amount);
        Upload();
    }

    /// <summary>One of the eight cells around a point and its share; false beyond the grid.</summary>
    bool IsNear(Vector3 point, int corner, out Int3 cell, out float weight)
    {
        var offset = WorldConstants.cubeCornerCells[corner];
        var lowest = point.FloorToInt();
        var share = VectorUtility.LerpPerComponent(Vector3.One - (point - lowest), point - lowest, offset);
        cell = lowest + offset;
        weight = share.X * share.Y * share.Z;
        return VectorUtility.InBox(Vector3.Zero, size - Vector3.One, cell);
    }

    public void Fill(Colour colour)
    {
        Array.Fill(pixels, colour);
        Upload();
    }

    /// <summary>Lets the shaders see what was written.</summary>
    public void Upload() => texture.Changed();

    /// <summary>Gives texture, grid size and texture size to all shaders under their names. An empty name leaves one out.</summary>
    public void PublishGlobals(string textureName, string sizeName, string texSizeName)
    {
        if (textureName != "") Shader.Globals.Set(textureName, texture);
        if (sizeName != "") Shader.Globals.Set(sizeName, (Vector3)size);
        if (texSizeName != "") Shader.Globals.Set(texSizeName, new Vector2(Columns(size), Rows(size)));
    }

    /// <summary>Gives the texture back to its pool. Nothing can be done with the grid after that.</summary>
    public void Release() => pool?.Release(ref held);
}
