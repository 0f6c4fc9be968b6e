namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps the dialogs of the game ready.</summary>
public sealed class ModalOverlayPool : Component, IGameSetup
{
    const int ready = 2;

    public static ElementPool<ModalOverlay> overlays { get; private set; } = new();

    public static SceneObject Build() => new("Overlays", Place.All()) { new ModalOverlayPool(), ModalOverlay.Build() };

    public void OnGameAwake()
    {
        overlays = new(AllBelow<ModalOverlay>(inactive: true));
        overlays.Reserve(ready);
    }
}
