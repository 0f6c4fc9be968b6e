namespace Varnhold.Skerrywar.UI;

/// <summary>Lets parts of the interface stand over things in the world.</summary>
static class WorldPlaces
{
    /// <param name="offset">Distance from the place, in units of the interface.</param>
    public static void StandOver(this RectTransform thing, Vector3 place, Vector2 offset) =>
        thing.LocalPosition = thing.PlaceOver(place, offset).WithZ();

    /// <returns>Where a thing would stand over a place in the world.</returns>
    public static Vector2 PlaceOver(this RectTransform thing, Vector3 place, Vector2 offset) =>
        ((RectTransform)thing.Object.Parent!.Transform).ScreenToLocal(LevelCamera.Instance.Camera.WorldToScreen(place).XY()) + offset;
}
