namespace Varnhold.Skerrywar;

/// <summary>Fights with what it has in its hands.</summary>
public abstract class CloseCombatBrain : Brain
{
    public abstract Attack MakeAttack(Agent target);
}
