namespace Varnhold.Skerrywar.UI;

/// <summary>Lets parts of the interface stand over things in the world.</summary>
static class WorldPlaces
{
    /// <param name="offset">Distance from the place, in units of the interface.</param>
    public static void StandOver(this RectTransform thing, Vector3 place, Vector2 offset)
    {
        var parent = (RectTransform)thing.Object.Parent!.Transform;
        thing.LocalPosition = new(parent.ScreenToLocal(LevelCamera.Instance.Camera.WorldToScreen(place).XY()) + offset, 0);
    }
}
