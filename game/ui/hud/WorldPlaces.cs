namespace Varnhold.Skerrywar.UI;

/// <summary>Lets parts of the interface stand over things in the world.</summary>
static class WorldPlaces
{
    /// <param name="offset">Distance from the place, in units of the interface.</param>
    public static void StandOver(this RectTransform thing, Vector3 place, Vector2 offset) =>
        thing.LocalPosition = thing.PlaceOver(place, offset).WithZ();

    /// <returns>Where a thing would stand over a place in the world.</returns>
    public static Vector2 PlaceOver(this RectTransform thing, Vector3 place, Vector2 offset) =>
        ((RectTransform)thing.Object.Parent!.Transform).PlaceOf(place) + offset;

    /// <returns>Where a place in the world is seen, in the coordinates of a rectangle.</returns>
    public static Vector2 PlaceOf(this RectTransform area, Vector3 place) =>
        area.ScreenToLocal(LevelCamera.Instance.Camera.WorldToScreen(place).XY());
}
