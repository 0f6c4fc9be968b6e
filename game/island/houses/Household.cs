namespace Varnhold.Skerrywar;

/// <summary>What makes a building a house that people live in and raiders burn.</summary>
static class Household
{
    /// <param name="size">Of its plan.</param>
    /// <param name="height">Times that of the usual house.</param>
    public static void MoveIn(SceneObject building, Mesh shape, Vector2 size, float height)
    {
        const float around = 0.3f, below = 0.4f;
        var house = building.Get<House>()!;
        house.doorPoint = new(0.4f - size.X / 2, 0, -size.Y / 2 - 0.1f);
        house.navBounds = new(default, new(size.X / 2 + around, below, size.Y / 2 + around));
        var chimney = new SceneObject("Smoke") { new WindSmoke() };
        chimney.Transform.LocalPosition = new(size.X * 0.22f + 0.055f, 0.95f * height, 0.01f);
        building.Add(chimney);
        building.Add(new SceneObject("Body", building.Layer) { new MeshRenderer(shape, IslandMaterials.house) });
    }
}
