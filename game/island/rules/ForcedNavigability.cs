namespace Varnhold.SetRules;

/// <summary>Modules that only stand where soldiers can get to, as long as others fit elsewhere.</summary>
public sealed class ForcedNavigability : SetRule
{
    public override void PrepareModule(Module module) => module.forcedNavigability = true;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types) { }
}
