namespace Varnhold.Skerrywar.UI.GridScrolling;

/// <summary>Shows a grid in one pattern and in another by turns.</summary>
public sealed class ScrollGridSwitcher : Component
{
    public ScrollGrid grid = null!;
    public ScrollGrid.Def def0 = new(), def1 = new();

    bool useFirst;

    public void Toggle()
    {
        grid.Setup(useFirst ? def0 : def1);
        useFirst = !useFirst;
    }
}
