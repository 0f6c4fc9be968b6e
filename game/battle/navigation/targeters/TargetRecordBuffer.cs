using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>Where one ability can be aimed from each spot of an island. It is used again on the next island, so it only grows.</summary>
public sealed class TargetRecordBuffer
{
    /// <param name="targets">By the index of the spots.</param>
    /// <param name="errorTerm">Why there are none; empty if there are some, null as long as nobody has looked.</param>
    public record struct Record(BitSet192 targets, string? errorTerm);

    /// <summary>One for each spot from which the ability may be used.</summary>
    public readonly List<Record> records = [];

    public void Clear() => CollectionsMarshal.AsSpan(records).Clear();

    public void EnsureCount(int count)
    {
        records.EnsureCapacity(count);
        while (records.Count < count) records.Add(default);
    }
}
