namespace Varnhold.Skerrywar;

/// <summary>
/// Two colours of an island's trees, for whoever tries out how it could look. They are seen until another hour or island brings its own.
/// </summary>
public sealed class IslandStyle : Component
{
    static readonly ShaderId upColorId = "_UpColor", treeColorId = "_TreeColor";

    /// <summary>Leaves that face the sky.</summary>
    public Colour upColor
    {
        get;
        set => Shader.Globals.Set(upColorId, field = value);
    } = new(1, 0.92f, 0.016f);

    /// <summary>Leaves below them.</summary>
    public Colour treeColor
    {
        get;
        set => Shader.Globals.Set(treeColorId, field = value);
    } = new(0, 1, 0);
}
