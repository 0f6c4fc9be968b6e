using InspectorExpressions;

namespace ArcConsistency;

/// <summary>Would like the yes or no beside it to be a yes, more or less strongly by chance.</summary>
public sealed class GuessableBool : Component, IGuessable
{
    [ByValue]
    public sealed class Probability : ExpressionSerialized<Probability>
    {
        [Evaluator]
        public float Of(float random) => EvaluateFloat(random);
    }

    public Probability probability = new() { expression = "random" };

    DomainBool? boolDomain;

    public DomainBool? BoolDomain => boolDomain = boolDomain.Alive() ?? Get<DomainBool>();

    public IEnumerable<Guess> GetGuesses()
    {
        if (BoolDomain is { } domain) yield return new(domain, 1, probability.Of(Chance.Main.Float()));
    }
}
