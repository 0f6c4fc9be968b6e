namespace Varnhold.SetRules;

/// <summary>Keeps each module of the set from standing beside another one of its kind that looks the same way.</summary>
public sealed class CaveRule : SetRule, IOnPlaced
{
    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.onPlaced.Add(this);
    }

    public bool OnPlaced(Domino domino, DominoSolver solver) => RemoveTwinsBeside(domino, solver);

    /// <summary>Withdraws the candidates of the same module in the cells beside a placed one that face within 60° of it.</summary>
    internal static bool RemoveTwinsBeside(Domino domino, DominoSolver solver)
    {
        foreach (var claim in domino.placement.claims)
        {
            foreach (var side in sides)
            {
                if (solver.SlotAt(domino.position + claim.pos).neighbours[side] is not { } slot) continue;
                for (var i = slot.candidates.Length - 1; i >= 0; i--)
                {
                    if (slot.candidates[i] is not { state: Domino.State.idle } twin
                        || twin.placement.firstModule != domino.placement.firstModule) continue;
                    if (Vector3.Dot(claim.normal, solver.claims[i].normal) >= 0.5f && !solver.RemoveDomino(twin)) return false;
                }
            }
        }
        return true;
    }

    static readonly int[] sides = [0, 1, 3, 4];
}
