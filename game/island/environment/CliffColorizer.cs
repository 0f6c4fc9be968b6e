namespace Varnhold.Skerrywar;

/// <summary>Gives an island's cliffs their bands. The further on in the campaign a level lies, the darker is its rock.</summary>
public sealed class CliffColorizer : IslandComponent, IIslandAwake, IIslandFirstEnter, IIslandEnter, IIslandDestroyEntered
{
    const int texels = 128, stretches = 10;

    public float lightShade = 0.7f, darkShade = 0.3f;

    /// <summary>Share of the campaign's levels after which cliffs begin to darken, and are all dark.</summary>
    public float darkStart = 0.4f, darkEnd = 0.6f;

    /// <summary>How likely a band is one of dark rock.</summary>
    public float darkProbability { get; private set; }

    /// <summary>The colours of the bands: red is dark rock; green and blue vary.</summary>
    Texture? cliffTex;

    public void OnIslandAwake(Island island)
    {
        var progress = island.levelNode.levelState.index / (float)island.levelNode.campaign!.levels.Count;
        darkProbability = Maths.InverseLerp(darkStart, darkEnd, progress);
    }

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        cliffTex = island.texturePool.Get(1, texels, TextureFilter.Linear);
        FillBands(cliffTex.Pixels, Chance.Main);
        cliffTex.Changed();
        yield return new("Cliff Colorizer");
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        var middle = Maths.Lerp(lightShade, darkShade, darkProbability);
        Shader.Globals.Switch("_CLIFF_MIX", darkProbability is > 0 and < 1);
        Shader.Globals.Set("_CliffParams",
            new Vector4(Maths.Lerp(lightShade, middle, 0.4f), Maths.Lerp(darkShade, middle, 0.4f), darkProbability, middle));
        Shader.Globals.Set("_CliffTex", cliffTex);
        yield return new("CliffColorizer");
    }

    public void OnIslandDestroyEntered(Island island) => island.texturePool.Release(ref cliffTex);

    /// <summary>Fills in ten stretches of bands. Colours change inside a stretch and stay the same around its ends.</summary>
    void FillBands(Span<Colour32> pixels, Chance chance)
    {
        var band = Band(chance);
        for (var i = 0; i < pixels.Length; i++)
        {
            var place = i * stretches / (float)texels;
            if (Math.Abs(place - MathF.Round(place)) > 0.2f && chance.Float() < 0.6f) band = Band(chance);
            pixels[i] = band;
        }
    }

    Colour Band(Chance chance)
    {
        var isDark = chance.Float() < darkProbability;
        return new(isDark ? 1 : 0, chance.Float(), Math.Clamp(2 * darkProbability + chance.Float() - 1, 0, 1));
    }
}
