namespace Varnhold.Skerrywar;

/// <summary>Stands on a squad's object or below it, and knows which one.</summary>
public abstract class SquadComponent : Component
{
    readonly WeakRef<Squad> squadRef = new();

    public Squad? squad => squadRef.Target ?? (squadRef.Target = GetAbove<Squad>());

    /// <summary>That of the island where the player is.</summary>
    protected static NavigationMesh? navMesh => NavigationMesh.Current;
}
