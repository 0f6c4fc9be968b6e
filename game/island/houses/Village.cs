namespace Varnhold.Skerrywar;

/// <summary>All houses of an island.</summary>
public sealed class Village : IslandComponent
{
    public IReadOnlyList<House> houses { get; private set; } = [];
}
