namespace Varnhold.Skerrywar.UI;

/// <summary>Mirrors menus for languages that are read from the right: places, bars and lists, but not what they show.</summary>
/// <remarks>Words and pictures turn themselves back, also those that are added later.</remarks>
public static class Mirror
{
    public static SceneObject TurnOver(SceneObject menu)
    {
        Flip((RectTransform)menu.Transform);
        if (menu.ActiveInScene)
            foreach (var part in menu.AllBelow<IReadable>()) part.KeepReadable();
        return menu;
    }

    /// <summary>
    /// Whether a place is mirrored, so that its content is drawn from right to left. That is known even of something that is about to grow
    /// out of nothing.
    /// </summary>
    public static bool IsTurned(Transform place)
    {
        var isTurned = false;
        for (var part = place; part is not null; part = part.Parent) isTurned ^= part.LocalScale.X < 0 ^ part.LocalScale.Y < 0;
        return isTurned;
    }

    /// <summary>
    /// Lets a picture or text be seen the right way round in a mirrored place. Texts keep to the side on which a line begins.
    /// </summary>
    internal static void TurnBack(Graphic graphic)
    {
        if (!IsTurned(graphic.Transform)) return;
        Flip(graphic.RectTransform);
        if (graphic is Text text) text.Alignment = Opposite(text.Alignment);
    }

    /// <summary>The alignments are named row by row, three in each.</summary>
    internal static TextAlignment Opposite(TextAlignment alignment) => alignment + 2 * (1 - (int)alignment % 3);

    /// <summary>Mirrors a rectangle on the spot: it covers what it covered before.</summary>
    static void Flip(RectTransform place)
    {
        var before = Middle(place);
        place.Pivot = new(1 - place.Pivot.X, place.Pivot.Y);
        place.LocalScale *= new Vector3(-1, 1, 1);
        var moved = before - Middle(place);
        if (Math.Abs(moved) > 0.001f) place.LocalPosition += new Vector3(moved, 0, 0);
    }

    static float Middle(RectTransform place) => place.LocalPosition.X + place.Rect.Centre.X * place.LocalScale.X;
}
