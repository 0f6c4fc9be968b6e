namespace Varnhold.Skerrywar.UI;

/// <summary>Gives everything below it one colour, from which each <see cref="GraphicColorChild"/> takes its own by its role.</summary>
public sealed class GraphicColorParent : Component
{
    public enum Role { Button = 0, Background = 1, Decor = 2, Dim = 3, Header = 4, None = 5 }

    public Colour color
    {
        get;
        set
        {
            field = value;
            if (Object is null) return;
            foreach (var child in Object.AllBelow<GraphicColorChild>(inactive: true)) child.Graphic?.MarkVerticesDirty();
        }
    } = Colour.White;

    /// <param name="parent">None where nobody above has a colour to give.</param>
    public static Colour ColourOf(Role role, GraphicColorParent? parent)
    {
        var given = parent?.color ?? PrefabManager.Instance.defaultGraphicParentColor;
        var grey = 0.3f * (0.2f * given.R + 0.7f * given.G + 0.1f * given.B);
        return role switch
        {
            Role.Background => new(0.5f * given.R + grey, 0.5f * given.G + grey, 0.5f * given.B + grey, 1),
            Role.Decor => Colour.Black.WithAlpha(0.4f),
            Role.Dim when parent is null => new(0.2f, 0.2f, 0.2f, 0.7f),
            Role.Dim => new(0.2f * given.R, 0.2f * given.G, 0.2f * given.B, 0.7f),
            Role.Header => Colour.Black.WithAlpha(0.8f),
            _ => given,
        };
    }
}
