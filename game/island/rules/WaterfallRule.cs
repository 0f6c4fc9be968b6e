/*
 * Thins out the set's undecided pieces whenever one of them is placed. Register gives all types of
 * the set one tracker, so they share its columns until the solver's reset empties them. A removal
 * that fails ends the work and makes OnPlaced answer false.
 */
namespace Varnhold.SetRules;

/// <summary>Keeps waterfalls apart and few, and lets only one fall from high up.</summary>
public sealed class WaterfallRule : SetRule
{
    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        var tracker = new WaterfallTracker(this);
        foreach (var type in types) type.onPlaced.Add(tracker);
        solver.onReset += tracker.Reset;
    }

    /// <summary>What the rule remembers of one island.</summary>
    sealed class WaterfallTracker(WaterfallRule rule) : IOnPlaced
    {
        const int highUp = 4;

        readonly HashSet<int> columns = [];

        public void Reset() => columns.Clear();

        public bool OnPlaced(Domino domino, DominoSolver solver)
        {
            if (!CaveRule.RemoveTwinsBeside(domino, solver)) return false;
            // For size.x 10 and size.y 5 this is 8 - 1.5 = 6.5: the seventh column, itself already
            // added, makes undecided pieces outside those seven go.
            var most = 0.8f * solver.size.x + -0.3 * solver.size.y;
            if (columns.Add(Column(domino)) && columns.Count > most && !RemoveWhere(other => !columns.Contains(Column(other))))
                return false;
            return domino.position.y < highUp || RemoveWhere(other => other.position.y >= highUp);

            // Height is left out, so pieces above one another count as one column.
            int Column(Domino of) => of.position.x + of.position.z * solver.size.x;

            bool RemoveWhere(Predicate<Domino> isTooMuch)
            {
                foreach (var other in solver.dominoes)
                    if (other.state == Domino.State.idle && rule.moduleSet.Contains(other.placement.firstModule)
                        && isTooMuch(other) && !solver.RemoveDomino(other)) return false;
                return true;
            }
        }
    }
}
