namespace Varnhold.Skerrywar;

/// <summary>What the game opens on: a few stones in the morning mist.</summary>
static class TitleScene
{
    static readonly Material stone = new(Shader.Named("lit"), "Stone");

    public static SceneObject Build()
    {
        var camera = new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, OrthographicSize = 3, Near = -50, Background = Colour.Hex("a2bfca") }, new SlowTurn() };
        camera.Transform.LocalEuler = new(32, 35, 0);
        var stones = new SceneObject("Stones");
        foreach (var (x, z, height) in ((float, float, float)[])[(0, 0, 1.3f), (0.5f, 0.1f, 0.8f), (-0.3f, 0.45f, 0.5f), (0.2f, -0.5f, 0.3f)])
        {
            var item = new SceneObject("Stone") { new MeshRenderer(Column(height), stone) };
            item.Transform.LocalPosition = new(x, 0, z);
            stones.Add(item);
        }
        return new("Title") { camera, stones };
    }

    static Mesh Column(float height)
    {
        const int sides = 6;
        var (side, top) = (Colour.Hex("a497a0"), Colour.Hex("d6c7b8"));
        var mesh = new Mesh { Name = "Column" };
        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (Corner(i), Corner(i + 1));
            var normal = (a + b).Normalised();
            var up = Vector3.UnitY * height;
            mesh.AddQuad(new(b, normal, default, side.WithAlpha(0.5f)), new(b + up, normal, default, side), new(a + up, normal, default, side), new(a, normal, default, side.WithAlpha(0.5f)));
            var first = mesh.Add(new(up, Vector3.UnitY, default, top));
            mesh.AddTriangle(first, mesh.Add(new(a + up, Vector3.UnitY, default, top)), mesh.Add(new(b + up, Vector3.UnitY, default, top)));
        }
        return mesh;

        static Vector3 Corner(int i) => Vector3.Transform(Vector3.UnitZ * 0.3f, Maths.Euler(0, i * 360f / sides, 0));
    }
}

/// <summary>Turns its object about the upright axis.</summary>
sealed class SlowTurn : Component
{
    public float degreesPerSecond = 4;

    protected override void OnUpdate() => Transform.LocalRotation = Maths.Euler(0, degreesPerSecond * Time.Delta, 0) * Transform.LocalRotation;
}
