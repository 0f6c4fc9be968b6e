namespace Varnhold.Skerrywar;

/// <summary>What the game opens on: a quiet sea in the morning fog, and one skerry in it.</summary>
static class TitleScene
{
    /// <summary>Not seen in the water.</summary>
    const int unmirrored = 1;

    static readonly Material land = new(Shader.Named("lit"), "Land");

    public static SceneObject Build() => Build(Mood.Morning);

    /// <summary>Everything is placed as the camera sees it: x to the right, z away from it.</summary>
    public static SceneObject Build(Mood mood)
    {
        mood.Apply();
        Shader.Globals.Set("_FogReach", new Vector4(0.6f, 9, 0, 0));
        var title = new SceneObject("Title")
        {
            new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, Near = -100, Far = 100 }, new TitleView() },
            new SeaMirror { layers = ~(1 << unmirrored) },
            Sea(),
            Skerry(mood),
        };
        title.Transform.LocalEuler = new(0, mood.FirstYaw, 0);
        return title;
    }

    static SceneObject Sea()
    {
        const float far = 60;
        var mesh = new Mesh { Name = "Sea" };
        mesh.AddQuad(new(new(-far, 0, -far)), new(new(-far, 0, far)), new(new(far, 0, far)), new(new(far, 0, -far)));
        return new("Sea", unmirrored) { new MeshRenderer(mesh, new Material(Shader.Named("sea"))) };
    }

    static SceneObject Skerry(Mood mood)
    {
        const float radius = 0.165f;
        var chance = new Chance(1066);
        var shape = new SkerryShape(mood, chance);
        for (var row = -6; row <= 6; row++)
            for (var column = -8; column <= 9; column++)
            {
                var at = new Vector2((column + (row & 1) * 0.5f) * 1.732f, row * 1.5f) * radius;
                var height = Height(at) + chance.Float(-0.12f, 0.12f);
                if (height > 0.12f) shape.AddColumn(at, radius, height, Height);
            }
        shape.AddTurf(new(-0.25f, 1.5f, 0.05f), new(0.95f, 0.62f));
        shape.AddPine(new(-0.55f, 1.52f, 0.1f), 1.5f, new(0.33f, -0.05f));
        return new("Skerry") { new MeshRenderer(shape.Finish(mood.FirstYaw), land) };

        // High and steep on the windward side, down in steps to leeward.
        static float Height(Vector2 at)
        {
            var onTop = ((at - new Vector2(-0.25f, 0.05f)) / new Vector2(0.85f, 0.55f)).Length();
            if (onTop < 1) return 1.33f;
            return at.X < -0.25f ? 1.3f - (onTop - 1) * 2.6f : 1.25f - (onTop - 1) * 1.15f;
        }
    }
}

/// <summary>Glides slowly over the water, and keeps the skerry in its place in a window of any shape.</summary>
sealed class TitleView : Component
{
    protected override void OnCreate() => Transform.LocalEuler = new(30, 0, 0);

    protected override void OnUpdate()
    {
        var camera = Get<Camera>()!;
        // Right of the middle where there is room beside it; high windows see more of the sea instead.
        var wide = Maths.SmoothStep(0.7f, 1.5f, camera.Aspect);
        camera.OrthographicSize = Maths.Lerp(5.5f, 3.9f, wide);
        var time = (float)Time.RealNow;
        Transform.LocalPosition = new(
            -0.34f * wide * camera.OrthographicSize * Math.Min(camera.Aspect, 1.9f) + 0.35f * MathF.Sin(time * 0.11f),
            0.75f + 0.12f * MathF.Sin(time * 0.083f + 1), 0);
    }
}
