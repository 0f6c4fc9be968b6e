namespace Varnhold.Skerrywar;

/// <summary>
/// Materials as things on islands and the chart will have them: those that are first made there, or that bring along pictures which are read
/// in a way of their own. The graphics device gets ready for all materials that there are.
/// </summary>
static class ExampleMaterials
{
    /// <summary>Nothing else holds them, and materials that nobody holds are forgotten.</summary>
    static Material[] all = [];

    public static void Make()
    {
        const string picture = "_MainTex", clothes = "_PartTex", ground = "_GroundTex";
        Texture cloth = new(8, 8) { Filter = TextureFilter.Point }, composed = new(8, 8) { HasMipmaps = true },
            flag = new(6, 8) { HasMipmaps = true }, map = new(6, 6);
        all =
        [
            Example("land", "_TURF"), Example("land", "_BARE"), Example("glow"), Example("wind-smoke"),
            Example("tree").With(picture, new Texture(8, 8)), Example("tree").With(picture, new Texture(6, 8)),
            Example("flag").With(picture, flag).With(ground, map),
            Example("figure").With(clothes, Texture.White).With(ground, map),
            Example("figure").With(clothes, cloth).With(ground, map), Example("figure").With(clothes, composed).With(ground, map),
            Example("figure", "_LYING_ON").With(clothes, cloth).With(ground, map),
            Example("figure", "_LYING_ON").With(clothes, composed).With(ground, map),
            Example("chart-clouds").With(picture, new Texture(8, 8)), Example("chart-fog").With(picture, Texture.White).With(ground, map),
            Example("chart-island").With(picture, map),
        ];

        static Material Example(string shader, params ReadOnlySpan<string> keywords)
        {
            var material = new Material(Shader.Named(shader), "Example");
            foreach (var keyword in keywords) material.Switch(keyword);
            return material;
        }
    }
}
