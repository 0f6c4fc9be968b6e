using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>All that is around an island: its mist, and the light, the wind and the weather of a battle.</summary>
static class Surroundings
{
    /// <summary>The air of one island. It has to come before all parts that are baked in its light.</summary>
    public static SceneObject Air(Fog fog)
    {
        fog.fogCollider = new() { Trigger = true, Height = 0 };
        // ships come into sight only out of the fog
        (fog.innerRadiusScale, fog.innerRadiusOffset) = (fog.outerRadiusScale, fog.outerRadiusOffset - 0.5f);
        fog.fogParticles = new()
        {
            Material = new(Shader.Named("mist")), Sprites = [new(Texture.White, new(0, 0, 12, 1), new(0.5f, 0.1f), 1)],
            Shape = EmitShape.Ring(0.92f), Rate = 0.5f, Life = (25, 40),
            Speed = 0, Pull = new(0.002f, 0, 0), InRealTime = true, HeadStart = 60,
            Size = (0.35f, 0.55f), Colours = new((0, Colour.White.WithAlpha(0.3f)), (1, Colour.White.WithAlpha(0.65f))),
            ColourOverLife = new((0, Colour.White.WithAlpha(0)), (0.25f, Colour.White),
                (0.75f, Colour.White), (1, Colour.White.WithAlpha(0))),
        };
        var mist = new SceneObject("Mist", GameLayers.background.number) { fog.fogParticles };
        mist.Transform.LocalEuler = new(90, 0, 0);
        return new("Air") { fog, new Daylight(), new SceneObject("Reach", GameLayers.background.number) { fog.fogCollider }, mist };
    }

    /// <summary>The fog over the sea, where nothing else is left of it: there it is closed a little above the water.</summary>
    public static SceneObject FogBank()
    {
        var bank = new SceneObject("Fog bank", GameLayers.background.number)
        {
            new MeshMerger2
            {
                srcMaterial = IslandMaterials.water, overrideMaterial = new(Shader.Named("fogbank"), "Fog bank"),
                cullTriangles = MeshMerger2.CullTriangles.Water,
            },
            new FogMesh(),
        };
        bank.Transform.LocalPosition = new(0, 0.01f, 0);
        return bank;
    }

    /// <summary>
    /// Water as far as one sees, with its reflections: all but the background is mirrored, and flags by a picture of their own.
    /// </summary>
    public static SceneObject Sea(float level)
    {
        const float far = 90;
        var mesh = new Mesh { Name = "Sea" };
        mesh.AddQuad(new(new(-far, level, -far)), new(new(-far, level, far)), new(new(far, level, far)), new(new(far, level, -far)));
        return new("Sea", GameLayers.background.number)
        {
            new MeshRenderer(mesh, new Material(Shader.Named("sea"))),
            new SeaMirror { layers = ~(GameLayers.background.mask | GameLayers.standards.mask | GameLayers.cursors.mask), level = level },
        };
    }

    /// <summary>Belongs below the <see cref="IslandGameplayManager"/>.</summary>
    public static SceneObject Build()
    {
        // A processor that paints needs as long for so many drops as for half of the land.
        var drops = GraphicsTier.IsLowEndGraphics ? new Vector2(64, 64) : new(128, 64);
        var rain = Falling("Rain", drops, [new(Texture.White, new(0, 0, 0.016f, 0.34f), new(0.5f), 1)],
            Colour.Hex("dfe9f2").WithAlpha(0.34f), fallSpeed: 7, lightness: 0.6f, flutter: 0);
        rain.drawMaterial.Switch("_STREAKS");
        var snow = Falling("Snow", new(64, 64), Flakes(0.028f, 0.04f, 0.056f),
            Colour.Hex("fbfdff").WithAlpha(0.85f), fallSpeed: 0.55f, lightness: 0.5f, flutter: 0.5f);
        return new("Environment")
        {
            new EnvironmentManager(), new BattleHour(),
            new SceneObject("Light") { new TimeOfDay() },
            new SceneObject("Wind") { new WorldWind() },
            new SceneObject("Weather")
            {
                new WorldWeather
                {
                    // a battle lasts a tenth of a day, so the weather changes during it
                    rainParticles = rain, snowParticles = snow, timeBetweenChanges = new(0.03f, 0.12f), groundPace = 25,
                    temperature = new Vector4(-0.5f, 0.3f, 0.8f, 0.4f),
                },
                new WeatherAudio(),
                new Thunder { flashCurves = lightning },
                new IslandStyle2 { colorId = "_TuftColor", texId = "_TuftYear", gradient = tufts },
            },
            rain.Object, snow.Object,
        };
    }

    /// <summary>The colour of tall grass from one winter to the next: it is fresh in April, ripe in August and dead by December.</summary>
    static readonly Gradient tufts = new((0, Colour.Hex("a89c80")), (0.16f, Colour.Hex("9a9a70")), (0.28f, Colour.Hex("7fa85a")),
        (0.5f, Colour.Hex("6f9160")), (0.64f, Colour.Hex("b3a25a")), (0.78f, Colour.Hex("c08a48")), (1, Colour.Hex("a89c80")));

    /// <summary>Kinds of lightning: one stroke; two in a row; a far one that only glimmers. The last entry is never drawn.</summary>
    static readonly Curve[] lightning =
    [
        Curve.Linear((0, 0.3f), (0.04f, 1), (0.14f, 0.25f), (0.5f, 0)),
        Curve.Linear((0, 0.2f), (0.03f, 0.7f), (0.1f, 0.1f), (0.22f, 0.15f), (0.25f, 1), (0.4f, 0.3f), (0.8f, 0)),
        Curve.Linear((0, 0), (0.1f, 0.3f), (0.2f, 0.1f), (0.32f, 0.35f), (0.7f, 0)),
        Curve.Flat,
    ];

    /// <summary>Leaves, snow and the like that fly through the air of one island.</summary>
    public static SceneObject Drift()
    {
        var leaves = new ParticleEffect
        {
            Sprites = [Pictures.Named("leaf")], Rate = 1.6f, Life = (5, 9), Speed = 0, Pull = new(0, -0.02f, 0), Drag = 0.5f,
            Size = (0.035f, 0.06f), Angle = (0, 360), Spin = (-140, 140), HeadStart = 6,
            ColourOverLife = new((0, Colour.White.WithAlpha(0)), (0.12f, Colour.White),
                (0.85f, Colour.White), (1, Colour.White.WithAlpha(0))),
        };
        var air = new SceneObject("Leaves", GameLayers.background.number) { leaves };
        air.Transform.LocalPosition = new(0, 2, 0);
        return new("Drift")
        {
            new WindParticle { speed = 0.5f },
            new DriftingLeaves
            {
                particles = leaves,
                colours = [null,
                    new((0, Colour.Hex("f3d9d3")), (1, Colour.Hex("dba9ae"))), new((0, Colour.Hex("f4f0dc"))),
                    new((0, Colour.Hex("e0a85c")), (1, Colour.Hex("b0603f")))],
            },
            air,
        };
    }

    /// <param name="sizes">Sizes of the flakes, in units.</param>
    static Sprite[] Flakes(params float[] sizes)
    {
        var round = Pictures.Named("spark");
        return Array.ConvertAll(sizes, size => new Sprite(round.Texture, round.Area, new(0.5f), round.Area.Width / size)
        {
            UvArea = round.UvArea,
        });
    }

    static WindParticleSystem Falling(string name, Vector2 count, Sprite[] looks,
        Colour colour, float fallSpeed, float lightness, float flutter)
    {
        Material move = new(Shader.Named("weather-step"), name + " moves"), draw = new(Shader.Named("weather"), name);
        foreach (var material in (Material[])[move, draw])
        {
            material.Set("_FallSpeed", fallSpeed);
            material.Set("_Lightness", lightness);
        }
        move.Switch("_FLUTTERS", flutter > 0).Set("_Flutter", flutter);
        draw.Set("_Color", colour);
        var system = new WindParticleSystem { texSize = count, sprites = looks, srcMoveMaterial = move, drawMaterial = draw };
        _ = new SceneObject(name, GameLayers.background.number) { system };
        system.Object.Active = false;    // off until some falls
        return system;
    }
}
