using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class CommonExtensionsTests
{
    [Fact]
    public void Chance_follows_the_weights()
    {
        Chance.Main.Seed(4);
        var items = new[] { "never", "one", "three" };
        var counts = new Dictionary<string, int> { ["-"] = 0 };
        for (var i = 0; i < 8000; i++)
        {
            var item = items.WeightedRandom(w => w switch { "one" => 1, "three" => 3, _ => -5 }, noneWeight: 4) ?? "-";
            counts[item] = counts.GetValueOrDefault(item) + 1;
        }
        Assert.InRange(counts["one"], 850, 1150);
        Assert.InRange(counts["three"], 2800, 3200);
        Assert.InRange(counts["-"], 3800, 4200);
        Assert.False(counts.ContainsKey("never"));
        Assert.Equal("never", items.WeightedRandom(_ => 0));
        Assert.Null(Array.Empty<string>().WeightedRandom(_ => 1));
    }

    [Fact]
    public void Lengths_have_limits_and_channels_have_numbers()
    {
        Assert.Equal((new Vector3(0, 2, 0), new Vector3(0, 1, 0)),
            (new Vector3(0, 9, 0).ClampMagnitude(2), new Vector3(0, 1, 0).ClampMagnitude(2)));
        Assert.Equal((new Vector3(0, 2, 0), default), (new Vector3(0, 1, 0).MinMagnitude(2), default(Vector3).MinMagnitude(2)));
        Assert.Equal((true, false), (new Vector3(-2, 0, 3).IsIntegral(), new Vector3(0.5f, 0, 0).IsIntegral()));
        var colour = new Colour(0.1f, 0.2f, 0.3f, 0.4f);
        for (var i = 0; i < 4; i++) Assert.Equal(9, colour.SetChannel(i, 9).GetChannel(i));
        Assert.Equal((0, true), (colour.GetChannel(4), colour.SetChannel(-1, 9).Near(colour)));
    }

    [Fact]
    public void Boxes_that_touch_share_a_face_and_others_less_than_nothing()
    {
        var box = Box.Between(Vector3.Zero, new(2));
        Assert.Equal(new Vector3(0, 2, 2), box.Intersection(Box.Between(new(2, 0, 0), new(4))).Size);
        Assert.Equal(-1, box.Intersection(Box.Between(new(3, 0, 0), new(4))).Size.X);
        Assert.True(box.ContainsBounds(Box.Between(Vector3.One, new(2))));
        Assert.False(box.ContainsBounds(Box.Between(Vector3.One, new(2.1f))));
        Assert.Equal(box.Max, Vector3.Transform(new(0.5f), box.ToMatrix()));
    }

    [Fact]
    public void Corners_of_a_cube_get_one_soft_normal_each()
    {
        var cube = new Mesh();
        foreach (var direction in WorldConstants.directions)
        {
            Vector3 normal = direction, right = direction.y != 0 ? Vector3.UnitX : Vector3.UnitY, up = Vector3.Cross(normal, right);
            cube.AddQuad(new(normal - right - up), new(normal + right - up), new(normal + right + up), new(normal - right + up));
        }
        cube.Add(new(new(9, 9, 9)));
        var (mesh, other) = (cube.Copy(), cube.Copy());
        mesh.SoftNormalsToTangents();

        var corners = mesh.Vertices.ToArray()[..24].GroupBy(v => v.Position).ToArray();
        Assert.Equal(8, corners.Length);
        foreach (var corner in corners)
        {
            var soft = Assert.Single(corner.Select(v => v.Tangent).Distinct());
            Assert.Equal((1f, 0f), (MathF.Round(soft.Length(), 5), soft.W));
            Assert.True(Vector3.Dot(corner.Key, new(soft.X, soft.Y, soft.Z)) > 1.5f);   // outwards
        }
        Assert.Equal(Vector4.Zero, mesh.Vertices[24].Tangent);

        // Two that run at the same time don't disturb each other.
        IEnumerator first = cube.SoftNormalsToTangentsStepwise(), second = other.SoftNormalsToTangentsStepwise();
        while (first.MoveNext() | second.MoveNext()) { }
        Assert.Equal(mesh.Vertices.ToArray().Select(v => v.Tangent), cube.Vertices.ToArray().Select(v => v.Tangent));
        Assert.Equal(mesh.Vertices.ToArray().Select(v => v.Tangent), other.Vertices.ToArray().Select(v => v.Tangent));
    }
}
