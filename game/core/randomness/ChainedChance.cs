namespace Varnhold.Skerrywar;

/// <summary>
/// A random stream for jobs that are spread over frames. They come out the same whatever else draws from the game's generator meanwhile.
/// </summary>
public sealed class ChainedChance(int seed)
{
    Chance.Memory state = new Chance(seed).State;

    /// <summary>Lets a job take its next step, which draws from this stream. False if there is none.</summary>
    public bool Step(IEnumerator job)
    {
        var outer = Chance.Main.State;
        Chance.Main.State = state;
        try { return job.MoveNext(); }
        finally
        {
            state = Chance.Main.State;
            Chance.Main.State = outer;
        }
    }
}
