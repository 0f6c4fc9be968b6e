namespace Varnhold.Skerrywar.UI;

/// <summary>On a voyage, a basket for each battle that a hero can still fight before he rests. Who fights only once has none.</summary>
sealed class SortieSigns : Component
{
    const float size = 44, step = 34;
    const int most = 4;

    readonly SceneObject[] cornucopiaIcons = new SceneObject[most];

    /// <param name="place">Where the first one stands, on the rim of a portrait.</param>
    public static SceneObject Build(Vector2 place, out SortieSigns signs)
    {
        signs = new();
        var made = new SceneObject("Sorties", new RectTransform { SizeDelta = default, AnchoredPosition = place }) { signs };
        for (var i = 0; i < most; i++)
        {
            signs.cornucopiaIcons[i] = new("Basket", new RectTransform { SizeDelta = new(size), AnchoredPosition = new(i * step, 0) })
            {
                Panels.Badge(colour: Palette.paper), Marks.Icon(Place.All(3), "full-basket"),
            };
            made.Add(signs.cornucopiaIcons[i]);
        }
        return made;
    }

    public void Show(HeroDefinition? hero)
    {
        var left = hero is { IsAlive: true, sortiesAllowed: > 1 } ? hero.sortiesAllowed - hero.sortiesUsed : 0;
        for (var i = 0; i < most; i++) cornucopiaIcons[i].Active = i < left;
    }
}
