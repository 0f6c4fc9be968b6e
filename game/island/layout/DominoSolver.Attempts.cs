namespace Varnhold;

/// <summary>Attempts at an island, each from the same state with another seed.</summary>
public sealed partial class DominoSolver
{
    /// <summary>After this many failed attempts the level's wishes for beaches and coins are eased, and again after as many more.</summary>
    const int attemptsBeforeEasing = 12;

    /// <summary>After so many easings nothing is left of the wishes.</summary>
    const int easings = 4;

    /// <summary>
    /// Seeds from here on belong to attempts with eased wishes: the next three bits say how much. So a level that
    /// keeps the seed of its island gets the same one again, whatever it has been asking for.
    /// </summary>
    public const int easedSeeds = 0x7FF80000;

    const int easingBits = 16;

    /// <summary>How much of the island's width and depth soldiers have to get to.</summary>
    const float smallestReach = 0.7f;

    const int smallTarget = 4;
    const float houseFactor = 10, risingFactor = 1.5f, wideningFactor = 2;

    /// <summary>Whether the solver looks for the cells that soldiers get to. It does so from the first house on.</summary>
    public bool trackNavigability { get; private set; }

    int orderCursor;

    int easing => seed2 >= easedSeeds ? ((seed2 - easedSeeds) >> easingBits) + 1 : 0;

    /// <summary>What is left of <see cref="minimumBeach"/> in the present attempt.</summary>
    public float wantedBeach { get; private set; }

    int wantedCoins;

    /// <summary>Lets the next attempts ask for less beach and fewer coins. False if they ask for nothing any more.</summary>
    public bool Ease()
    {
        if (easing >= easings) return false;
        seed2 = easedSeeds | easing << easingBits | seed2 & (1 << easingBits) - 1;
        return true;
    }

    /// <summary>Makes attempts until one succeeds. The last step is broken if none does, and <see cref="message"/> says why.</summary>
    public IEnumerator<GenInfo> Solve()
    {
        if (isImpossible)
        {
            Fail($"{name}: the pieces and rules of the library leave nothing for some of {size} cells");
            yield return new(message, GenInfo.InterruptMode.broken);
            yield break;
        }
        if (solved || failed) Reset();
        yield return new("Resolving", GenInfo.InterruptMode.forceInterrupt);
        for (var failures = 0; !ResolvePass().All(isSound => isSound);)
        {
            if (stopRequested) yield break;
            onFailure(message);
            Reset();
            if (++failures % attemptsBeforeEasing == 0 && !Ease())
            {
                Fail($"{name}: no island of {size} cells was found in {failures} attempts, "
                    + $"the last one without wishes for beaches and coins. It ended with: {message}");
                yield return new(message, GenInfo.InterruptMode.broken);
                yield break;
            }
            yield return new("Resetting");
        }
        yield return new("Done");
    }

    /// <summary>Makes one attempt: a step for each piece that is placed or removed, false for a contradiction.</summary>
    public IEnumerable<bool> ResolvePass()
    {
        state = State.Resolve;
        orderCursor = 0;
        var share = 1 - Math.Min(easing, easings) / (float)easings;
        wantedBeach = minimumBeach * share;
        wantedCoins = Math.Max((int)(coinTarget * share), Math.Min(coinTarget, 1));
        Randomize();
        trackNavigability = true;
        if (FirstHouse() is { } first)
        {
            navigableBounds = openBounds = default;
            foreach (var claim in first.placement.claims)
            {
                if (!claim.anyNavigable) continue;
                var slot = SlotAt(first.position + claim.pos);
                if (openSlots.Count == 0) navigableBounds = openBounds = new(slot.position, Vector3.Zero);
                Open(slot);
            }
            yield return Place(first);
            while (NextExplored() is { } next) yield return Place(next);
            if (navigableBounds.Min.Y > 0) yield return Fail("navigableBounds.min.y > 0");
            if (Extent(navigableBounds) < smallestReach * Extent(gridBounds.Grown(-0.5f))) yield return Fail("navigable bounds too small");
        }
        if (beach < wantedBeach) yield return Fail("beach < minimumBeach");

        trackNavigability = false;
        while (remaining > 0)
        {
            var next = order[orderCursor++];
            if (next.state != Domino.State.idle) continue;
            yield return !stopRequested && (next.placement.forcedNavigability ? RemoveDomino(next) : Place(next));
        }
        if (order.Exists(domino => domino.state == Domino.State.done && !DominoFits(domino)))
            yield return Fail("domino.state == Domino.State.done && !DominoFits(domino)");

        solved = true;
        result = new(size, slots.Length);
        foreach (var domino in order)
            if (domino.state == Domino.State.done) result.dominos.Add(new(domino.chosenModule, domino.placement, domino.position));
        yield return true;
    }

    static float Extent(Box box) => box.Size.X + box.Size.Z;

    Domino? FirstHouse() => houseSet is null ? null
        : order.Find(domino => domino.state == Domino.State.idle
            && houseSet.Contains(domino.placement.firstModule) && IsAffordable(domino));

    /// <summary>Whether the level's wish for coins allows a house. An island for few coins has no rich houses.</summary>
    bool IsAffordable(Domino house) => wantedCoins >= smallTarget || house.placement.firstModule.houseValue <= wantedCoins;

    /// <summary>
    /// The best piece for any of the cells to which soldiers can get. None when there is no such cell, or nothing that may
    /// stand there.
    /// </summary>
    Domino? NextExplored()
    {
        if (stopRequested) return null;
        var density = (float)wantedCoins / slots.Length;
        var filled = 0;
        foreach (var count in filledPerLayer) filled += count;
        Domino? best = null;
        var highest = float.MinValue;
        foreach (var slot in openSlots)
        {
            var layer = slot.position.y;
            var wantsHouse = coins < wantedCoins
                && ((float)coins / filled < density * 1.2f || (float)coinsPerLayer[layer] / filledPerLayer[layer] < density * 1.5f);
            foreach (var candidate in slot.candidates)
            {
                if (candidate is not { state: Domino.State.idle }) continue;
                var score = candidate.score;
                if (candidate.placement.house)
                {
                    if (!wantsHouse || !IsAffordable(candidate)) continue;
                    score *= houseFactor;
                }
                if (candidate.placement.navigable) score *= Gain(candidate);
                if (score <= highest) continue;
                best = candidate;
                highest = score;
            }
        }
        return best;
    }

    /// <summary>How much more a piece is worth because it leads to other storeys or towards the rim.</summary>
    float Gain(Domino candidate) => Gain(navigableBounds, candidate.worldNavigableBounds) * Gain(openBounds, candidate.worldOpenBounds);

    float Gain(Box known, Box added)
    {
        var beyond = Vector3.Abs(added.Centre - known.Centre) + added.HalfSize - known.HalfSize;
        return (beyond.Y > 0 ? size.y * risingFactor : 1) * (beyond.X > 0 || beyond.Z > 0 ? wideningFactor : 1);
    }
}
