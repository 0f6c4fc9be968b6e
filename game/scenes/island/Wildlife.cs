namespace Varnhold.Skerrywar;

/// <summary>Animals, and the ice that drifts in the winter sea.</summary>
static class Wildlife
{
    /// <summary>Gulls far away, each drawn as a single stroke.</summary>
    /// <param name="reach">The size of the gulls' rounds; each gull has its own share of it.</param>
    public static SceneObject Gulls(Vector3 middle, Vector3 reach)
    {
        var material = new Material(Shader.Named("gull"));
        var gulls = new SceneObject("Gulls");
        var chance = new Chance(3);
        for (var i = 0; i < 5; i++)
            gulls.Add(new SceneObject("Gull", GameLayers.background.number)
            {
                new MeshRenderer(GullMesh(chance.Float()), material),
                new Gull
                {
                    middle = middle, reach = new Vector3(chance.Float(0.4f, 1), chance.Float(0.4f, 1), chance.Float(0.4f, 1)) * reach,
                    secondsPerRound = chance.Float(45, 70), lead = i / 5f,
                },
            });
        return gulls;
    }

    static Mesh GullMesh(float luck)
    {
        const int steps = 8;
        Colour32 feathers = Colour.Hex("4d5f6e");
        var mesh = new Mesh { Name = "Gull" };
        for (var i = -steps; i <= steps; i++)
        {
            var along = i / (float)steps;
            for (var side = 0; side < 2; side++) mesh.Add(new(default, default, new(along, side), feathers) { Uv2 = new(luck, 0) });
            if (i == -steps) continue;
            var last = mesh.VertexCount - 1;
            mesh.AddTriangle(last - 3, last - 2, last);
            mesh.AddTriangle(last - 3, last, last - 1);
        }
        mesh.Bounds = new(default, Vector3.One);
        return mesh;
    }

    public static SceneObject Flock()
    {
        var (grazing, looking) = (Pictures.Named("sheep-grazing"), Pictures.Named("sheep-looking"));
        var material = new Material(Shader.Named("grass"), "Sheep");
        material.Set("_MainTex", grazing.Texture);
        var sheep = new Sheep
        {
            grazing = [Upright(grazing, 1), Upright(grazing, -1)], looking = [Upright(looking, 1), Upright(looking, -1)],
            body = new() { Material = material },
        };
        _ = new SceneObject("Sheep") { sheep, sheep.body };
        sheep.Object.Active = false;
        return new("Flock") { new Flock { sheep = sheep }, sheep.Object };
    }

    /// <summary>
    /// A picture as the shader of grass needs it: all corners stand at its foot, and the second texture coordinates lead to where they are
    /// seen.
    /// </summary>
    static Mesh Upright(Sprite picture, int side)
    {
        var mesh = new Mesh { Name = picture.Name };
        foreach (var corner in (Vector2[])[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])
            mesh.Add(new(default, Vector3.UnitY, picture.UvArea.PointAt(corner))
            {
                Uv1 = picture.Bounds.PointAt(corner) * new Vector2(side, 1),
            });
        mesh.AddTriangle(0, 1, 2);
        mesh.AddTriangle(0, 2, 3);
        mesh.Bounds = new(default, Vector3.One);
        return mesh;
    }

    public static SceneObject Ice()
    {
        var floes = new MeshRenderer { Material = new(Shader.Named("lit"), "Ice") };
        return new("Ice") { new IceFloes { floes = floes }, floes };
    }
}
