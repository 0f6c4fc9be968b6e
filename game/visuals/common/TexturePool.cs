namespace Varnhold.Skerrywar;

/// <summary>Textures that are made while playing and used again, so that no island leaves any behind. Workers may take some too.</summary>
public sealed class TexturePool
{
    readonly List<Texture> pool = [];

    /// <summary>A texture with any pixels in it: the last one of that size that came back, or else the oldest one, made to fit.</summary>
    public Texture Get(int width, int height, TextureFilter filter)
    {
        if (Take(width, height) is not { } texture) return new(width, height) { Filter = filter };
        if ((texture.Width, texture.Height) != (width, height)) texture.Resize(width, height);
        (texture.Filter, texture.Wrap, texture.IsOnlyShown) = (filter, TextureWrap.Clamp, false);
        return texture;
    }

    Texture? Take(int width, int height)
    {
        lock (pool)
        {
            if (pool.Count == 0) return null;
            var place = Math.Max(0, pool.FindLastIndex(t => t.Width == width && t.Height == height));
            var texture = pool[place];
            pool.RemoveAt(place);
            return texture;
        }
    }

    /// <summary>Takes a texture back and clears the owner's reference to it.</summary>
    public void Release(ref Texture? texture)
    {
        if (texture is not null)
            lock (pool) pool.Add(texture);
        texture = null;
    }

    public void Clear()
    {
        lock (pool) pool.Clear();
    }
}
