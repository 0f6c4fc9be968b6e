namespace Varnhold.Skerrywar.UI.GridScrolling;

/// <summary>Fills all grids below its object with coloured copies of one item, for trying patterns of places out.</summary>
public sealed class ScrollGridPopulator : Component
{
    const int fewest = 2, most = 11;

    protected override void OnStart()
    {
        var template = GetBelow<ScrollGridItem>()!;
        foreach (var grid in Object.AllBelow<ScrollGrid>())
            for (int i = 0, count = Chance.Main.Int(fewest, most + 1); i < count; i++)
            {
                var item = template.Clone(template.Object.Parent);
                item.GetBelow<Graphic>(inactive: true)!.Colour = Colour.FromHsv(i / 10f % 1, 0.5f, 1);
                grid.AddItem(item);
            }
        template.Object.Active = false;
    }
}
