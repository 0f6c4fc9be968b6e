namespace Varnhold.Skerrywar.UI;

/// <summary>What stands below an island on the chart: its number or name, and its stars.</summary>
static class IslandLabel
{
    /// <param name="stars">How many stars were won there.</param>
    public static SceneObject Build(LevelTopology level, IslandFate fate, int stars)
    {
        const float height = 56, starSize = 42, lockSize = 36, gap = 8;
        var number = Words.Plain($"{level.chapterId}–{level.index}");
        var label = ChartSigns.Group("Label");
        switch (fate)
        {
            case IslandFate.Next:
                label.Add(ChartSigns.Light(470, 130, Palette.paper));
                label.Add(Line(0, height * 1.4f, Lettering.Name(Words.Plain(level.Name), Lettering.islandName)));
                label.Add(Marks.Stars(Place.InMiddle(3 * starSize, starSize, -height), 0));
                break;
            case IslandFate.Won:
                label.Add(Line(0, height, Lettering.Name(number)));
                label.Add(Marks.Stars(Place.InMiddle(3 * starSize, starSize, -height * 0.85f), stars));
                break;
            case IslandFate.Locked:
                var words = Lettering.Name(number, colour: Palette.softInk);
                var besideWords = new Vector2(-words.PreferredWidth / 2 - gap, 3);
                label.Add(Marks.Mark(new() { SizeDelta = new(lockSize), AnchoredPosition = besideWords }, "lock", Palette.softInk));
                label.Add(Line(lockSize / 2, height, words));
                break;
            default:
                label.Add(Line(0, height, Lettering.Name(number, colour: Palette.sea)));
                break;
        }
        return label;
    }

    static SceneObject Line(float left, float height, Label words) =>
        new("Words", new RectTransform { SizeDelta = new(460, height), AnchoredPosition = new(left, 0) }) { words };
}
