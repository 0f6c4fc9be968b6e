namespace Varnhold.Skerrywar;

/// <summary>Stands on a squad's object or below it, and knows which one.</summary>
public abstract class SquadComponent : ChildComponent<Squad>
{
    public Squad? squad => GetParent();

    /// <summary>That of the island where the player is.</summary>
    protected static NavigationMesh? navMesh => NavigationMesh.Current;
}
