using Proto;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>An amount of something, to pay or to get.</summary>
public readonly record struct Thing(ERewardType kind, int id, long count)
{
    public static Thing Resource(ResourceId id, long count) => new(ERewardType.ResourceType, (int)id, count);

    public static Thing Item(int id, long count) => new(ERewardType.ItemType, id, count);

    /// <summary>Reads an entry of a price in a table: [kind, id, count].</summary>
    public static Thing Read(List<int> entry) => new((ERewardType)entry[0], entry[1], entry[2]);

    public static IEnumerable<Thing> ReadAll(List<IntegerList?> entries) => entries.OfType<IntegerList>().Select(entry => Read(entry.list));
}
