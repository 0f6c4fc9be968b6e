namespace Varnhold.Skerrywar.UI;

/// <summary>A line of a list: a mark, with a dot if there is something new, words, and a note on the right.</summary>
public sealed class ListRow : Component
{
    public Image mark = null!;
    public Label words = null!, note = null!;
    public SceneObject news = null!;

    /// <summary>Done when the line is pressed.</summary>
    [NotCloned] public Action? press;

    public UIClickable button => Get<UIClickable>()!;

    /// <summary>Makes lines for a list that is 72 high or more a line.</summary>
    public static Func<ListRow> Maker(float height) => () =>
    {
        ListRow row = null!;
        row = Controls.Row("Row", height, "sword", "", "", () => row.press?.Invoke()).Get<ListRow>()!;
        return row;
    };
}
