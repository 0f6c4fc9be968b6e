namespace Varnhold.Skerrywar;

/// <summary>A part of an island.</summary>
public abstract class IslandComponent : ChildComponent<Island>
{
    public Island? island => GetParent();

    public void SetIsland(Island value) => SetParent(value);
}
