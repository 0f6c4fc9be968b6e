namespace Varnhold;

/// <summary>What a piece of surface is made of. Its colour belongs to the season.</summary>
enum Swatch
{
    Grass, WarmGrass, CoolGrass, Rim, Turf, Soil, Path, Step,
    LightCliff, Cliff, DarkCliff, WetCliff, Stone, Sand, WetSand, Water, Foam,
    Wall, Wood, DarkWood, Roof, DarkRoof, Window, Dark, Flower, Banner,
}

static class Swatches
{
    /// <summary>The colours of a spring morning.</summary>
    static readonly Engine.Colour[] spring = [.. new[]
    {
        "9ab06e", "b2b677", "82a476", "cdd39c", "75804f", "7c6658", "d0bd8d", "b59f74",
        "d6c7b8", "bdaeab", "a497a0", "5d6a74", "d6cfc1", "ead7a6", "b59f78", "579a92", "f4f3e6",
        "e4d9c4", "8a6548", "54403a", "a8704f", "865342", "ffd37a", "2c2a36", "fbf6e4", "e4572e",
    }.Select(hex => Engine.Colour.Hex(hex))];

    public static Engine.Colour Colour(this Swatch swatch) => spring[(int)swatch];

    static readonly Texture palette = new(spring.Length, 1) { Name = "Swatches", Filter = TextureFilter.Point };

    /// <summary>
    /// The colours of a season and an hour, a pixel each. There is one such texture: it shows the last mood that was asked
    /// for.
    /// </summary>
    public static Texture Of(Mood mood)
    {
        for (var i = 0; i < spring.Length; i++) palette.Pixels[i] = ((Swatch)i).ColourIn(mood);
        palette.Changed();
        return palette;
    }

    static Engine.Colour ColourIn(this Swatch swatch, Mood mood) => swatch switch
    {
        Swatch.Grass => mood.Grass,
        Swatch.WarmGrass => mood.WarmGrass,
        Swatch.CoolGrass => mood.CoolGrass,
        Swatch.Rim => mood.GrassRim,
        Swatch.Turf => mood.GrassSide,
        Swatch.Soil => mood.Soil,
        Swatch.Path => mood.Path,
        Swatch.Step => mood.Step,
        Swatch.LightCliff => mood.Cliff[0],
        Swatch.Cliff => mood.Cliff[1],
        Swatch.DarkCliff => mood.Cliff[2],
        Swatch.WetCliff => mood.Cliff[3],
        Swatch.Sand => mood.Sand,
        Swatch.WetSand => mood.WetSand,
        Swatch.Water => mood.Shallow,
        Swatch.Foam => mood.Foam,
        _ => swatch.Colour(),
    };
}
