using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class SmallVisualsTests : WorldTest
{
    [Fact]
    public void A_mesh_is_softened_once_for_all_who_use_it()
    {
        var mesh = new Mesh { Name = "Roof" };
        mesh.AddQuad(new(new(0, 0, 0)), new(new(0, 1, 1)), new(new(1, 1, 1)), new(new(1, 0, 0)));
        mesh.AddQuad(new(new(0, 1, 1)), new(new(0, 0, 2)), new(new(1, 0, 2)), new(new(1, 1, 1)));
        MeshRenderer a = new(mesh), b = new(mesh);
        var roofs = scene.Add(new SceneObject("Roofs")
        {
            new SceneObject("A") { a, new SoftNormalsInTangents() },
            new SceneObject("B") { b, new SceneObject("Soft") { new SoftNormalsInTangents() } },
        });
        SoftNormalsInTangents.ApplyAll(roofs.Transform);
        Frames();
        Assert.Equal("Roof Soft", a.Mesh!.Name);
        Assert.Same(a.Mesh, b.Mesh);
        Assert.Same(a.Mesh, SoftNormalsInTangents.GetSoftMesh(a.Mesh));
        var ridge = a.Mesh.Vertices[1].Tangent;
        Assert.True(ridge.Y > 0.9f && ridge.Near(a.Mesh.Vertices[4].Tangent));
        Assert.True(mesh.Vertices[1].Tangent.Near(default));
    }

    [Fact]
    public void A_rotator_tells_of_its_first_turn()
    {
        var turns = 0;
        var rotator = new Rotator { stepsPerTurn = 60 };
        rotator.onTurned += () => turns++;
        scene.Add(new SceneObject("Mill") { rotator });
        Frames(15);
        Time.Scale = 0;
        Frames(15);
        Assert.Equal(90, rotator.Transform.Euler.Y, 0.01f);    // not while the game is paused
        Time.Scale = 1;
        Frames(44);
        Assert.Equal(0, turns);
        Frames(100);
        Assert.Equal(1, turns);
    }

    [Fact]
    public void Things_go_to_the_module_they_stand_in()
    {
        Module near = new(), far = new();
        near.cells.Add(new(default));
        far.cells.AddRange([new(default), new(Vector3.UnitX)]);
        scene.Add(new SceneObject("Near") { near });
        scene.Add(new SceneObject("Far") { far }).Transform.Position = new(5, 0, 0);
        SceneObject bush = new("Bush"), lost = new("Lost");
        var holder = scene.Add(new SceneObject("Holder") { new ChildAssigner(), bush, lost });
        bush.Transform.Position = new(6.2f, 0.1f, 0);
        lost.Transform.Position = new(3, 0, 0);
        holder.Get<ChildAssigner>()!.ProcessModules([near, far]);
        Assert.Equal((far.Object, holder), (bush.Parent, lost.Parent));
        Assert.Equal(6.2f, bush.Transform.Position.X, 1e-5f);
    }

    [Theory]
    [InlineData(0.2f, 0, SplashVisibility.Visible, 0.2f)]
    [InlineData(0.6f, 0, SplashVisibility.Partial, 0.15f)]
    [InlineData(0.6f, -1, SplashVisibility.Hidden, 0.075f)]
    public void A_waterfall_is_louder_the_more_of_it_is_seen(float radius, float x, SplashVisibility expected, float level)
    {
        var camera = new Camera { Orthographic = true, Near = -10 };
        var splash = new WaterfallSplash { radius = radius };
        scene.Add(new SceneObject("Camera") { camera });
        scene.Add(new SceneObject("Rock", GameLayers.modules.number) { new BoxCollider() }).Transform.Position = new(-1, 0, 2);
        scene.Add(new SceneObject("Splash") { splash }).Transform.Position = new(x, 0, 5);
        splash.TestVisibility(camera);
        Assert.Equal(expected, splash.state);
        Frames(10);
        Assert.Equal(level, splash.visibility);
    }
}
