namespace Varnhold.Skerrywar.UI;

/// <summary>Dashes that tie a card to the place that it tells of, also while it slides in.</summary>
public sealed class CardTie : Component
{
    SimpleCurve dashes = null!;
    RectTransform? card;
    Vector3 cardPlace;

    public static SceneObject Build(out CardTie tie)
    {
        var line = Marks.Dashes(Place.All());
        tie = new() { dashes = line.Get<SimpleCurve>()! };
        tie.dashes.Colour = Palette.ink;
        line.Add(tie);
        return line;
    }

    /// <param name="from">Null if the card tells of no place.</param>
    public void Lead(Component? from, Component to)
    {
        Object.Active = from is not null;
        if (from is null) return;
        (card, var slot) = ((RectTransform)to.Transform, (RectTransform)from.Transform);
        var height = Math.Clamp((slot.AnchoredPosition.Y - card.AnchoredPosition.Y) / card.SizeDelta.Y + 0.5f, 0.1f, 0.9f);
        dashes.points = [new(new(1, 0.5f), new(16, 0), new(60, 0), slot), new(new(0, height), default, new(60, 0), card)];
        dashes.MarkVerticesDirty();
    }

    protected override void OnUpdate()
    {
        dashes.Enabled = !TallPlace.isNeeded;    // there the card stands below all places
        if (card is null || card.TransformPoint(card.Rect.Min.WithZ()) is var place && place.Equals(cardPlace)) return;
        cardPlace = place;
        dashes.MarkVerticesDirty();
    }
}
