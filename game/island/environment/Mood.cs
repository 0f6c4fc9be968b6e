using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>How the light and the colours of a <see cref="SceneSetting"/> are written: as those of an hour and a season.</summary>
public sealed record Mood : IShared
{
    public static readonly Colour Snow = Colour.Hex("eef1f5");

    public required Colour Sea { get; init; }
    public required Colour MirroredSky { get; init; }
    public required Colour Foam { get; init; }

    /// <summary>
    /// The colours of fog and sky, which are one: at the upper edge of the picture, at the lower edge, and the glow where the sun is.
    /// </summary>
    public required Colour FogTop { get; init; }
    public required Colour FogBottom { get; init; }
    public required Colour FogGlow { get; init; }

    /// <summary>Strength of the sun or, at night, of the moon. The light's colour comes from the hour.</summary>
    public float SunStrength { get; init; } = 1;

    /// <summary>The light of the air on surfaces that face up and down, and what is left of it in corners.</summary>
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

    /// <summary>The colours of rock: light, middle, dark, and wet at the foot.</summary>
    public required Colour[] Cliff { get; init; }

    /// <summary>The colours of a pine's leaf pads from below and from above.</summary>
    public required Colour PadBelow { get; init; }
    public required Colour PadAbove { get; init; }

    public Colour Roof { get; init; } = Colour.Hex("a8704f");
    public Colour Wall { get; init; } = Colour.Hex("e4d9c4");
    public Colour Stone { get; init; } = Colour.Hex("d6cfc1");

    /// <summary>How far the light of windows reaches: not at all by day, 1 at night.</summary>
    public float Lamps { get; init; }

    /// <summary>Time of day, 0 to 24. It decides how high the sun stands and what colour it has.</summary>
    public required float Hour { get; init; }

    /// <summary>
    /// Degrees by which the sun's way over the sky is turned, so that it shines from one side for a player who comes to the island.
    /// </summary>
    public required float SunPath { get; init; }

    /// <summary>The direction towards the sun or, at night, towards the moon.</summary>
    public Vector3 TowardsSun => TimeOfDay.TowardsLight(TimeOfDay.SunAt(Hour / 24, SunPath));

    /// <summary>The direction in which the camera looks at first, in degrees. The sun stands well to it.</summary>
    public float FirstYaw { get; init; } = 35;

    public static Mood Morning { get; } = new()
    {
        Sea = Colour.Hex("183a48"), MirroredSky = Colour.Hex("537e89"), Foam = Colour.Hex("f4f3e6"),
        FogTop = Colour.Hex("e7d3c2"), FogBottom = Colour.Hex("a2bfca"), FogGlow = Colour.Hex("ffe7bf"),
        AmbientUp = Colour.Hex("8893a8"), AmbientDown = Colour.Hex("6d6f89"), AmbientCorner = Colour.Hex("5f668f"),
        Grass = Colour.Hex("9ab06e"), WarmGrass = Colour.Hex("b2b677"), CoolGrass = Colour.Hex("86a56e"),
        GrassRim = Colour.Hex("cdd380"), GrassSide = Colour.Hex("75804f"), Soil = Colour.Hex("7c6658"),
        Path = Colour.Hex("d0bd8d"), Step = Colour.Hex("b59f74"), Sand = Colour.Hex("ead7a6"),
        WetSand = Colour.Hex("b59f78"), Shallow = Colour.Hex("579a92"),
        Cliff = [Colour.Hex("d6c7b8"), Colour.Hex("bdaeab"), Colour.Hex("a497a0"), Colour.Hex("5d6a74")],
        PadBelow = Colour.Hex("3f6a62"), PadAbove = Colour.Hex("7c9f6c"),
        Hour = 8.2f, SunPath = 187.5f,
    };

    public static Mood Dusk { get; } = new()
    {
        Sea = Colour.Hex("20304a"), MirroredSky = Colour.Hex("6a6f92"), Foam = Colour.Hex("d9d3dc"),
        FogTop = Colour.Hex("a98a9c"), FogBottom = Colour.Hex("56648a"), FogGlow = Colour.Hex("ffb27a"),
        AmbientUp = Colour.Hex("8889b4"), AmbientDown = Colour.Hex("625f8b"), AmbientCorner = Colour.Hex("55548a"),
        Grass = Colour.Hex("93ab78"), WarmGrass = Colour.Hex("b0ab78"), CoolGrass = Colour.Hex("7b9c80"),
        GrassRim = Colour.Hex("d6c592"), GrassSide = Colour.Hex("6c7c66"), Soil = Colour.Hex("745f5a"),
        Path = Colour.Hex("d0b995"), Step = Colour.Hex("bba88d"), Sand = Colour.Hex("f3dfbd"),
        WetSand = Colour.Hex("b59f90"), Shallow = Colour.Hex("5c7a90"),
        Cliff = [Colour.Hex("d6c7b8"), Colour.Hex("bdaeab"), Colour.Hex("a497a0"), Colour.Hex("5d6a74")],
        PadBelow = Colour.Hex("37585e"), PadAbove = Colour.Hex("667f68"),
        Lamps = 0.5f, Hour = 16.6f, SunPath = 13.5f,
    };

    /// <summary>Dusk over land that has burnt and turns green again.</summary>
    public static Mood Ember { get; } = Dusk with
    {
        Grass = Colour.Hex("8f8560"),
        WarmGrass = Colour.Hex("a88a5c"),
        CoolGrass = Colour.Hex("6f7560"),
        GrassRim = Colour.Hex("c9a878"),
        Soil = Colour.Hex("5a4a44"),
        PadBelow = Colour.Hex("5a5046"),
        PadAbove = Colour.Hex("8a7458"),
    };

    public static Mood Winter { get; } = new()
    {
        Sea = Colour.Hex("24475e"), MirroredSky = Colour.Hex("86a6bc"), Foam = Colour.Hex("f7fafc"),
        FogTop = Colour.Hex("f0dcd2"), FogBottom = Colour.Hex("b3c9dc"), FogGlow = Colour.Hex("fff0d6"),
        SunStrength = 1.6f, AmbientUp = Colour.Hex("7c90b6"), AmbientDown = Colour.Hex("68769a"), AmbientCorner = Colour.Hex("7088cc"),
        Grass = Colour.Hex("a3a582"), WarmGrass = Colour.Hex("b3ab88"), CoolGrass = Colour.Hex("8f9c84"),
        GrassRim = Colour.Hex("c4c2a2"), GrassSide = Colour.Hex("8f8a72"), Soil = Colour.Hex("75655e"),
        Path = Colour.Hex("d8d2cc"), Step = Colour.Hex("c4bcb2"), Sand = Colour.Hex("e6e0d6"),
        WetSand = Colour.Hex("a8a49c"), Shallow = Colour.Hex("7fa9b8"),
        Cliff = [Colour.Hex("c4bfc4"), Colour.Hex("a9a6b2"), Colour.Hex("9091a2"), Colour.Hex("566678")],
        PadBelow = Colour.Hex("3c6268"), PadAbove = Colour.Hex("5d8273"),
        Lamps = 0.1f, Hour = 16.25f, SunPath = 224.5f,
    };

    public static Mood Noon { get; } = new()
    {
        Sea = Colour.Hex("124656"), MirroredSky = Colour.Hex("5f9aa8"), Foam = Colour.Hex("fbfaf0"),
        FogTop = Colour.Hex("d5e6e6"), FogBottom = Colour.Hex("93c0cf"), FogGlow = Colour.Hex("fff6da"),
        SunStrength = 0.74f, AmbientUp = Colour.Hex("8ba0b6"), AmbientDown = Colour.Hex("66788c"), AmbientCorner = Colour.Hex("5a7a94"),
        Grass = Colour.Hex("8aa765"), WarmGrass = Colour.Hex("aab16f"), CoolGrass = Colour.Hex("729a69"),
        GrassRim = Colour.Hex("c2ce78"), GrassSide = Colour.Hex("6c7c4a"), Soil = Colour.Hex("7a6350"),
        Path = Colour.Hex("d2bf90"), Step = Colour.Hex("bba67a"), Sand = Colour.Hex("e6d5a8"),
        WetSand = Colour.Hex("bca77c"), Shallow = Colour.Hex("4fb0a2"),
        Cliff = [Colour.Hex("d8ccbc"), Colour.Hex("beb2ab"), Colour.Hex("a29aa0"), Colour.Hex("587078")],
        PadBelow = Colour.Hex("35655a"), PadAbove = Colour.Hex("709c5c"),
        Hour = 14, SunPath = 5,
    };

    /// <summary>Night: the moon stands where the sun was, and all warm light is behind windows.</summary>
    public static Mood Night { get; } = new()
    {
        Sea = Colour.Hex("0f1d36"), MirroredSky = Colour.Hex("33456c"), Foam = Colour.Hex("9db0cf"),
        FogTop = Colour.Hex("3a4a72"), FogBottom = Colour.Hex("202d4e"), FogGlow = Colour.Hex("8394bd"),
        SunStrength = 0.62f, AmbientUp = Colour.Hex("4a5a88"), AmbientDown = Colour.Hex("353f68"), AmbientCorner = Colour.Hex("4a4f86"),
        Grass = Colour.Hex("8ca47a"), WarmGrass = Colour.Hex("9fa67e"), CoolGrass = Colour.Hex("769a84"),
        GrassRim = Colour.Hex("c2cfa8"), GrassSide = Colour.Hex("6c7a60"), Soil = Colour.Hex("70605c"),
        Path = Colour.Hex("c9bb98"), Step = Colour.Hex("b0a286"), Sand = Colour.Hex("e2d3b0"),
        WetSand = Colour.Hex("a89a86"), Shallow = Colour.Hex("35587a"),
        Cliff = [Colour.Hex("d2c8bf"), Colour.Hex("b8adb0"), Colour.Hex("9d94a4"), Colour.Hex("55627a")],
        PadBelow = Colour.Hex("35585e"), PadAbove = Colour.Hex("6a8a74"),
        Lamps = 1, Hour = 21.1f, SunPath = 191,
    };

    /// <summary>Wet ground under a grey sky. The clouds themselves are the weather's.</summary>
    public static Mood Rain { get; } = Morning with
    {
        Sea = Colour.Hex("1d3a46"),
        Shallow = Colour.Hex("56827f"),
        Hour = 15,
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

    /// <summary>The colour of a sky without a gap in its clouds.</summary>
    public Colour Cloud
    {
        get
        {
            var open = Colour.Lerp(FogTop, FogBottom, 0.5f);
            var grey = (open.R + open.G + open.B) / 3;
            return Colour.Lerp(open, new(grey * 0.95f, grey, grey * 1.04f), 0.75f) * new Colour(0.86f, 0.86f, 0.86f);
        }
    }

    /// <summary>Tells the shaders those colours for which a setting has no names.</summary>
    public void Publish()
    {
        var values = Shader.Globals;
        values.Set("_FogTop", FogTop);
        values.Set("_FogGlow", FogGlow);
        values.Set("_MirroredSky", MirroredSky);
        values.Set("_FoamColor", Foam);
        values.Set("_Shallow", Shallow);
        values.Set("_WarmLand", WarmGrass);
        values.Set("_CoolLand", CoolGrass);
        values.Set("_Sand", Sand);
        values.Set("_WetSand", WetSand);
        values.Set("_CliffMiddle", Cliff[1]);
        values.Set("_CliffDark", Cliff[2]);
        values.Set("_CliffWet", Cliff[3]);
        values.Set("_TreeColor", PadBelow);
        values.Set("_UpColor", PadAbove);
        values.Set("_Swatches", Swatches.Of(this));
        values.Set("_Noise", SoftNoise.Picture);
    }
}
