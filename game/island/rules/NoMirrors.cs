/*
 * Looks across one side of a piece into a neighbouring slot that is still undecided, and withdraws
 * the candidate that is the same module reflected in that side. OnLast builds the reflected matrix
 * and compares it only with candidates whose opposite side shows the same key. It returns false
 * when the solver can't remove the match.
 */
namespace Varnhold.SetRules;

/// <summary>Keeps modules from facing their own mirror image.</summary>
public sealed class NoMirrors : SetRule, IOnLast
{
    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.onLast.Add(this);
    }

    public bool OnLast(Domino last, DominoSolver solver, int side, Claim claim, Slot slot)
    {
        if (slot.neighbours[side] is not { hasDomino: false } neighbour) return true;
        var mirrored = last.placement.firstOrientedModule.settings.matrix
            * Matrix4x4.CreateScale(Mirror(WorldConstants.directionComponent[side]));
        foreach (var number in solver.ClaimsShowing(WorldConstants.oppositeDirection[side], claim.keys[side]))
        {
            // A piece can claim several cells, so the candidate may be the piece itself.
            if (neighbour.candidates[number] is not { } twin || twin == last || twin.state == Domino.State.removing) continue;
            var oriented = twin.placement.firstOrientedModule;
            if (oriented.module != last.placement.firstModule || !IsNear(oriented.settings.matrix, mirrored)) continue;
            // The first match ends the search; one that isn't idle is left as it is.
            return twin.state != Domino.State.idle || solver.RemoveDomino(twin);
        }
        return true;
    }

    static Vector3 Mirror(int component) => component switch { 0 => new(-1, 1, 1), 1 => new(1, -1, 1), _ => new(1, 1, -1) };

    static bool IsNear(Matrix4x4 a, Matrix4x4 b) => a.X.Near(b.X) && a.Y.Near(b.Y) && a.Z.Near(b.Z) && a.W.Near(b.W);
}
