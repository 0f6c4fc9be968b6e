namespace Varnhold.Skerrywar;

public abstract class EvacuateAbility : TargetableAbility;
