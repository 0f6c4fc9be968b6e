using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>What the frame's walk over updating components costs, beside the same calls from a plain array.</summary>
[MemoryDiagnoser]
public class ObjectsBench
{
    public sealed class Busy : Component
    {
        public int count;
        protected override void OnUpdate() => count++;
    }

    public sealed class Idle : Component;

    /// <summary>Half of the components are of another type, so that the processor can't foresee the calls on either side.</summary>
    public sealed class BusyToo : Component
    {
        public int count;
        protected override void OnUpdate() => count += 2;
    }

    Component[] busy = [];

    [Params(0, 20_000)]
    public int IdleBeside { get; set; }

    [GlobalSetup]
    public void Fill()
    {
        GameLoop.Reset();
        var scene = Scenes.Create("Bench");
        for (var i = 0; i < IdleBeside; i++) scene.Add(new SceneObject("idle") { new Idle() });
        busy = [.. Enumerable.Range(0, 1000)
            .Select(i => scene.Add(new SceneObject("busy")).Add(i % 2 == 0 ? new Busy() : (Component)new BusyToo()))];
    }

    [Benchmark(Baseline = true)]
    public void PlainArray()
    {
        foreach (var component in busy) component.CallUpdate();
    }

    [Benchmark]
    public void UpdatePhase() => Phases.RunUpdates();

    [Benchmark]
    public void WholeFrame() => GameLoop.Frame(1.0 / 60);
}
