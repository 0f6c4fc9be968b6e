namespace Varnhold.Skerrywar.UI;

/// <summary>A hero's trait: its name, from when on he has it, and below that what it does, also while it is still asleep.</summary>
public sealed class TraitRow : Component
{
    public const float nameHeight = 50, letters = 30;

    readonly Label name = Lettering.Plain(default, Lettering.note), wakes = Lettering.Plain(default, letters, Palette.softInk,
        TextAlignment.MiddleRight);
    readonly Label text = Lettering.Story(default, letters);

    public static TraitRow Make()
    {
        var row = new TraitRow();
        _ = new SceneObject("Trait", new RectTransform())
        {
            row, new ColumnLayout { StretchesWidth = true },
            new SceneObject("Head", new RectTransform { SizeDelta = new(0, nameHeight) })
            {
                new LayoutElement { PreferredSize = new(-1, nameHeight) }, Panels.Divider(Place.AcrossTop(0, 0, 2.5f)),
                new SceneObject("Name", Place.Between(0, 250)) { row.name },
                new SceneObject("Wakes", Place.AtRight(0, 0, 244, nameHeight)) { row.wakes },
            },
            new SceneObject("Text", new RectTransform()) { row.text },
        };
        return row;
    }

    public void Show(Lesson.Trait trait) => (name.words, text.words, wakes.words) = (trait.name, trait.text, trait.wakes);
}
