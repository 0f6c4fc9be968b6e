namespace Varnhold.Skerrywar;

/// <summary>A part of an island that knows which one.</summary>
public abstract class IslandComponent : Component
{
    Island? known;

    public Island? island => known.Alive() ?? (known = GetAbove<Island>());

    public void SetIsland(Island value) => known = value;
}
