using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench.Drawing;

/// <summary>One frame of effects: 2,000 particles move on and fill their mesh.</summary>
[MemoryDiagnoser]
public class ParticleBench
{
    readonly ParticleEffect effect = new()
    {
        Rate = 2000, Life = 1, MostParticles = 2000, SizeOverLife = Curve.Soft((0, 0), (0.2f, 1), (1, 0)),
        ColourOverLife = new((0, Colour.White), (1, Colour.White.WithAlpha(0))), Pull = new(0, -1, 0), Drag = 1,
    };

    [GlobalSetup]
    public void SetUp()
    {
        GameLoop.Reset();
        Scenes.Create("Bench").Add(new("Effect") { effect });
        effect.Advance(2);
    }

    [Benchmark]
    public Box Frame()
    {
        effect.Advance(1 / 60f);
        return effect.Bounds;
    }
}
