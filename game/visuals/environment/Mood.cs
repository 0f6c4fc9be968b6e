namespace Varnhold.Skerrywar;

/// <summary>The light and the colours of an hour and a season. Everything in the world is drawn in those of one mood.</summary>
public sealed record Mood : IShared
{
    public required Colour Sea { get; init; }
    public required Colour MirroredSky { get; init; }
    public required Colour Foam { get; init; }

    /// <summary>Fog and sky are one: this colour at the upper edge of the picture, another at the lower, and a glow where the sun is.</summary>
    public required Colour FogTop { get; init; }
    public required Colour FogBottom { get; init; }
    public required Colour FogGlow { get; init; }

    /// <summary>Times its strength.</summary>
    public required Colour Sun { get; init; }

    /// <summary>The light of the air, on what faces up and down, and what is left of it in corners.</summary>
    public required Colour AmbientUp { get; init; }
    public required Colour AmbientDown { get; init; }
    public required Colour AmbientCorner { get; init; }

    public required Colour Grass { get; init; }
    public required Colour WarmGrass { get; init; }
    public required Colour CoolGrass { get; init; }
    public required Colour GrassRim { get; init; }
    public required Colour GrassSide { get; init; }
    public required Colour Soil { get; init; }

    public required Colour Path { get; init; }
    public required Colour Step { get; init; }
    public required Colour Sand { get; init; }
    public required Colour WetSand { get; init; }

    /// <summary>The sea where one can see its ground.</summary>
    public required Colour Shallow { get; init; }

    /// <summary>Light, middle, dark, and wet at the foot.</summary>
    public required Colour[] Cliff { get; init; }

    /// <summary>The leaf pads of pines from below and from above.</summary>
    public required Colour PadBelow { get; init; }
    public required Colour PadAbove { get; init; }

    /// <summary>It covers turf and trees, and nothing flowers.</summary>
    public bool HasSnow { get; init; }

    /// <summary>How far the light of windows reaches: not at all by day, 1 at night.</summary>
    public float Lamps { get; init; }

    public required Vector3 TowardsSun { get; init; }

    /// <summary>Which way the camera looks at first, in degrees: the sun stands well to it.</summary>
    public required float FirstYaw { get; init; }

    public static Mood Morning { get; } = new()
    {
        Sea = Colour.Hex("183a48"), MirroredSky = Colour.Hex("537e89"), Foam = Colour.Hex("f4f3e6"),
        FogTop = Colour.Hex("e7d3c2"), FogBottom = Colour.Hex("a2bfca"), FogGlow = Colour.Hex("ffe7bf"),
        Sun = Colour.Hex("ffd698"), AmbientUp = Colour.Hex("8893a8"), AmbientDown = Colour.Hex("6d6f89"), AmbientCorner = Colour.Hex("5f668f"),
        Grass = Colour.Hex("9ab06e"), WarmGrass = Colour.Hex("b2b677"), CoolGrass = Colour.Hex("86a56e"), GrassRim = Colour.Hex("cdd380"), GrassSide = Colour.Hex("75804f"), Soil = Colour.Hex("7c6658"),
        Path = Colour.Hex("d0bd8d"), Step = Colour.Hex("b59f74"), Sand = Colour.Hex("ead7a6"), WetSand = Colour.Hex("b59f78"), Shallow = Colour.Hex("579a92"),
        Cliff = [Colour.Hex("d6c7b8"), Colour.Hex("bdaeab"), Colour.Hex("a497a0"), Colour.Hex("5d6a74")],
        PadBelow = Colour.Hex("3f6a62"), PadAbove = Colour.Hex("7c9f6c"),
        TowardsSun = new(-0.84f, 0.53f, 0.11f), FirstYaw = 35,
    };

    public static Mood Dusk { get; } = new()
    {
        Sea = Colour.Hex("20304a"), MirroredSky = Colour.Hex("6a6f92"), Foam = Colour.Hex("d9d3dc"),
        FogTop = Colour.Hex("a98a9c"), FogBottom = Colour.Hex("56648a"), FogGlow = Colour.Hex("ffb27a"),
        Sun = Colour.Hex("ffa066"), AmbientUp = Colour.Hex("8889b4"), AmbientDown = Colour.Hex("625f8b"), AmbientCorner = Colour.Hex("55548a"),
        Grass = Colour.Hex("93ab78"), WarmGrass = Colour.Hex("b0ab78"), CoolGrass = Colour.Hex("7b9c80"), GrassRim = Colour.Hex("d6c592"), GrassSide = Colour.Hex("6c7c66"), Soil = Colour.Hex("745f5a"),
        Path = Colour.Hex("d0b995"), Step = Colour.Hex("bba88d"), Sand = Colour.Hex("f3dfbd"), WetSand = Colour.Hex("b59f90"), Shallow = Colour.Hex("5c7a90"),
        Cliff = [Colour.Hex("d6c7b8"), Colour.Hex("bdaeab"), Colour.Hex("a497a0"), Colour.Hex("5d6a74")],
        PadBelow = Colour.Hex("37585e"), PadAbove = Colour.Hex("667f68"),
        Lamps = 0.5f, TowardsSun = new(-0.87f, 0.44f, 0.21f), FirstYaw = 35,
    };

    public static Mood Winter { get; } = new()
    {
        Sea = Colour.Hex("24475e"), MirroredSky = Colour.Hex("86a6bc"), Foam = Colour.Hex("f7fafc"),
        FogTop = Colour.Hex("f0dcd2"), FogBottom = Colour.Hex("b3c9dc"), FogGlow = Colour.Hex("fff0d6"),
        Sun = Colour.Hex("ffd8a4") * 1.16f, AmbientUp = Colour.Hex("7c90b6"), AmbientDown = Colour.Hex("68769a"), AmbientCorner = Colour.Hex("7088cc"),
        Grass = Colour.Hex("eef1f5"), WarmGrass = Colour.Hex("eef1f5"), CoolGrass = Colour.Hex("e6ebf3"), GrassRim = Colour.Hex("eef1f5"), GrassSide = Colour.Hex("8f8a72"), Soil = Colour.Hex("75655e"),
        Path = Colour.Hex("d8d2cc"), Step = Colour.Hex("c4bcb2"), Sand = Colour.Hex("e6e0d6"), WetSand = Colour.Hex("a8a49c"), Shallow = Colour.Hex("7fa9b8"),
        Cliff = [Colour.Hex("c4bfc4"), Colour.Hex("a9a6b2"), Colour.Hex("9091a2"), Colour.Hex("566678")],
        PadBelow = Colour.Hex("3c6268"), PadAbove = Colour.Hex("eef1f5"),
        HasSnow = true, Lamps = 0.1f, TowardsSun = new(0.66f, 0.39f, -0.65f), FirstYaw = 35,
    };

    public static Mood Noon { get; } = new()
    {
        Sea = Colour.Hex("124656"), MirroredSky = Colour.Hex("5f9aa8"), Foam = Colour.Hex("fbfaf0"),
        FogTop = Colour.Hex("d5e6e6"), FogBottom = Colour.Hex("93c0cf"), FogGlow = Colour.Hex("fff6da"),
        Sun = Colour.Hex("fff0cc") * 0.74f, AmbientUp = Colour.Hex("8ba0b6"), AmbientDown = Colour.Hex("66788c"), AmbientCorner = Colour.Hex("5a7a94"),
        Grass = Colour.Hex("8aa765"), WarmGrass = Colour.Hex("aab16f"), CoolGrass = Colour.Hex("729a69"), GrassRim = Colour.Hex("c2ce78"), GrassSide = Colour.Hex("6c7c4a"), Soil = Colour.Hex("7a6350"),
        Path = Colour.Hex("d2bf90"), Step = Colour.Hex("bba67a"), Sand = Colour.Hex("e6d5a8"), WetSand = Colour.Hex("bca77c"), Shallow = Colour.Hex("4fb0a2"),
        Cliff = [Colour.Hex("d8ccbc"), Colour.Hex("beb2ab"), Colour.Hex("a29aa0"), Colour.Hex("587078")],
        PadBelow = Colour.Hex("35655a"), PadAbove = Colour.Hex("709c5c"),
        TowardsSun = new(-0.56f, 0.78f, 0.05f), FirstYaw = 35,
    };

    /// <summary>The moon stands where the sun was, and all that is warm is behind windows.</summary>
    public static Mood Night { get; } = new()
    {
        Sea = Colour.Hex("0f1d36"), MirroredSky = Colour.Hex("33456c"), Foam = Colour.Hex("9db0cf"),
        FogTop = Colour.Hex("3a4a72"), FogBottom = Colour.Hex("202d4e"), FogGlow = Colour.Hex("8394bd"),
        Sun = Colour.Hex("93aee0") * 0.62f, AmbientUp = Colour.Hex("4a5a88"), AmbientDown = Colour.Hex("353f68"), AmbientCorner = Colour.Hex("4a4f86"),
        Grass = Colour.Hex("8ca47a"), WarmGrass = Colour.Hex("9fa67e"), CoolGrass = Colour.Hex("769a84"), GrassRim = Colour.Hex("c2cfa8"), GrassSide = Colour.Hex("6c7a60"), Soil = Colour.Hex("70605c"),
        Path = Colour.Hex("c9bb98"), Step = Colour.Hex("b0a286"), Sand = Colour.Hex("e2d3b0"), WetSand = Colour.Hex("a89a86"), Shallow = Colour.Hex("35587a"),
        Cliff = [Colour.Hex("d2c8bf"), Colour.Hex("b8adb0"), Colour.Hex("9d94a4"), Colour.Hex("55627a")],
        PadBelow = Colour.Hex("35585e"), PadAbove = Colour.Hex("6a8a74"),
        Lamps = 1, TowardsSun = new(-0.8f, 0.58f, 0.16f), FirstYaw = 35,
    };

    /// <summary>Wet ground under a sky that is still to come: the clouds themselves are the weather's.</summary>
    public static Mood Rain { get; } = Morning with
    {
        Sea = Colour.Hex("1d3a46"),
        Shallow = Colour.Hex("56827f"),
        Sun = Colour.Hex("ffe2b4") * 0.95f,
        Grass = Colour.Hex("7f9f62"),
        WarmGrass = Colour.Hex("9aa468"),
        CoolGrass = Colour.Hex("6c9468"),
        GrassRim = Colour.Hex("b6c68c"),
        GrassSide = Colour.Hex("627046"),
        Soil = Colour.Hex("655246"),
        Path = Colour.Hex("b3a075"),
        Step = Colour.Hex("a08c68"),
        Sand = Colour.Hex("cdb98c"),
        WetSand = Colour.Hex("a08c6c"),
    };

    /// <summary>Of a sky without a gap.</summary>
    public Colour Cloud
    {
        get
        {
            var open = Colour.Lerp(FogTop, FogBottom, 0.5f);
            var grey = (open.R + open.G + open.B) / 3;
            return Colour.Lerp(open, new(grey * 0.95f, grey, grey * 1.04f), 0.75f) * new Colour(0.86f, 0.86f, 0.86f);
        }
    }

    /// <summary>Lets all shaders know.</summary>
    /// <param name="clouds">The share of the sky that they cover. They take the sun away and spread its light evenly.</param>
    public void Apply(float clouds = 0)
    {
        clouds *= clouds;    // the first ones pass beside the sun
        var values = Shader.Globals;
        values.Set("_SeaColour", Sea);
        values.Set("_MirroredSky", Colour.Lerp(MirroredSky, Cloud, 0.55f * clouds));
        values.Set("_Foam", Foam);
        values.Set("_FogTop", Colour.Lerp(FogTop, Cloud, 0.9f * clouds));
        values.Set("_FogBottom", Colour.Lerp(FogBottom, Cloud * new Colour(0.93f, 0.94f, 0.96f), 0.8f * clouds));
        values.Set("_FogGlow", Colour.Lerp(FogGlow, Cloud * new Colour(1.06f, 1.05f, 1.04f), 0.9f * clouds));
        values.Set("_SunColour", Sun * (1 - 0.82f * clouds));
        values.Set("_AmbientUp", Colour.Lerp(AmbientUp, Cloud, 0.8f * clouds));
        values.Set("_AmbientDown", Colour.Lerp(AmbientDown, Cloud * new Colour(0.86f, 0.88f, 0.93f), 0.6f * clouds));
        values.Set("_AmbientCorner", AmbientCorner);
        values.Set("_Lamps", Math.Max(Lamps, 0.4f * clouds));
        values.Set("_SunDirection", TowardsSun.Normalised());
        values.Set("_Shallow", Shallow);
        values.Set("_SnowCover", HasSnow ? 1f : 0);
        values.Set("_PadBelow", PadBelow);
        values.Set("_PadAbove", PadAbove);
        values.Set("_Swatches", Swatches.Of(this));
    }
}
