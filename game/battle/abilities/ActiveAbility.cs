namespace Varnhold.Skerrywar;

/// <summary>Something special that a squad can do when the player says so.</summary>
public abstract class ActiveAbility : Component;
