namespace Varnhold.Skerrywar;

/// <summary>Paints the mirror image of things above the water. The sea's shader finds the picture as "_Mirror".</summary>
/// <remarks>
/// The camera looks from below the surface, which gives the mirror's picture upside down. That holds for cameras without perspective, as
/// the game has them.
/// </remarks>
[Order(AfterTheCamera)]
public sealed class SeaMirror : Component
{
    const int AfterTheCamera = 900;

    /// <summary>A bit for each layer that the water mirrors.</summary>
    public int layers = Layer.AllLayers;

    /// <summary>Height of the water.</summary>
    public float level = WorldConstants.waterLevel;

    readonly Camera view = new() { Orthographic = true, Order = -1 };

    /// <summary>Frames since the mirror was painted. Those of a minimised window paint nothing.</summary>
    int age;

    protected override void OnCreate()
    {
        Object.Add(new SceneObject("View") { view });
        view.BeforeDrawing += () => age = 0;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } main) return;
        var before = (view.Transform.Position, view.Transform.Rotation, view.OrthographicSize, view.Target);
        Follow(main);
        // As long as the view hardly moves, every other frame is enough, or every third where a processor paints: nobody sees on trembling
        // water how smoothly people walk.
        age++;
        view.Enabled = !Canvases.HideWorld && (age >= (Screen.IsPaintedByProcessor ? 3 : 2) || !IsNear(before));
    }

    /// <summary>Whether the view is where it was, or was only shaken.</summary>
    bool IsNear((Vector3 Position, Quaternion Rotation, float Size, RenderTexture? Target) before)
    {
        const float shake = 0.01f;
        return Vector3.Distance(before.Position, view.Transform.Position) < shake && before.Rotation == view.Transform.Rotation
            && before.Size == view.OrthographicSize && before.Target == view.Target;
    }

    /// <summary>
    /// Paints the mirror at once for a camera that draws a picture of its own. From the next frame on it is the game camera's again.
    /// </summary>
    public void PaintFor(Camera camera)
    {
        Follow(camera);
        view.Draw();
    }

    void Follow(Camera main)
    {
        Shader.Globals.Set("_WaterLevel", level);
        view.Layers = layers;
        view.OrthographicSize = main.OrthographicSize;
        view.Part = Mirrored(main.Part);
        (view.Near, view.Far) = (main.Near, main.Far);
        view.Background = Shader.Globals.GetColour("_MirroredSky").WithAlpha(0);
        var (place, angles) = (main.Transform.Position, main.Transform.Euler);
        view.Transform.SetPose(place with { Y = 2 * level - place.Y }, Maths.Euler(-angles.X, angles.Y, -angles.Z));

        // Half the size is enough, as the water blurs the picture anyway.
        var (width, height) = (Math.Max(1, (int)main.PixelArea.Width / 2), Math.Max(1, (int)main.PixelArea.Height / 2));
        if (view.Target is not { } old || (old.Width, old.Height) != (width, height))
        {
            view.Target?.Release();
            view.Target = new(width, height) { Name = "Mirror" };
        }
        Shader.Globals.Set("_Mirror", view.Target);   // set in every frame, as another scene's mirror may just have gone
    }

    /// <summary>The part of the mirror image that is seen in a part of the picture, with its blurred edges.</summary>
    static Rect Mirrored(Rect part)
    {
        const float blur = 0.01f;
        return new Rect(part.X, 1 - part.Max.Y, part.Width, part.Height).Grown(blur).Overlap(new(0, 0, 1, 1));
    }

    protected override void OnDestroy()
    {
        view.Target?.Release();
        Shader.Globals.Set("_Mirror", Texture.Transparent);
    }
}
