namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Things that can be won, one after the other: each with its picture and how many there are. A press on one tells what it is for.
/// </summary>
public sealed class Prizes : Component
{
    Rows<BaseItemCell> rows = null!;

    /// <param name="height">Of one thing.</param>
    /// <param name="haveCells">Whether each lies in a cell of its own.</param>
    /// <param name="arePressed">Whether they lie on a button, which gets all presses.</param>
    public static SceneObject Build(RectTransform place, float height, LayoutGroup layout, out Prizes prizes, bool haveCells = false,
        bool arePressed = false)
    {
        prizes = new();
        var made = new SceneObject("Prizes", place) { prizes, layout };
        prizes.rows = new(made, () => BaseItemCell.Make(height, haveCells, arePressed));
        return made;
    }

    public void Show(IEnumerable<ShowResData> things) =>
        rows.Show(things.Index(), static thing => thing.Index, static (cell, thing) => cell.Fill(thing.Item));
}
