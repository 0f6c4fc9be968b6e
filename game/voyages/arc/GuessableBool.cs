using InspectorExpressions;

namespace ArcConsistency;

/// <summary>Proposes a yes for the yes or no beside it, with a weight that chance decides.</summary>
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
