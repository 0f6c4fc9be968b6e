namespace Varnhold.Skerrywar;

/// <summary>What the game opens on: a quiet sea in the morning fog.</summary>
static class TitleScene
{
    public static SceneObject Build() => Build(Mood.Morning);

    public static SceneObject Build(Mood mood)
    {
        mood.Apply();
        Shader.Globals.Set("_FogReach", new Vector4(2, 10, 1.4f, -0.5f));
        var camera = new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, OrthographicSize = 4.5f, Near = -100, Far = 100 } };
        camera.Transform.LocalEuler = new(30, 0, 0);
        var title = new SceneObject("Title") { camera, Sea() };
        title.Transform.LocalEuler = new(0, mood.FirstYaw, 0);
        return title;
    }

    static SceneObject Sea()
    {
        const float far = 60;
        var mesh = new Mesh { Name = "Sea" };
        mesh.AddQuad(new(new(-far, 0, -far)), new(new(-far, 0, far)), new(new(far, 0, far)), new(new(far, 0, -far)));
        return new("Sea") { new MeshRenderer(mesh, new Material(Shader.Named("sea"))) };
    }
}
