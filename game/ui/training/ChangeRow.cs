namespace Varnhold.Skerrywar.UI;

/// <summary>A value as it is now, and what a lesson makes of it: 3 → 4.</summary>
public sealed class ChangeRow : Component
{
    const float height = 72;

    readonly Label what = Lettering.Plain(default), now = Lettering.Plain(default, colour: Palette.softInk),
        next = Lettering.Name(default, 50);
    readonly SceneObject arrow = Marks.Mark(new() { SizeDelta = new(40), LocalEuler = new(0, 0, 180) }, "arrow", Palette.softInk);

    public static ChangeRow Make()
    {
        var row = new ChangeRow();
        (row.now.BestFit, row.next.BestFit) = (false, false);
        var line = Panels.Divider(Place.AcrossTop(0, 0, 2.5f));
        line.Add(new LayoutElement { IsIgnored = true });
        _ = new SceneObject("Change", new RectTransform { SizeDelta = new(0, height) })
        {
            row, new LayoutElement { PreferredSize = new(-1, height) }, new RowLayout { Spacing = 16, Alignment = new(0, 0.5f) },
            line,
            new SceneObject("What", new RectTransform())
            {
                row.what, new LayoutElement { PreferredSize = new(0, -1), FlexibleSize = new(1, -1) },
            },
            new SceneObject("Now", new RectTransform()) { row.now }, row.arrow, new SceneObject("Next", new RectTransform()) { row.next },
        };
        return row;
    }

    public void Show(Lesson.Change change)
    {
        what.words = change.what;
        now.words = Words.Plain(change.now);
        next.words = Words.Plain(change.next ?? "");
        arrow.Active = next.Object.Active = change.next is not null;
    }
}
