namespace Varnhold.Skerrywar;

/// <summary>The light and the colours of an hour and a season. Everything in the world is drawn in those of one mood.</summary>
public sealed record Mood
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

    public required Vector3 TowardsSun { get; init; }

    /// <summary>Which way the camera looks at first, in degrees: the sun stands well to it.</summary>
    public required float FirstYaw { get; init; }

    public static Mood Morning { get; } = new()
    {
        Sea = Colour.Hex("183a48"), MirroredSky = Colour.Hex("537e89"), Foam = Colour.Hex("f4f3e6"),
        FogTop = Colour.Hex("e7d3c2"), FogBottom = Colour.Hex("a2bfca"), FogGlow = Colour.Hex("ffe7bf"),
        Sun = Colour.Hex("ffd698"), AmbientUp = Colour.Hex("8893a8"), AmbientDown = Colour.Hex("6d6f89"), AmbientCorner = Colour.Hex("5f668f"),
        Grass = Colour.Hex("9ab06e"), WarmGrass = Colour.Hex("b2b677"), CoolGrass = Colour.Hex("82a476"), GrassRim = Colour.Hex("cdd39c"), GrassSide = Colour.Hex("75804f"), Soil = Colour.Hex("7c6658"),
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
        TowardsSun = new(-0.87f, 0.44f, 0.21f), FirstYaw = 35,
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
        HasSnow = true, TowardsSun = new(0.81f, 0.39f, 0.44f), FirstYaw = -38,
    };

    /// <summary>Lets all shaders know.</summary>
    public void Apply()
    {
        var values = Shader.Globals;
        values.Set("_SeaColour", Sea);
        values.Set("_MirroredSky", MirroredSky);
        values.Set("_Foam", Foam);
        values.Set("_FogTop", FogTop);
        values.Set("_FogBottom", FogBottom);
        values.Set("_FogGlow", FogGlow);
        values.Set("_SunColour", Sun);
        values.Set("_AmbientUp", AmbientUp);
        values.Set("_AmbientDown", AmbientDown);
        values.Set("_AmbientCorner", AmbientCorner);
        values.Set("_SunDirection", TowardsSun.Normalised());
        values.Set("_Shallow", Shallow);
        values.Set("_SnowCover", HasSnow ? 1f : 0);
        values.Set("_PadBelow", PadBelow);
        values.Set("_PadAbove", PadAbove);
        values.Set("_Swatches", Swatches.Of(this));
    }
}
