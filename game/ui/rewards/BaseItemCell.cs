namespace Varnhold.Skerrywar.UI;

/// <summary>The plainest cell, of which lists of prizes are made: a picture with an amount. A press tells what the thing is for.</summary>
public sealed class BaseItemCell : Component
{
    /// <summary>How far the ground around a thing reaches beyond it.</summary>
    public const float groundInset = 20;

    public Image m_Icon = null!;
    public Label m_CountLB = null!;

    readonly RoundedBox ground = new() { Radius = 22, CatchesPointer = false };
    ShowResData? thing;

    /// <param name="hasGround">Whether the thing lies on a ground of its own.</param>
    /// <param name="isPressed">Whether it lies on a button, which gets all presses.</param>
    public static BaseItemCell Make(float height, bool hasGround, bool isPressed)
    {
        var icon = Marks.Icon(RectTransform.At(new(0, 0.5f), new(height)), "coin");
        var cell = new BaseItemCell
        {
            m_Icon = icon.Get<Image>()!, m_CountLB = Lettering.Name(default, height * 0.75f, alignment: TextAlignment.MiddleLeft),
        };
        cell.m_CountLB.BestFit = false;
        cell.ground.Colour = hasGround ? Palette.shadedPaper : Colour.Clear;
        var made = new SceneObject("Prize", new RectTransform { SizeDelta = new(height) })
        {
            cell, new SceneObject("Ground", Place.All(-groundInset)) { cell.ground }, icon,
            new SceneObject("Count", Place.Between(height * 1.14f, 0)) { cell.m_CountLB },
        };
        if (isPressed) return cell;
        made.Add(new SceneObject("Touch", Place.All(-groundInset)) { new EmptyGraphic() });
        BaseItemManager.Explaining(made, cell.ground, () => cell.thing);
        return cell;
    }

    public void Fill(ShowResData thing)
    {
        this.thing = thing;
        Fill(new ShowRewardEntry(thing.count, thing.icon ?? ""));
    }

    public void Fill(ShowRewardEntry entry)
    {
        Object.Active = true;
        m_Icon.Sprite = Pictures.Named(entry.IconName);
        m_CountLB.words = Words.Plain(Numerals.Count(entry.Amount));
        var place = (RectTransform)Transform;
        place.SizeDelta = new(place.SizeDelta.Y * 1.14f + m_CountLB.PreferredWidth, place.SizeDelta.Y);
    }
}
