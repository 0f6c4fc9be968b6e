using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>
/// Where one ability can be aimed from each spot of an island. The buffer is used again on the next island, so it only grows.
/// </summary>
public sealed class TargetRecordBuffer
{
    /// <param name="targets">The spots that can be aimed at, by their index.</param>
    /// <param name="errorTerm">
    /// The text that says why there are no targets; empty if there are some, null until all spots have been looked at.
    /// </param>
    public record struct Record(BitSet192 targets, string? errorTerm)
    {
        int gravest;

        /// <summary>How many spots have been looked at.</summary>
        public int looked;

        /// <summary>The gravest reason against one of them.</summary>
        public int reason
        {
            readonly get => looked == 0 ? ITargeter.noReason : gravest;
            set => gravest = value;
        }

        public readonly bool IsComplete => errorTerm is not null;
    }

    /// <summary>The records, one for each spot from which the ability may be used.</summary>
    public readonly List<Record> records = [];

    public void Clear() => CollectionsMarshal.AsSpan(records).Clear();

    public void EnsureCount(int count)
    {
        records.EnsureCapacity(count);
        while (records.Count < count) records.Add(default);
    }
}
