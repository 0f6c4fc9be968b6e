namespace Varnhold.Skerrywar.UI;

/// <summary>Small things that are put on the chart.</summary>
static class ChartSigns
{
    public static SceneObject Group(string name, params ReadOnlySpan<SceneObject> parts)
    {
        var group = new SceneObject(name, new RectTransform());
        foreach (var part in parts) group.Add(part);
        return group;
    }

    /// <summary>A picture that stands on the point which its file names.</summary>
    public static SceneObject Picture(string name, Colour? colour = null)
    {
        var sprite = Pictures.Named(name);
        return new(name, new RectTransform { SizeDelta = sprite.Area.Size, Pivot = sprite.Pivot })
        {
            new Picture { Sprite = sprite, Colour = colour ?? Colour.White },
        };
    }

    /// <summary>A ship that rides the swell.</summary>
    public static SceneObject Ship(string name, Vector2 place, float size) =>
        new("Ship", new RectTransform { LocalPosition = place.WithZ(), LocalScale = new(size) }) { new Swell(), Picture(name) };

    public static SceneObject Light(float width, float height, Colour colour) =>
        new("Light", new RectTransform { SizeDelta = new(width, height) }) { new SoftLight { Colour = colour } };
}
