namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Something on the screen that can be pressed, and dragged elsewhere. Whoever hears of the drop says where it belongs.</summary>
sealed class BoardPiece : Component, IDragStart, IDrag, IDragEnd, IPointerClick
{
    public Action press = static () => { };

    /// <summary>Told the pixel of the screen on which the piece's middle was dropped.</summary>
    public Action<Vector2> dropped = static _ => { };

    Vector3 home;
    Vector2 grip;

    Vector2 Under(Vector2 pixel) => ((RectTransform)Transform.Parent!).ScreenToLocal(pixel);

    void IDragStart.OnDragStart(PointerEvent e) =>
        (home, grip) = (Transform.LocalPosition, Transform.LocalPosition.XY() - Under(e.PressPosition));

    void IDrag.OnDrag(PointerEvent e) => Transform.LocalPosition = new(Under(e.Position) + grip, 0);

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        var pixel = Transform.Position.XY();
        Transform.LocalPosition = home;
        dropped(pixel);
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        UiSounds.Post(UiSounds.ClickSound());
        press();
    }
}
