namespace Varnhold.Skerrywar.UI;

static class RowFit
{
    /// <summary>Lets a row be as large as it is drawn, or so small that all that is in it has room.</summary>
    /// <param name="scale">The scale of a row with room enough.</param>
    public static void Fit(this SceneObject row, float scale = 1)
    {
        var (place, spacing) = ((RectTransform)row.Transform, row.Get<RowLayout>()!.Spacing);
        var length = -spacing;
        foreach (var thing in row.Children)
            if (thing.Active && thing.Get<LayoutElement>() is not { IsIgnored: true })
                length += ((RectTransform)thing.Transform).SizeDelta.X + spacing;
        place.LocalScale = new(scale * Math.Min(1, place.SizeDelta.X / Math.Max(length, 1)));
    }
}
