namespace Tests.Engine.Interface;

/// <summary>An empty world with a canvas of 1000 × 500 units over a screen of as many pixels.</summary>
public abstract class InterfaceTest : WorldTest
{
    protected readonly SceneObject canvas;

    protected InterfaceTest()
    {
        (Screen.Width, Screen.Height) = (1000, 500);
        canvas = scene.Add(new SceneObject("canvas", new RectTransform()) { new Canvas() });
    }

    /// <summary>An object with its lower left corner at a point of its parent, for as long as the parent keeps its size.</summary>
    protected static SceneObject Box(string name, float x, float y, float width, float height, params ReadOnlySpan<Component> components)
    {
        var box = new SceneObject(name, RectTransform.At(default, new(width, height), new(x, y)));
        foreach (var component in components) box.Add(component);
        return box;
    }

    protected static RectTransform RectOf(SceneObject thing) => (RectTransform)thing.Transform;

    /// <summary>Left, bottom, width and height in the world.</summary>
    protected static string Place(SceneObject thing)
    {
        var corners = new Vector3[4];
        RectOf(thing).GetWorldCorners(corners);
        var size = corners[2] - corners[0];
        return FormattableString.Invariant($"{corners[0].X:0.##} {corners[0].Y:0.##} {size.X:0.##} {size.Y:0.##}");
    }

    public override void Dispose()
    {
        base.Dispose();
        (Screen.Width, Screen.Height) = (1280, 720);
    }
}
