namespace Varnhold.Skerrywar;

/// <summary>Takes one picture of an island from straight above, for shaders that want to know how the ground lies: "_TopdownTex".</summary>
public sealed class TopdownCamera : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandDestroyEntered
{
    const int pixels = 256;

    static readonly ShaderId topdownTexId = "_TopdownTex", reachId = "_TopdownReach";

    /// <summary>The colour of a place without ground: level, as the shader writes it, and clear.</summary>
    static readonly Colour emptySea = new(0.5f, 1, 0.5f, 0);

    RenderTexture? rendTex;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("TopDownCamera");
        var eye = new SceneObject("Eye");
        Object.Add(eye);
        eye.Transform.SetPose(new(0, island.size.Y, 0), Maths.Euler(90, 0, 0));
        rendTex = new(pixels, pixels) { Name = Name };
        var camera = new Camera
        {
            Enabled = false, Orthographic = true, OrthographicSize = island.voxelSpace.size.X / 2, Near = -1, Far = island.size.Y + 1,
            Background = emptySea, Target = rendTex, Replacement = Shader.Named("topdown"),
        };
        eye.Add(camera);
        island.aoBaker.SetShaderGlobals();    // else the shaders would read those of the island before
        // Each layer gets a frame of its own, since the device takes long over what it draws for the first time.
        foreach (var layer in (GameLayers.Layer[])[GameLayers.houses, GameLayers.modules])
        {
            yield return step with { mode = GenInfo.InterruptMode.forceInterrupt };
            camera.Layers = layer.mask;
            camera.Draw();
            camera.Clear = CameraClear.Nothing;
        }
        eye.Destroy();
        yield return step;
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        Shader.Globals.Set(topdownTexId, rendTex);
        Shader.Globals.Set(reachId, island.voxelSpace.size.X / 2);
        yield return new("TopdownCamera");
    }

    public void OnIslandDestroyEntered(Island island) => rendTex?.Release();
}
