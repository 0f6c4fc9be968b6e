using BenchmarkDotNet.Attributes;
using InspectorExpressions;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>A compiled formula beside the same formula in C#, and a pass over a tree of states.</summary>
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

    [GlobalSetup]
    public void Grow()
    {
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
}
