namespace Varnhold.Skerrywar.Chapter;

/// <summary>Hands out its things in turn, at random where several have waited equally long.</summary>
/// <param name="weight">How often a thing comes, compared with the others.</param>
public sealed class FairBag<T>(IEnumerable<T> items, Func<T, float> weight)
{
    sealed class FairBagEntry(T item, float step)
    {
        public readonly T item = item;
        public readonly float step = step;

        /// <summary>The share that has been handed out.</summary>
        public float score;
    }

    readonly List<FairBagEntry> entries = [.. items.Select(item => new FairBagEntry(item, 1 / weight(item)))];

    public FairBag(IEnumerable<T> items) : this(items, static _ => 1) { }

    public int Count => entries.Count;

    public T Draw() => Draw(entries);

    /// <summary>Draws from the things that meet a condition, or from all if none does.</summary>
    public T DrawWhere(Predicate<T> condition) => TryDrawWhere(condition, out var item) ? item : Draw();

    /// <summary>Draws from the things that meet a condition. False, and nothing changes, if none does.</summary>
    public bool TryDrawWhere(Predicate<T> condition, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out T item)
    {
        var some = entries.FindAll(entry => condition(entry.item));
        item = some.Count > 0 ? Draw(some) : default;
        return some.Count > 0;
    }

    static T Draw(List<FairBagEntry> from)
    {
        var next = from.OrderBy(static entry => entry.score).ThenBy(static _ => Chance.Main.Float()).First();
        next.score += next.step;
        return next.item;
    }
}
