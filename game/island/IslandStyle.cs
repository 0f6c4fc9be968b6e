namespace Varnhold.Skerrywar;

/// <summary>Two colours of the islands that stay the same all year, for whoever tries out how an island could look.</summary>
public sealed class IslandStyle : Component
{
    static readonly ShaderId upColorId = "_UpColor", treeColorId = "_TreeColor";

    public Colour upColor
    {
        get;
        set => Shader.Globals.Set(upColorId, field = value);
    } = new(1, 0.92f, 0.016f);

    public Colour treeColor
    {
        get;
        set => Shader.Globals.Set(treeColorId, field = value);
    } = new(0, 1, 0);
}
