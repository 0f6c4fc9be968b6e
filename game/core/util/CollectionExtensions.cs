using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>What the game often does with lists, beyond .NET's own.</summary>
public static class CollectionExtensions
{
    public static bool HasIndex<T>(this IReadOnlyCollection<T> list, int index) => index >= 0 && index < list.Count;

    /// <summary>The element at an index; for an index beyond the ends, the first or last one.</summary>
    public static T ClampedAt<T>(this IReadOnlyList<T> list, int index) => list[Math.Clamp(index, 0, list.Count - 1)];

    /// <summary>Takes the last element off; null when there is none.</summary>
    public static T? PopLast<T>(this List<T> list) where T : class
    {
        if (list.Count == 0) return null;
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    public static void Shuffle<T>(this List<T> list) => Shuffle(CollectionsMarshal.AsSpan(list));

    public static void Shuffle<T>(this Span<T> items)
    {
        for (var i = 0; i < items.Length - 1; i++)
        {
            var j = Chance.Main.Int(i, items.Length);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    /// <summary>Shuffles so that heavy elements tend to come first; those of weight 0 are last.</summary>
    public static void ShuffleWeighted<T>(this List<T> list, Func<T, float> weight) =>
        ShuffleWeighted(CollectionsMarshal.AsSpan(list), weight);

    public static void ShuffleWeighted<T>(this Span<T> items, Func<T, float> weight)
    {
        var keys = new float[items.Length];
        for (var i = 0; i < keys.Length; i++) keys[i] = -weight(items[i]) * Chance.Main.Float();
        keys.AsSpan().Sort(items);
    }

    /// <summary>Sorts in place and leaves equal elements in their order. For short lists, or such as are nearly in order.</summary>
    public static void StableSort<T>(this List<T> list, Comparison<T> compare)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var item = list[i];
            var at = i;
            for (; at > 0 && compare(list[at - 1], item) > 0; at--) list[at] = list[at - 1];
            list[at] = item;
        }
    }
}
