namespace Varnhold.Skerrywar;

/// <summary>The warm shine on the ground around houses in which somebody lives. By day nobody sees it.</summary>
/// <remarks>The component stands behind the <see cref="Village"/>, so that it finds the houses as they are.</remarks>
public sealed class WindowLights : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandWipe
{
    const float reach = 1.15f, height = 0.05f;

    static readonly Material material = new(Shader.Named("glow"), "Window lights");

    /// <summary>The lights: a rectangle for each house.</summary>
    readonly Mesh mesh = new() { Name = "Window lights" };

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        foreach (var house in island.village.houses)
        {
            var middle = house.Transform.TransformPoint(new(0, height, 0));
            mesh.AddQuad(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));

            Vertex Corner(float x, float y) => new(middle + new Vector3(x, 0, y) * reach, Vector3.UnitY, new(x, y));
        }
        Object.Add(new SceneObject("Window lights") { new MeshRenderer(mesh, material) });
        island.village.onVillageChanged += Light;
        yield return new("Window lights");
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        Light();
        yield return new("Window lights");
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island) => OnIslandEnter(island);

    void Light()
    {
        var houses = island!.village.houses;
        for (var i = 0; i < houses.Count; i++)
            foreach (ref var vertex in mesh.Vertices.Slice(i * 4, 4)) vertex.Colour = houses[i].IsLost ? default : Colour32.White;
        mesh.Changed();
    }
}
