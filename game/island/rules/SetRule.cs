namespace Varnhold.SetRules;

/// <summary>Says where, how often or how readily the modules of the set beside it stand.</summary>
/// <remarks>
/// Many islands are solved at once with the same rules: what a rule remembers of one island belongs into a hook object made
/// for it.
/// </remarks>
public abstract class SetRule : ModuleSetComponent
{
    /// <summary>Called when a module joins the set while the library is built.</summary>
    public virtual void PrepareModule(Module module) { }

    /// <summary>Called when an island is set up, with those of its pieces that belong to the set.</summary>
    public abstract void Register(DominoSolver solver, IReadOnlyList<DominoType> types);

    /// <summary>Takes back all pieces of the set that are still undecided.</summary>
    public bool RemoveAllOfSet(DominoSolver solver)
    {
        foreach (var domino in solver.dominoes)
            if (domino.state == Domino.State.idle && moduleSet.Contains(domino.placement.firstModule) && !solver.RemoveDomino(domino))
                return false;
        return true;
    }
}

/// <summary>Asked before a piece becomes a candidate; may forbid it a place.</summary>
public interface IAllowPlacement
{
    bool AllowPlacement(Vector3 position, Placement placement, DominoSolver solver);
}

public interface IOnDominoCreated
{
    void OnDominoAdded(Domino domino, DominoSolver solver);
}

/// <summary>Told when a piece was placed. Answers false when the island has become impossible.</summary>
public interface IOnPlaced
{
    bool OnPlaced(Domino domino, DominoSolver solver);
}

/// <summary>Told when only one candidate of a cell is left that shows a neighbour a certain side.</summary>
public interface IOnLast
{
    /// <param name="claim">The claim of the candidate that was removed.</param>
    bool OnLast(Domino last, DominoSolver solver, int side, Claim claim, Slot slot);
}

public interface IOnRemoved
{
    bool OnRemoved(Domino domino, DominoSolver solver);
}
