namespace Varnhold.SetRules;

/// <summary>Says that the set's modules are houses, which like to stand high up and apart.</summary>
public sealed class HouseSet : SetRule
{
    /// <summary>The set's rank: an island takes its first house from the set with the highest one.</summary>
    public float priority = 1;

    public override void PrepareModule(Module module)
    {
        var house = module.GetBelow<House>(inactive: true)
            ?? throw new InvalidOperationException($"{module} stands in the house set {Name}, but has no house");
        module.house = true;
        module.houseValue = house.coins;
        module.forcedNavigability = true;
    }

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        var hook = new HouseHook();
        foreach (var type in types) type.AddRule(hook);
    }

    sealed class HouseHook : IOnDominoCreated, IOnPlaced
    {
        const float atGroundLevel = 0.4f, besideAnother = 0.4f;

        /// <summary>How far houses of one kind keep away from each other, in cells.</summary>
        static readonly Vector3 margin = new(4, 0, 4);

        public void OnDominoAdded(Domino domino, DominoSolver solver)
        {
            if (domino.position.y == 0 && solver.size.y >= 2) domino.weight *= atGroundLevel;
            domino.weight *= 1 + 0.1f * domino.placement.claims.Length;
            domino.weight *= 1 + 0.1f * domino.position.y;
        }

        public bool OnPlaced(Domino domino, DominoSolver solver)
        {
            var around = domino.worldBounds with { HalfSize = domino.worldBounds.HalfSize + margin };
            foreach (var other in solver.dominoes)
                if (other.placement.firstModule == domino.placement.firstModule && other.worldBounds.Intersects(around))
                    other.score *= besideAnother;
            return true;
        }
    }
}
