namespace Varnhold.Skerrywar.UI;

/// <summary>Tells when a button or finger goes down on the chart and when it is lifted, whatever else it does.</summary>
sealed class PressReleaseCursor(Action? onPress, Action? onRelease) : CursorManager.IPointerCursor
{
    public void OnButtonDown(PointerButton button, Vector2 position) => onPress?.Invoke();

    public void OnButtonUp(PointerButton button, Vector2 position) => onRelease?.Invoke();

    public void UpdateHoverTarget(PointerState state, Vector2 position) { }

    public void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) { }

    public void SetActive(bool active) { }
}
