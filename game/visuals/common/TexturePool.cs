namespace Varnhold.Skerrywar;

/// <summary>Textures that are made while playing and used again, so that no island leaves any behind.</summary>
public sealed class TexturePool
{
    readonly List<Texture> pool = [];

    /// <summary>A texture with any pixels in it: the last returned one of that size, or the oldest one made to fit.</summary>
    public Texture Get(int width, int height, TextureFilter filter)
    {
        var place = pool.FindLastIndex(t => t.Width == width && t.Height == height);
        if (place < 0 && pool.Count == 0) return new(width, height) { Filter = filter };

        var texture = pool[Math.Max(place, 0)];
        pool.Remove(texture);
        if (place < 0) texture.Resize(width, height);
        (texture.Filter, texture.Wrap) = (filter, TextureWrap.Clamp);
        return texture;
    }

    /// <summary>Takes a texture back, and away from whoever had it.</summary>
    public void Release(ref Texture? texture)
    {
        if (texture is not null) pool.Add(texture);
        texture = null;
    }

    public void Clear() => pool.Clear();
}
