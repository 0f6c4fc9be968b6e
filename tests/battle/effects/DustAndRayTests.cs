using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Battle;

public sealed class DustAndRayTests : BattlefieldTest
{
    [Fact]
    public void Each_puff_takes_the_place_of_the_oldest_of_its_half()
    {
        var dust = new DustParticles { dustRenderer = new() };
        scene.Add(new SceneObject("Dust") { dust, dust.dustRenderer, new WorldWind { Enabled = false, windTime = 7 } });
        dust.OnAwake(null!);
        var mesh = dust.dustRenderer.Mesh!;
        Assert.All(mesh.Vertices.ToArray(), static corner => Assert.Equal(new(0, 0, 0, -10), corner.Tangent));

        int[] quads = [128, 0, 1, 129, 2, 3];
        var version = mesh.Version;
        for (var i = 0; i < quads.Length; i++) DustParticles.Emit(new(i + 1, 0, 0), Vector3.UnitY);
        Frames();
        Assert.Equal(version + 1, mesh.Version);
        for (var i = 0; i < quads.Length; i++)
            foreach (var corner in mesh.Vertices.Slice(4 * quads[i], 4))
                Assert.Equal((new Vector3(i + 1, 0, 0), new Vector4(0, 1, 0, 7)), (corner.Position, corner.Tangent));
        for (var i = quads.Length; i < 194; i++) DustParticles.Emit(default);
        Assert.Equal((Vector3.Zero, 1), (mesh.Vertices[0].Position, mesh.Vertices[4 * 128].Position.X));

        dust.OnWipe(island);
        Assert.All(mesh.Vertices.ToArray(), static corner => Assert.Equal(-10, corner.Tangent.W));
    }

    [Fact]
    public void Light_falls_on_the_chosen_for_a_moment_even_while_time_stands_still()
    {
        var squad = Recruit(SpotAt(0, 0), size: 3);
        var rays = squad.agents.ConvertAll(static agent => agent.GetBelow<Godray>(inactive: true)!);
        Time.Scale = 0;
        squad.SetSelected(true, showEffect: false);
        Assert.DoesNotContain(rays, static ray => ray.Object.ActiveInScene);

        squad.SetSelected(true, showEffect: true);
        Assert.Equal(3, rays.Count(static ray => ray.Object.ActiveInScene));
        Assert.InRange(FramesOfLight(), 62, 72);

        squad.SetSelected(true, showEffect: true);
        squad.SetSelected(false, showEffect: false);
        Assert.InRange(FramesOfLight(), 10, 14);

        int FramesOfLight()
        {
            var frames = 0;
            for (; rays[0].Object.ActiveInScene; frames++) Frames();
            return frames;
        }
    }
}
