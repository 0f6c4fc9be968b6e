namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Things that can be won, one after the other: each with its picture and how many there are. A press on one tells what it is for.
/// </summary>
public sealed class Prizes : Component
{
    /// <summary>How far the cell around a thing reaches beyond it.</summary>
    public const float cellInset = 20;

    Rows<Prize> rows = null!;

    sealed class Prize : Component
    {
        public Image picture = null!;
        public Label count = null!;
        readonly RoundedBox ground = new() { Radius = 22, CatchesPointer = false };
        ShowResData? thing;

        public static Prize Make(float height, bool hasCell, bool isPressed)
        {
            var icon = Marks.Icon(RectTransform.At(new(0, 0.5f), new(height)), "coin");
            var prize = new Prize
            {
                picture = icon.Get<Image>()!, count = Lettering.Name(default, height * 0.75f, alignment: TextAlignment.MiddleLeft),
            };
            prize.count.BestFit = false;
            prize.ground.Colour = hasCell ? Palette.shadedPaper : Colour.Clear;
            _ = new SceneObject("Prize", new RectTransform { SizeDelta = new(height) })
            {
                prize, new SceneObject("Cell", Place.All(-cellInset)) { prize.ground }, icon,
                new SceneObject("Count", Place.Between(height * 1.14f, 0)) { prize.count },
            };
            return isPressed ? prize : prize.LetExplain();
        }

        Prize LetExplain()
        {
            Object.Add(new SceneObject("Touch", Place.All(-cellInset)) { new EmptyGraphic() });
            BaseItemManager.Explaining(Object, ground, () => thing);
            return this;
        }

        public void Show(ShowResData thing)
        {
            this.thing = thing;
            picture.Sprite = Pictures.Named(thing.icon ?? "");
            count.words = Words.Plain(Numerals.Count(thing.count));
            var place = (RectTransform)Transform;
            place.SizeDelta = new(place.SizeDelta.Y * 1.14f + count.PreferredWidth, place.SizeDelta.Y);
        }
    }

    /// <param name="height">Of one thing.</param>
    /// <param name="haveCells">Whether each lies in a cell of its own.</param>
    /// <param name="arePressed">Whether they lie on a button, which gets all presses.</param>
    public static SceneObject Build(RectTransform place, float height, LayoutGroup layout, out Prizes prizes, bool haveCells = false,
        bool arePressed = false)
    {
        prizes = new();
        var made = new SceneObject("Prizes", place) { prizes, layout };
        prizes.rows = new(made, () => Prize.Make(height, haveCells, arePressed));
        return made;
    }

    public void Show(IEnumerable<ShowResData> things) =>
        rows.Show(things.Index(), static thing => thing.Index, static (prize, thing) => prize.Show(thing.Item));
}
