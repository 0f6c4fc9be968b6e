namespace Varnhold.Skerrywar;

/// <summary>A part of a squad, on its object or below it.</summary>
public abstract class SquadComponent : ChildComponent<Squad>
{
    public Squad? squad => GetParent();

    /// <summary>The ground of the island where the player is.</summary>
    protected static NavigationMesh? navMesh => NavigationMesh.Current;
}
