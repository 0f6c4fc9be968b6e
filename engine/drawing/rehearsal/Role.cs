namespace Engine;

/// <summary>
/// A material as it would be drawn now, in a form that no other thread changes. Instead of its pictures it has small ones that are read in
/// the same way, since drivers make something of their own for each way.
/// </summary>
sealed class Role
{
    static readonly int mainTexture = Shader.Id("_MainTex");

    /// <summary>Most things show a picture from a sheet.</summary>
    static readonly Texture sheet = new(6, 6) { HasMipmaps = true };

    int begun;

    /// <param name="properties">What the renderer adds to the material.</param>
    public Role(Material material, PropertyBlock? properties = null)
    {
        var source = ShaderSource.Of(material.Shader);
        var keywords = source.Matching(material.Keywords, Shader.Globals.Keywords);
        Material = new(material.Shader, material.Name, isKnown: false) { Queue = material.Queue, Stencil = material.Stencil };
        foreach (var keyword in keywords) Material.Switch(keyword);
        Look = $"{material.Shader.Name} {string.Join(' ', keywords)}";
        foreach (var id in source.Pictures)
        {
            var own = properties?.GetTexture(id) ?? material.GetTexture(id);
            var picture = own ?? Shader.Globals.GetTexture(id) ?? (id == mainTexture ? sheet : Texture.White);
            // A single pixel is read in another way, too. Where there is none of its own yet, a larger picture will come.
            var (width, height) = own is { Width: 1, Height: 1 } ? (1, 1) : (Side(picture.Width), Side(picture.Height));
            Material.Set(id, new Texture(width, height) { Filter = picture.Filter, Wrap = picture.Wrap, HasMipmaps = picture.HasMipmaps });
            Look += $" {width} {height} {picture.Filter} {picture.Wrap} {picture.HasMipmaps}";
        }

        // Powers of two are read in another way.
        static int Side(int length) => int.IsPow2(length) ? 8 : 6;
    }

    public Material Material { get; }

    /// <summary>The same for all that make no difference to the driver.</summary>
    public string Look { get; }

    public Understudies.Turn Turn { get; set; }

    /// <summary>How long the first who drew it took.</summary>
    public double Seconds { get; set; }

    /// <summary>False if another understudy has begun already.</summary>
    public bool Begin() => Interlocked.Exchange(ref begun, 1) == 0;
}
