namespace SpriteComposing;

/// <summary>What was drawn as one thing in several layers: its words, its place, and its layers to be coloured together.</summary>
public sealed class PsdGroup : Component
{
    /// <summary>What it draws, and the area that it stands for, in its own units.</summary>
    public Rect rect, area;

    public List<SpriteRenderer> renderers = [];

    /// <summary>The words that name it.</summary>
    public List<string> names = [];

    public Box rectBounds => new(new(rect.Centre, 0), new(rect.Size / 2, 0));

    public Box areaBounds => new(new(area.Centre, 0), new(area.Size / 2, 0));

    public void SetColor(Colour color)
    {
        foreach (var renderer in renderers) renderer.Colour = color;
    }

    /// <summary>The words of an object's group; without any, those of its own name.</summary>
    public static IReadOnlyList<string> NamesOf(SceneObject thing) =>
        thing.Get<PsdGroup>() is { names.Count: > 0 } group ? group.names : thing.Name.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
