namespace Varnhold.Skerrywar;

/// <summary>What stands out of the sea where land has sunk.</summary>
static class SunkenLand
{
    public static SceneObject Build()
    {
        var village = new MeshRenderer { Material = IslandMaterials.house };
        return new("Sunken village")
        {
            new SunkenVillage { village = village, pieces = [Steeple(), Roof(0.5f), Fence(), Roof(0.6f), Chimney()] }, village,
        };
    }

    /// <summary>A roof with its chimney.</summary>
    /// <param name="sunkBy">How deep the house stands in the water; its eaves are 0.38 high.</param>
    static Mesh Roof(float sunkBy) => Shape(land => Buildings.Roof(land, new(0.85f, 0.56f), 1, hasTurf: false), sunkBy, chimney: true);

    static Mesh Chimney() => Shape(static _ => { }, 0.62f, chimney: true);

    static Mesh Shape(Action<Sculpture> add, float sunkBy, bool chimney)
    {
        var shape = new Sculpture { matrix = Matrix4x4.CreateTranslation(0, -sunkBy, 0) };
        add(shape);
        if (chimney)
        {
            shape.Box(Swatch.Stone, Swatch.DarkCliff, new(0.18f, 0.3f, -0.06f), new(0.29f, 0.92f, 0.05f));
            shape.Box(Swatch.Stone, Swatch.DarkCliff, new(0.16f, 0.9f, -0.08f), new(0.31f, 0.94f, 0.07f));
        }
        return shape.mesh;
    }

    /// <summary>The tip of a church: a tower with openings for its bell, under a steep roof.</summary>
    static Mesh Steeple()
    {
        const float half = 0.15f, eaves = 0.42f, tip = 1.15f, wide = 0.2f;
        var shape = new Sculpture();
        shape.Box(Swatch.Wall, Swatch.Wall, new(-half, -0.3f, -half), new(half, eaves, half));
        foreach (var side in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
        {
            var along = Vector3.Cross(side, Vector3.UnitY);
            Vector3 wall = side * (half + 0.004f), edge = side * wide + new Vector3(0, eaves - 0.03f, 0);
            shape.Face(Swatch.Dark, side, [wall + along * 0.06f + new Vector3(0, 0.14f, 0), wall - along * 0.06f + new Vector3(0, 0.14f, 0),
                wall - along * 0.06f + new Vector3(0, 0.32f, 0), wall + along * 0.06f + new Vector3(0, 0.32f, 0)]);
            shape.Face(Swatch.DarkRoof, side + Vector3.UnitY * 0.3f, [edge + along * wide, edge - along * wide, new(0, tip, 0)],
                [0.75f, 0.75f, 1]);
        }
        shape.Box(Swatch.Wood, Swatch.Wood, new(-0.01f, tip - 0.02f, -0.01f), new(0.01f, tip + 0.16f, 0.01f));
        shape.Box(Swatch.Wood, Swatch.Wood, new(-0.05f, tip + 0.07f, -0.01f), new(0.05f, tip + 0.09f, 0.01f));
        return shape.mesh;
    }

    /// <summary>The posts of a fence that leads down into the sea.</summary>
    static Mesh Fence()
    {
        const int posts = 6;
        const float step = 0.17f, thick = 0.018f;
        var shape = new Sculpture();
        for (var i = 0; i < posts; i++)
        {
            var (x, top) = ((i - posts / 2f) * step, 0.24f - 0.035f * i + 0.02f * (i % 2));
            shape.Box(Swatch.DarkWood, Swatch.Wood, new(x - thick, -0.2f, -thick), new(x + thick, top, thick));
        }
        shape.Box(Swatch.Wood, Swatch.Wood, new(-posts / 2f * step, 0.11f, -0.008f), new(-posts / 2f * step + 2 * step, 0.135f, 0.008f));
        return shape.mesh;
    }
}
