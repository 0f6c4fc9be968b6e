namespace Varnhold.SetRules;

/// <summary>Lets the set's modules only stand where soldiers can get to, as long as others fit elsewhere.</summary>
public sealed class ForcedNavigability : SetRule
{
    public override void PrepareModule(Module module) => module.forcedNavigability = true;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types) { }
}
