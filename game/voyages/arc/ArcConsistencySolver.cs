namespace ArcConsistency;

/// <summary>Solves the puzzle below it: finds a number for each unknown so that all rules hold.</summary>
/// <remarks>
/// The solver strikes numbers that a rule can't support, until nothing changes any more. Then it tries the guesses, the heaviest first. A
/// guess that leads into a contradiction is tried last from then on, and dropped if it fails again, so there is always an end.
/// </remarks>
public sealed class ArcConsistencySolver : Component
{
    bool initialised;
    Arc[] arcs = [];
    Domain[] domains = [];
    IGuessable[] guessables = [];
    readonly Stack<Arc> pending = new();
    readonly List<Guess> guesses = [];
    readonly HashSet<Guess> failedOnce = [];

    /// <summary>Whether the rules alone have struck all they can, and guesses are being tried.</summary>
    bool isGuessing;

    /// <summary>The arc at which the last attempt failed.</summary>
    Arc? contradiction;

    /// <summary>Solves the puzzle in short steps. At the end every unknown holds its answer.</summary>
    public IEnumerator Solve()
    {
        if (!initialised)
            foreach (var _ in Setup()) yield return null;

        guesses.Clear();
        failedOnce.Clear();
        guesses.AddRange(guessables.SelectMany(provider => provider.GetGuesses()).OrderBy(guess => guess.weight));
        for (var isSolved = false; !isSolved;)
        {
            isSolved = true;
            foreach (var isSound in Attempt())
            {
                yield return null;
                if (isSound) continue;
                isSolved = false;
                break;
            }
            if (isSolved || isGuessing) continue;
            KeepFirstValues();
            isSolved = true;
        }
        yield return null;
    }

    /// <summary>Looks for faults in the rules before anything depends on them, and leaves out a rule that has one.</summary>
    IEnumerable Setup()
    {
        yield return null;
        foreach (var domain in AllBelow<Domain>())
            if (domain is not DomainSum && domain.AllValues.Count == 0)
                Log.Error($"{domain.Object.Path}: this unknown has no value that it could take");
        foreach (var rule in AllBelow<ArcRule>())
        {
            if (!rule.Enabled) continue;
            if (rule.FindFault() is { } fault) Log.Error($"{rule}: the rule is left out. {fault}");
            else rule.CreateArcs();
        }
        yield return null;
        arcs = [.. AllBelow<Arc>()];
        foreach (var arc in arcs) arc.Register();
        domains = [.. AllBelow<Domain>()];
        guessables = [.. AllBelow<IGuessable>()];
        initialised = true;
    }

    /// <summary>Goes from all values to the answer. A step that gives false has met a contradiction.</summary>
    IEnumerable<bool> Attempt()
    {
        isGuessing = false;
        yield return true;
        foreach (var domain in domains) domain.ResetValues();
        yield return true;
        foreach (var arc in arcs) Enqueue(arc);
        yield return true;
        foreach (var isSound in Propagate()) yield return isSound;
        yield return true;
        isGuessing = true;
        foreach (var isSound in ApplyGuesses()) yield return isSound;
        yield return true;
    }

    IEnumerable<bool> Propagate()
    {
        while (pending.TryPop(out var arc))
        {
            var isSound = Revise(arc);
            arc.queued = false;
            yield return isSound;
        }
    }

    /// <summary>Strikes the values that an arc's rule can't support. False when that was the last value.</summary>
    bool Revise(Arc arc)
    {
        var values = arc.domain.values;
        var isReduced = false;
        for (var i = values.Count - 1; i >= 0; i--)
        {
            if (arc.rule.Supports(arc.domain, values[i])) continue;
            values.RemoveAt(i);
            isReduced = true;
            if (values.Count > 0) continue;
            contradiction = arc;
            return false;
        }
        if (isReduced) EnqueueNeighbours(arc.domain);
        return true;
    }

    IEnumerable<bool> ApplyGuesses()
    {
        for (var i = guesses.Count - 1; i >= 0; i--)
        {
            var guess = guesses[i];
            if (!guess.TryApply()) continue;
            EnqueueNeighbours(guess.domain);
            foreach (var isSound in Propagate())
            {
                if (!isSound)
                {
                    guesses.RemoveAt(i);
                    if (failedOnce.Add(guess)) guesses.Insert(0, guess);
                }
                yield return isSound;
            }
        }
        guesses.Clear();
        yield return true;
    }

    void EnqueueNeighbours(Domain domain)
    {
        foreach (var arc in domain.arcs)
        {
            Enqueue(arc);
            foreach (var other in arc.rule.arcs) Enqueue(other);
        }
    }

    bool Enqueue(Arc arc)
    {
        if (arc.queued) return false;
        pending.Push(arc);
        return arc.queued = true;
    }

    /// <summary>
    /// Settles each unknown on its first value, so that the game goes on although the rules contradict each other, and logs it.
    /// </summary>
    void KeepFirstValues()
    {
        Log.Error($"{Object.Path}: the rules contradict each other: {contradiction!.rule} "
            + $"leaves nothing for {contradiction.domain.Name}. Every unknown takes its first value");
        foreach (var arc in arcs) arc.queued = false;
        pending.Clear();
        foreach (var domain in domains)
        {
            domain.ResetValues();
            if (domain.values.Count > 1) domain.values.RemoveRange(1, domain.values.Count - 1);
        }
    }
}
