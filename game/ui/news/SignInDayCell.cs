using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The gift of one of the first seven days. A press takes it, or tells what it is.</summary>
public sealed class SignInDayCell : Component
{
    public enum State { CantAward, CanClaim, Awarded }

    const float inset = 18;

    readonly ControlLook look = new();
    readonly CanvasGroup content = new();
    SceneObject ground = null!, receiveNode = null!, redPoint = null!;
    Prizes? rewardNode;

    // The last day's gift has a large picture, and its name.
    Image? large;
    Label? itemName;
    ShowResData? gift;

    public State state { get; private set; }

    public static SceneObject Build(RectTransform place, int day, Action take, out SignInDayCell cell)
    {
        var made = cell = new();
        made.ground = new("Ground", Place.All()) { Panels.Cell() };
        made.receiveNode = Marks.Mark(Place.AtRight(inset, 14, 36, 36), "check", Palette.softInk);
        made.redPoint = Marks.News(RectTransform.At(new(1, 1), new(40), new(14, 14)));
        var title = Lettering.Plain(new Words("GIFTS/DAY").With("var", $"{day}"), Lettering.note, Palette.softInk);
        var inside = new SceneObject("Gift", Place.All()) { made.content, new SceneObject("Day", Place.At(inset, 8, 114, 48)) { title } };
        if (day < Limits.giftDays)
            inside.Add(Prizes.Build(Place.AtBottom(inset, 14, place.SizeDelta.X - 2 * inset, 60), 60,
                new RowLayout { Alignment = new(0, 0.5f) }, out made.rewardNode, arePressed: true));
        else
        {
            var picture = Marks.Icon(Place.InMiddle(150, 150, 10), "key");
            (made.large, made.itemName) = (picture.Get<Image>()!, Lettering.Name(default, 36));
            inside.Add(picture);
            inside.Add(new SceneObject("Name", Place.AtBottom(inset, 14, place.SizeDelta.X - 2 * inset, 56)) { made.itemName });
        }
        var control = Controls.Control($"Day {day}", place, made.look, () => made.Press(take), made.ground, inside, made.receiveNode);
        made.look.face.Radius = 22;
        control.Add(made);
        control.Add(made.redPoint);
        return control;
    }

    /// <param name="leads">Whether the cell is the one that shines.</param>
    public void Show(ShowResData gift, State state, bool leads)
    {
        (this.gift, this.state) = (gift, state);
        rewardNode?.Show([gift]);
        large?.Sprite = Pictures.Named(gift.icon ?? "");
        itemName?.words = Words.Plain(gift.label);
        var canClaim = state == State.CanClaim;
        (ground.Active, redPoint.Active, receiveNode.Active) = (!canClaim, canClaim, state == State.Awarded);
        content.Alpha = state == State.Awarded ? 0.42f : 1;
        look.relief = canClaim ? Relief.cell : default;
        look.leads = leads;
    }

    void Press(Action take)
    {
        if (state == State.CanClaim) take();
        else BaseItemManager.Instance.Explain(gift!, this);
    }
}
