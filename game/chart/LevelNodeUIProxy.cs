namespace Varnhold.Skerrywar.UI;

/// <summary>What pointer, fingers, keys and gamepad press when they press an island on the chart.</summary>
public sealed class LevelNodeUIProxy : Component
{
    static readonly AudioEventReference enterSound = "UI/InGame/Resume";

    CampaignMapUI mapUI = null!;
    LevelVisuals visuals = null!;

    /// <summary>Lets the control stand for a level.</summary>
    public LevelNodeUIProxy Bind(CampaignMapUI mapUI, LevelVisuals visuals)
    {
        (this.mapUI, this.visuals) = (mapUI, visuals);
        _ = new SceneObject(visuals.node.Name, new RectTransform())
        {
            new EmptyGraphic(), new UIPointerReceiver(), navigable, clickable, this,
        };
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
        var middle = visuals.Transform.Position;
        var reach = new Vector3(visuals.halfWidth, visuals.halfWidth * 0.7f, 0) / Chart.scale;
        Vector2 place = parent.ScreenToLocal(camera.WorldToScreen(middle).XY()),
            corner = parent.ScreenToLocal(camera.WorldToScreen(middle + reach).XY());
        rect.LocalPosition = place.WithZ();
        rect.SizeDelta = Vector2.Abs(corner - place) * 2;
    }
}
