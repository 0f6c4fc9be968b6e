namespace Varnhold.Skerrywar;

/// <summary>The scene behind the title: a quiet sea in the morning fog, and one skerry in it.</summary>
static class TitleScene
{
    /// <summary>Everything is placed as the camera sees it: x to the right, z away from it.</summary>
    public static SceneObject Build(SceneSetting setting, Vector3 place = default)
    {
        Daylight.Shine(setting);
        var (mood, hasSnow) = (setting.mood, setting.weather?.snowCoverage > 0.5f);
        if (hasSnow) mood = mood with { Grass = Mood.Snow, GrassRim = Mood.Snow, PadAbove = Mood.Snow };
        Shader.Globals.Set("_FogReach", new Vector4(0.6f, 9, place.X, place.Z));
        LeaveIsland();
        var title = new SceneObject("Title")
        {
            new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, Near = -100, Far = 100 }, new TitleView() },
            Surroundings.Sea(level: 0),
            Skerry(mood, hasSnow),
            Stones(mood, new(-5.4f, 0, 5.2f), 7, 1.1f),
            Stones(mood, new(-4.1f, 0, 6.1f), 4, 0.5f),
            Stones(mood, new(-1.9f, 0, -1.1f), 3, 0.4f),
            Mist(),
            Wildlife.Gulls(new(-1.9f, 2.6f, 1.5f), reach: new(2.4f, 0.5f, 1.6f)),
        };
        title.Transform.SetPose(place, Maths.Euler(0, mood.FirstYaw, 0));
        return title;
    }

    /// <summary>
    /// Lets shaders see no island any more, but pictures that are read in the same way, so that drivers can get ready for the next one.
    /// </summary>
    static void LeaveIsland()
    {
        Shader.Globals.Set("_GroundArea", Vector4.Zero);
        Texture ground = new(6, 6), cells = new(8, 8) { Filter = TextureFilter.Point };
        foreach (var name in (string[])["_GroundTex", "_TurfTex"]) Shader.Globals.Set(name, ground);
        foreach (var name in (string[])["_WindTex", "_HighlightTex"]) Shader.Globals.Set(name, cells);
    }

    /// <summary>A few lone stone columns, highest in the middle.</summary>
    static SceneObject Stones(Mood mood, Vector3 at, int count, float height)
    {
        const float radius = 0.16f;
        var chance = new Chance(count);
        var shape = new SkerryShape(mood, chance);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 60 * Maths.DegreesToRadians);
            var place = i == 0 ? default : new Vector2(cos, sin) * radius * 1.732f;
            shape.AddColumn(place, radius, i == 0 ? height : height * chance.Float(0.25f, 0.8f), _ => 0);
        }
        var stones = new SceneObject("Stones") { new MeshRenderer(shape.Finish(mood.FirstYaw), SkerryShape.Material) };
        stones.Transform.LocalPosition = at;
        return stones;
    }

    static SceneObject Mist() => new("Mist", GameLayers.background.number)
    {
        new ParticleEffect
        {
            Material = new(Shader.Named("mist")), Sprites = [new(Texture.White, new(0, 0, 10, 1), new(0.5f, 0.08f), 1)],
            Shape = EmitShape.Box(new(14, 0, 9)), InWorld = false, Rate = 0.45f, Life = (25, 40),
            Speed = 0, Pull = new(0.002f, 0, 0), InRealTime = true, HeadStart = 60,
            Size = (0.6f, 1), Colours = new((0, Colour.White.WithAlpha(0.35f)), (1, Colour.White.WithAlpha(0.7f))),
            ColourOverLife = new((0, Colour.White.WithAlpha(0)), (0.25f, Colour.White),
                (0.75f, Colour.White), (1, Colour.White.WithAlpha(0))),
        },
    };

    static SceneObject Skerry(Mood mood, bool hasSnow)
    {
        const float radius = 0.165f;
        var chance = new Chance(1066);
        var shape = new SkerryShape(mood, chance);
        for (var row = -6; row <= 6; row++)
            for (var column = -8; column <= 9; column++)
            {
                var at = new Vector2((column + (row & 1) * 0.5f) * 1.732f, row * 1.5f) * radius;
                var height = Height(at) + chance.Float(-0.12f, 0.12f);
                var isBuried = Vector2.Distance(at, new(-0.25f, 0.05f)) < 0.3f;
                if (height > 0.12f && !isBuried) shape.AddColumn(at, radius, height, Height);
            }
        shape.AddTurf(new(-0.25f, 1.5f, 0.05f), new(0.95f, 0.62f));
        if (!hasSnow) shape.AddFlowers(new(-0.25f, 1.54f, 0.05f), new(0.7f, 0.42f), 7);
        shape.AddTree(new(-0.55f, 1.52f, 0.1f), 1.5f, new(0.33f, -0.05f), mood.PadBelow, mood.PadAbove);
        shape.AddTurf(new(1.02f, 0.74f, -0.12f), new(0.42f, 0.32f));
        var (blossomBelow, blossom) = hasSnow ? (mood.PadBelow, mood.PadAbove) : (Colour.Hex("b98f98"), Colour.Hex("efd3cb"));
        shape.AddTree(new(1.05f, 0.76f, -0.1f), 0.62f, new(0.3f, 0), blossomBelow, blossom, padCount: 2);
        return new("Skerry") { new MeshRenderer(shape.Finish(mood.FirstYaw), SkerryShape.Material) };

        // The skerry is high and steep on the windward side, and goes down in steps to leeward.
        static float Height(Vector2 at)
        {
            var onTop = ((at - new Vector2(-0.25f, 0.05f)) / new Vector2(0.85f, 0.55f)).Length();
            if (((at - new Vector2(1.02f, -0.12f)) / new Vector2(0.36f, 0.28f)).Length() < 1) return 0.58f;
            if (onTop < 1) return 1.33f;
            return at.X < -0.25f ? 1.3f - (onTop - 1) * 2.6f : 1.25f - (onTop - 1) * 1.15f;
        }
    }
}

/// <summary>The title's camera. It glides slowly over the water, and keeps the skerry in its place in a window of any shape.</summary>
sealed class TitleView : Component
{
    protected override void OnCreate() => Transform.LocalEuler = new(30, 0, 0);

    protected override void OnUpdate()
    {
        var camera = Get<Camera>()!;
        // The skerry lies beside the game's name where there is room for both; high windows see more of the sea instead.
        var side = LocalizationHelpers.IsRightToLeft ? 1 : -1;
        var wide = Maths.SmoothStep(0.7f, 1.5f, camera.Aspect);
        camera.OrthographicSize = Maths.Lerp(5.5f, 3.9f, wide);
        var time = (float)Time.RealNow;
        Transform.LocalPosition = new(
            side * 0.63f * wide * camera.OrthographicSize + 0.35f * MathF.Sin(time * 0.11f),
            0.75f + 0.12f * MathF.Sin(time * 0.083f + 1), 0);
    }
}
