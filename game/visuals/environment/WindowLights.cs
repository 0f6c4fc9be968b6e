/*
 * When an island is first entered, puts one flat quad per house into a single mesh, which one
 * renderer draws with a shared material.
 */
namespace Varnhold.Skerrywar;

/// <summary>The warm shine on the ground around houses. By day nobody sees it.</summary>
public sealed class WindowLights : IslandComponent, IIslandFirstEnter
{
    const float reach = 1.15f, height = 0.05f;

    static readonly Material material = new(Shader.Named("glow"), "Window lights");

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var mesh = new Mesh { Name = "Window lights" };
        foreach (var house in island.Object.AllBelow<House>())
        {
            var middle = house.Transform.TransformPoint(new(0, height, 0));
            mesh.AddQuad(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));

            // The offset is added after the transform, so a turned house doesn't turn its quad;
            // coordinates run from −1 to 1.
            Vertex Corner(float x, float y) => new(middle + new Vector3(x, 0, y) * reach, Vector3.UnitY, new(x, y));
        }
        Object.Add(new SceneObject("Window lights") { new MeshRenderer(mesh, material) });
        yield return new("Window lights");
    }
}
