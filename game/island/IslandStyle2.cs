namespace Varnhold.Skerrywar;

/// <summary>A colour of the islands that changes over the year. Shaders find its present one, and the whole year as a texture.</summary>
public sealed class IslandStyle2 : Component
{
    const int width = 64;

    /// <summary>The names that shaders have for the colours.</summary>
    public string texId = "", colorId = "";

    public Gradient gradient = new();

    Texture? tex;

    /// <param name="year">0 to 1, from one winter to the next.</param>
    public void Apply(float year)
    {
        Shader.Globals.Set(colorId, gradient.At(year));
        Shader.Globals.Set(texId, tex ??= Bake());
    }

    Texture Bake()
    {
        var baked = new Texture(width, 2) { Name = texId };
        for (var i = 0; i < baked.Pixels.Length; i++) baked.Pixels[i] = gradient.At(i % width / (float)width);
        baked.Changed();
        return baked;
    }
}
