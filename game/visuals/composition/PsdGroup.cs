namespace SpriteComposing;

/// <summary>A thing that was drawn in several layers: its words, its place, and its layers, which are coloured together.</summary>
public sealed class PsdGroup : Component
{
    /// <summary>The area that the group draws on, and the area that it stands for, in its own units.</summary>
    public Rect rect, area;

    public List<SpriteRenderer> renderers = [];

    /// <summary>The words of the group's name.</summary>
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
