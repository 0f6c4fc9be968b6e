using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>How much there is of one thing on a voyage: its coins, or what was found.</summary>
sealed class Supply : Component
{
    public const float width = 148, height = 76;

    Label count = null!;

    public static SceneObject Build(string name, string picture, RectTransform place, out Supply supply)
    {
        supply = new() { count = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft) };
        place.SizeDelta = new(width, height);
        return new(name, place)
        {
            supply, Panels.Plaque(), Marks.Icon(RectTransform.At(new(0, 0.5f), new(60), new(12, 0)), picture),
            new SceneObject("Count", Place.Between(84, 12)) { supply.count },
        };
    }

    public void Show(int number) => count.words = Words.Plain(IntStringCache.GetNumber(number));
}
