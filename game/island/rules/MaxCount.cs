namespace Varnhold.SetRules;

/// <summary>Limits how often a module, or any of a set, stands on an island.</summary>
public sealed class MaxCount : SetRule
{
    public enum Scope
    {
        /// <summary>Each module has its own limit.</summary>
        Self = 0,

        /// <summary>All modules of the set share one.</summary>
        Set = 1,
    }

    public Scope scope;
    public int count;
    public float perWidth;
    public float perHeight;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        var limit = Maths.Round(perWidth * solver.size.x + count + perHeight * solver.size.y);
        if (scope == Scope.Set)
        {
            var counter = new SetCounter(this, limit);
            foreach (var type in types) type.onPlaced.Add(counter);
            solver.onReset += counter.Restart;
        }
        else
        {
            foreach (var type in types)
            {
                var counter = new ModuleCounter(type.placement.firstModule, limit);
                type.onPlaced.Add(counter);
                solver.onReset += counter.Restart;
            }
        }
    }

    /// <summary>Counts the pieces of a module. The one that uses up the limit still stands; undecided ones are removed.</summary>
    sealed class ModuleCounter(Module module, int limit) : IOnPlaced
    {
        int placed;

        public void Restart() => placed = 0;

        public bool OnPlaced(Domino domino, DominoSolver solver)
        {
            if (++placed < limit) return true;
            foreach (var other in solver.dominoes)
                if (other.placement.firstModule == module && !solver.RemoveDomino(other)) return false;
            return true;
        }
    }

    sealed class SetCounter(MaxCount rule, int limit) : IOnPlaced
    {
        int placed;

        public void Restart() => placed = 0;

        public bool OnPlaced(Domino domino, DominoSolver solver) => ++placed < limit || rule.RemoveAllOfSet(solver);
    }
}
