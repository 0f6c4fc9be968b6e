namespace Varnhold.Skerrywar;

/// <summary>Fire, smoke and foam.</summary>
static class Effects
{
    /// <summary>Flames are seen before the roof and the walls that they come out of.</summary>
    static readonly Material flames = new Material(Shader.Named("particle"), "Flames").Switch("_FIGHT_ON");

    static readonly Material smoke = new(Shader.Named("smoke"), "Smoke");

    /// <summary>Flames over an area, with the sparks above them.</summary>
    public static SceneObject Fire(Vector3 area, int flameCount) => new("Fire")
    {
        new ParticleEffect
        {
            Material = flames, Shape = EmitShape.Box(area), Rate = flameCount / 0.7f, Life = (0.5f, 0.9f), Speed = 0,
            Size = (0.2f, 0.58f), SizeOverLife = Curve.Soft((0, 0), (0.2f, 1), (0.75f, 0.9f), (1, 0)),
            Sprites = Frames("flame", "flames"), SpriteRounds = 1.4f, Facing = Facing.Upright, Order = ParticleOrder.NearestInFront,
        },
        new SceneObject("Sparks")
        {
            new ParticleEffect
            {
                Shape = EmitShape.Box(area), Rate = flameCount / 2f, Life = (0.8f, 1.8f),
                Speed = (0, 0.2f), Pull = new(0.6f, 1.8f, 0), Drag = 1.2f,
                Size = (0.02f, 0.04f), SizeOverLife = Curve.Linear((0, 1), (0.6f, 0.8f), (1, 0)),
                Sprites = Frames("spark"), Colours = new((0, Colour.Hex("ff8f35")), (1, Colour.Hex("ffd56e"))),
            },
        },
    };

    /// <summary>Puffs that rise, grow, and bend over into the wind.</summary>
    public static SceneObject Smoke(Colour colour, Colour shade, float size, Vector3 wind)
    {
        var material = smoke.Copy();
        material.Set("_Shade", shade);
        var effect = new ParticleEffect
        {
            Material = material,
            Shape = EmitShape.Cone(8, size * 0.2f), Rate = 5 + 2 / size,
            Life = (2.2f, 3.2f), Speed = (0.8f, 0.95f), Pull = wind, Drag = 0.9f,
            Size = (size * 0.8f, size * 1.2f), SizeOverLife = Curve.Linear((0, 0.5f), (1, 3)), Angle = (0, 360), Spin = (-20, 20),
            Colours = new((0, colour)),
            ColourOverLife = new((0, Colour.White.WithAlpha(0)), (0.08f, Colour.White),
                (0.4f, Colour.White.WithAlpha(0.8f)), (1, Colour.White.WithAlpha(0))),
        };
        return Upwards(new("Smoke") { effect });
    }

    /// <summary>The splash of something that falls into the sea.</summary>
    public static SceneObject Splash(Colour foam) => Upwards(new("Splash")
    {
        new ParticleEffect
        {
            Loops = false, Duration = 0.1f, Rate = 0, Bursts = [new(0, 26)],
            Shape = EmitShape.Cone(26, 0.06f), Speed = (0.7f, 2.2f), Life = (0.3f, 0.55f),
            Pull = new(0, -7, 0),
            Size = (0.015f, 0.055f), SizeOverLife = Curve.Linear((0, 1), (0.6f, 1), (1, 0.2f)),
            Sprites = Frames("spark"), Colours = new((0, foam)),
        },
        new SceneObject("Rings")
        {
            new ParticleEffect
            {
                Loops = false, Duration = 0.5f, Rate = 0, Bursts = [new(0.05f, 1), new(0.3f, 1)],
                Shape = EmitShape.Box(default), Speed = 0, Life = 1.1f,
                Size = 0.75f, SizeOverLife = Curve.Soft((0, 0.2f), (1, 1)),
                Angle = (0, 360), Facing = Facing.Ground, Sprites = Frames("ripple"),
                Colours = new((0, foam)),
                ColourOverLife = new((0, Colour.White), (0.3f, Colour.White.WithAlpha(0.8f)), (1, Colour.White.WithAlpha(0))),
            },
        },
    });

    /// <summary>White flecks that spread from the foot of something in the water.</summary>
    public static SceneObject Foam(Colour foam, float radius) => Upwards(new("Foam")
    {
        new ParticleEffect
        {
            Shape = EmitShape.Ring(radius), Rate = 4 + radius * 14, Life = (1.8f, 3), Speed = (0.04f, 0.08f),
            Size = (0.06f, 0.12f), SizeOverLife = Curve.Soft((0, 0.6f), (1, 1)), Facing = Facing.Ground, Sprites = Frames("fleck"),
            Colours = new((0, foam)),
            ColourOverLife = new((0, Colour.White.WithAlpha(0)), (0.2f, Colour.White), (1, Colour.White.WithAlpha(0))),
        },
    });

    /// <summary>Turns an effect upwards that is made to go along its object's forward axis.</summary>
    static SceneObject Upwards(SceneObject effect)
    {
        effect.Transform.Euler = new(-90, 0, 0);
        return effect;
    }

    /// <summary>All pictures of a folder whose names begin with the given one.</summary>
    public static Sprite[] Frames(string name, string folder = "effects")
    {
        var frames = Pictures.In(folder).Sprites.Where(s => s.Name.StartsWith(name, StringComparison.Ordinal)).ToArray();
        return frames.Length > 0 ? frames : [Pictures.Named(name)];    // this lookup says in its error what is missing
    }
}
