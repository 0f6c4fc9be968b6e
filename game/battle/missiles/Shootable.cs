namespace Varnhold.Skerrywar;

/// <summary>An arrow, an axe: something that somebody shoots.</summary>
public abstract class Shootable : SelfPoolingPrefab
{
    public readonly WeakRef<Agent> shooter = new();
}
