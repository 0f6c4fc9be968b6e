/*
 * Checks that wind shifts the particles of an effect that hangs below a WindParticle. One test
 * builds a small island, runs the wind's first-entry work to its end and compares one frame's
 * movement with the wind at the old position. The other leaves out the island and expects the
 * drift to be switched off and the particles to rest.
 */
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Islands;

public sealed class DriftTests : WorldTest
{
    /// <summary>
    /// One burst gives three particles at speed 0, so a changed position can come from the wind
    /// alone.
    /// </summary>
    static ParticleEffect Still() => new() { Rate = 0, Bursts = [new(0, 3)], Speed = 0, Life = 100, Shape = EmitShape.Box(new(4, 0, 4)) };

    [Fact]
    public void The_wind_of_an_island_carries_particles()
    {
        var wind = new Wind();
        var island = new BuiltIsland(scene, new(8, 3, 8), 3, wind).island;
        (island.fog, island.village, island.wind) = (new(), new(), wind);
        scene.Add(BattleScene.Build());
        for (var work = wind.OnIslandFirstEnter(island); work.MoveNext();) { }
        var (effect, drift) = (Still(), new WindParticle { mode = WindSampling.Point, speed = 0.5f });
        var place = new SceneObject("Drift") { drift, new SceneObject("Leaves") { effect } };
        place.Transform.LocalPosition = new(0, 5, 0);
        island.Object.Add(place);
        Frames(2);
        // The positions are copied before the next frame moves the particles.
        Vector3[] before = [.. effect.Particles.ToArray().Select(static particle => particle.Position)];
        Frames();
        Assert.Equal(3, before.Length);
        for (var i = 0; i < before.Length; i++)
            Assert.Equal(before[i] + wind.GetWindNearest(before[i]) * Time.Delta * 0.5f,
                effect.Particles[i].Position, static (a, b) => Vector3.Distance(a, b) < 1e-4f);
    }

    [Fact]
    public void Without_an_island_there_is_no_wind()
    {
        var (effect, drift) = (Still(), new WindParticle());
        scene.Add(new SceneObject("Drift") { drift, new SceneObject("Leaves") { effect } });
        Frames();
        var before = effect.Particles[0].Position;
        Frames(5);
        Assert.Equal((false, before), (drift.Enabled, effect.Particles[0].Position));
    }
}
