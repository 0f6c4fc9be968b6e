namespace Varnhold.Skerrywar.UI;

/// <summary>Turns a menu over for languages that are read from the right: places, bars and lists, but not what they show.</summary>
public static class Mirror
{
    /// <summary>To be called before the menu comes into a scene.</summary>
    public static SceneObject TurnOver(SceneObject menu)
    {
        Flip((RectTransform)menu.Transform);
        KeepReadable(menu);
        return menu;
    }

    /// <summary>Words and pictures are turned back where they stand, unless they point somewhere.</summary>
    static void KeepReadable(SceneObject at)
    {
        if (at.Name == "arrow") return;
        switch (at.Get<Graphic>())
        {
            case InputField field:
                field.Text.Direction = TextDirection.RightToLeft;
                if (field.Placeholder is { } hint) hint.Alignment = Opposite(hint.Alignment);
                break;
            case Text text:
                text.Alignment = Opposite(text.Alignment);
                break;
            case Image or Portrait or RoundedBox { Object.Children.Count: 0 }:
                break;
            default:
                foreach (var child in at.Children) KeepReadable(child);
                return;
        }
        Flip((RectTransform)at.Transform);
    }

    /// <summary>The alignments are named row by row, three in each.</summary>
    static TextAlignment Opposite(TextAlignment alignment) => alignment + 2 * (1 - (int)alignment % 3);

    static void Flip(RectTransform place)
    {
        place.Pivot = new(1 - place.Pivot.X, place.Pivot.Y);
        place.LocalScale *= new Vector3(-1, 1, 1);
    }
}
