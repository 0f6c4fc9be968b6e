namespace Varnhold.SetRules;

/// <summary>Clears a ring around a placed module, on its own storey, of others like it.</summary>
public sealed class NotNextToSelf : SetRule, IOnPlaced
{
    public enum Mode
    {
        /// <summary>The ring is cleared of the same module.</summary>
        Self = 0,

        /// <summary>The ring is cleared of all modules of the set.</summary>
        Set = 1,
    }

    public Mode mode;

    /// <summary>How many cells around the module are left alone.</summary>
    public int innerMargin = 2;

    /// <summary>How far the ring of cleared cells beyond those reaches.</summary>
    public int outerMargin = 3;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.onPlaced.Add(this);
    }

    public bool OnPlaced(Domino domino, DominoSolver solver)
    {
        Box outer = Around(outerMargin), inner = Around(innerMargin);
        Int3 from = (Int3)outer.Min, to = (Int3)outer.Max;
        var y = domino.position.y;
        for (var x = from.x; x <= to.x; x++)
        {
            for (var z = from.z; z <= to.z; z++)
            {
                var at = new Int3(x, y, z);
                if (inner.Contains(at) || !solver.Contains(at) || solver.SlotAt(at) is not { hasDomino: false } slot) continue;
                for (var i = slot.candidates.Length - 1; i >= 0; i--)
                    if (slot.candidates[i] is { state: Domino.State.idle } other && IsSame(other, domino) && !solver.RemoveDomino(other))
                        return false;
            }
        }
        return true;

        Box Around(int margin) => new(
            domino.worldBounds.Centre with { Y = domino.position.y },
            domino.worldBounds.HalfSize with { Y = 0 } + new Vector3(margin, 0, margin));
    }

    bool IsSame(Domino other, Domino placed) => mode == Mode.Set
        ? moduleSet.Contains(other.placement.firstModule)
        : other.placement.firstModule == placed.placement.firstModule;
}
