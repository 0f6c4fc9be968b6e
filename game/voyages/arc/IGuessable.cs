namespace ArcConsistency;

/// <summary>Offers numbers to try for unknowns that the rules leave open.</summary>
public interface IGuessable
{
    IEnumerable<Guess> GetGuesses();
}
