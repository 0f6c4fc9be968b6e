namespace Varnhold.Skerrywar.UI;

/// <summary>What pointer, fingers, keys and gamepad press when they press an island on the chart.</summary>
public sealed class LevelNodeUIProxy : Component
{
    static readonly AudioEventReference enterSound = "UI/InGame/Resume";

    CampaignMapUI mapUI = null!;
    LevelVisuals visuals = null!;

    /// <summary>Over the pin on the next island, which looks as if it could be pressed.</summary>
    readonly SceneObject pin = new("Pin", new RectTransform()) { new EmptyGraphic() };

    /// <summary>Lets the control stand for a level.</summary>
    public LevelNodeUIProxy Bind(CampaignMapUI mapUI, LevelVisuals visuals)
    {
        (this.mapUI, this.visuals) = (mapUI, visuals);
        _ = new SceneObject(visuals.node.Name, new RectTransform())
        {
            new EmptyGraphic(), new UIPointerReceiver(), navigable, clickable, this, pin,
        };
        pin.Active = false;    // until there is one
        clickable.stateChanged += Answer;
        clickable.clicked += HandleClick;
        return this;
    }

    public UINavigable navigable { get; } = new();

    public UIClickable clickable { get; } = new();

    public LevelNode levelNode => visuals.node;

    void Answer(InteractableState state)
    {
        visuals.isHovered = state != InteractableState.None;
        visuals.hasFocus = state == InteractableState.Focus;
        if (state == InteractableState.PointerButtonDown) mapUI.cameraController.SetVelocity(default);
    }

    void HandleClick()
    {
        if (!mapUI.isTop && !SettingsMenu.instance.isOpen) return;    // the options have come in this very frame; settings only close
        if (levelNode.isPlayable) AudioEventWrapper.PostEvent(enterSound);
        else visuals.Shake();
        mapUI.Choose(levelNode);
    }

    /// <summary>Takes the place and the size that the island has on the screen.</summary>
    public void StandOver(Camera camera)
    {
        Object.Active = visuals.isVisible;
        if (!Object.Active) return;
        var rect = (RectTransform)Transform;
        var parent = (RectTransform)Object.Parent!.Transform;
        Vector2 place = Seen(default), corner = Seen(new(visuals.halfWidth, visuals.halfWidth * 0.7f));
        rect.LocalPosition = place.WithZ();
        rect.SizeDelta = Vector2.Abs(corner - place) * 2;
        if (!pin.Active && visuals.pin is not null) Object.SiblingIndex = int.MaxValue;    // over its neighbours, as it is drawn
        pin.Active = visuals.pin is not null;
        if (visuals.pin is not { } sign) return;
        var area = (RectTransform)pin.Transform;
        area.LocalPosition = (Seen(sign.Centre - visuals.place) - place).WithZ();
        area.SizeDelta = sign.Size * rect.SizeDelta.X / (2 * visuals.halfWidth);

        // The menu may be mirrored, but charts never are.
        Vector2 Seen(Vector2 fromMiddle) =>
            parent.ScreenToLocal(camera.WorldToScreen(visuals.Transform.Position + (fromMiddle / Chart.scale).WithZ()).XY());
    }
}
