using BenchmarkDotNet.Attributes;
using Engine;
using InspectorExpressions;
using Qel.Pools;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ScriptAnimations;

namespace Bench;

/// <summary>
/// A compiled formula beside the same formula in C#, a pass over a tree of states, values on their way and pooled objects.
/// </summary>
[MemoryDiagnoser]
public class CoreBench
{
    public sealed class Rule : ExpressionSerialized<Rule>
    {
        [Evaluator]
        public double At(double height, double width, double progress, double noise) => EvaluateDouble(height, width, progress, noise);
    }

    readonly Rule rule = new() { expression = "f_min(height, width) * progress + noise / 2 > 1 ? height : width - 1" };
    readonly AgentStateRoot states = new(16);
    double x = 0.3;
    int updated;
    readonly AgentStateRoot fades = new(100);
    ElementPool<DefaultPoolableMono> rows = null!;

    [GlobalSetup]
    public void Grow()
    {
        for (var i = 0; i < 100; i++) new FadeState("Fade", fades.rootState, false, false, new LerpTowards(0, 0)).Activate();
        var list = Scenes.Create("Bench").Add(new SceneObject("List") { new SceneObject("Row") { new DefaultPoolableMono() } });
        rows = new(list.Children[0].Get<DefaultPoolableMono>()!);
        rows.Reserve(100);
        GameLoop.Frame(1 / 60.0);   // from here on a frame has a length
        for (var i = 0; i < 4; i++)
        {
            var branch = new AgentState("branch", states, active: true);
            branch.AddUpdate(() => updated++);
            for (var j = 0; j < 3; j++) _ = new AgentState("leaf", branch, active: j == 0, exclusive: true);
        }
    }

    [Benchmark(Baseline = true)]
    public double FormulaInCode() => Math.Min(x + 2, 3) * x + x / 2 > 1 ? x + 2 : 3 - 1;

    [Benchmark]
    public double CompiledFormula() => rule.At(x + 2, 3, x, x);

    [Benchmark]
    public void StateTree() => states.UpdateStates();

    [Benchmark]
    public void HundredFades() => fades.UpdateStates();

    [Benchmark]
    public void HundredRowsShownAnew()
    {
        for (var i = 0; i < 100; i++) rows.Get();
        rows.ReturnAll();
    }
}
