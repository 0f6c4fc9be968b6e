namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Shows a row, cell or card for each of some things. Shown anew, each thing keeps its own wherever it stands now, and with it the focus.
/// </summary>
/// <param name="parent">Holds the rows, and nothing else.</param>
public sealed class Rows<TRow>(SceneObject parent, Func<TRow> make) where TRow : Component
{
    readonly Dictionary<long, TRow> shown = [];
    readonly Stack<TRow> spare = [];

    /// <param name="number">Tells things apart.</param>
    public void Show<T>(IEnumerable<T> things, Func<T, long> number, Action<TRow, T> fill)
    {
        var before = new Dictionary<long, TRow>(shown);
        shown.Clear();
        var place = 0;
        foreach (var thing in things)
        {
            if (!before.Remove(number(thing), out var row)) row = Take();
            shown.Add(number(thing), row);
            row.Object.SiblingIndex = place++;
            row.Object.Active = true;
            fill(row, thing);
        }
        foreach (var row in before.Values)
        {
            row.Object.Active = false;
            spare.Push(row);
        }
    }

    /// <summary>The row of a thing, if it is shown.</summary>
    public TRow? Of(long number) => shown.GetValueOrDefault(number);

    TRow Take()
    {
        if (spare.TryPop(out var row)) return row;
        row = make();
        parent.Add(row.Object);
        return row;
    }
}
