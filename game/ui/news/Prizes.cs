
namespace Varnhold.Skerrywar.UI;

/// <summary>Things that can be won, one after the other: each with its picture and how many there are.</summary>
public sealed class Prizes : Component
{
    /// <summary>How far the cell around a thing reaches beyond it.</summary>
    public const float cellInset = 20;

    Rows<Prize> rows = null!;

    sealed class Prize : Component
    {
        public Image picture = null!;
        public Label count = null!;

        public static Prize Make(float height, bool hasCell)
        {
            var icon = Marks.Icon(RectTransform.At(new(0, 0.5f), new(height)), "coin");
            var prize = new Prize
            {
                picture = icon.Get<Image>()!, count = Lettering.Name(default, height * 0.75f, alignment: TextAlignment.MiddleLeft),
            };
            prize.count.BestFit = false;
            var made = new SceneObject("Prize", new RectTransform { SizeDelta = new(height) }) { prize };
            if (hasCell) made.Add(new SceneObject("Cell", Place.All(-cellInset)) { Panels.Cell() });
            made.Add(icon);
            made.Add(new SceneObject("Count", Place.Between(height * 1.14f, 0)) { prize.count });
            return prize;
        }

        public void Show(ShowResData thing)
        {
            picture.Sprite = Pictures.Named(thing.icon ?? "");
            count.words = Words.Plain(Numerals.Count(thing.count));
            var place = (RectTransform)Transform;
            place.SizeDelta = new(place.SizeDelta.Y * 1.14f + count.PreferredWidth, place.SizeDelta.Y);
        }
    }

    /// <param name="height">Of one thing.</param>
    /// <param name="haveCells">Whether each lies in a cell of its own.</param>
    public static SceneObject Build(RectTransform place, float height, LayoutGroup layout, out Prizes prizes, bool haveCells = false)
    {
        prizes = new();
        var made = new SceneObject("Prizes", place) { prizes, layout };
        prizes.rows = new(made, () => Prize.Make(height, haveCells));
        return made;
    }

    public void Show(IEnumerable<ShowResData> things) =>
        rows.Show(things.Index(), static thing => thing.Index, static (prize, thing) => prize.Show(thing.Item));
}
