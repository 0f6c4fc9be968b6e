using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>Proposes a yes for the yes or no beside it, with a weight that depends on the level.</summary>
public sealed class LevelGuessable : Component, IGuessable
{
    public LevelExpression probability = new();

    public IEnumerable<Guess> GetGuesses()
    {
        yield return new(Get<Domain>()!, 1, probability.Evaluate(GetAbove<LevelArcConsistency>()!, LevelRule.SaltOf(Object.Name)));
    }
}
