namespace Varnhold.Skerrywar;

/// <summary>
/// Shows blood or leaves it out, as the player has chosen: it has a layer of its own, which the camera on this object sees or not.
/// </summary>
public sealed class BloodLayer : Component
{
    protected override void OnEnable()
    {
        UserSettings.onUpdated += Apply;
        Apply(Profile.settings);
    }

    protected override void OnDisable() => UserSettings.onUpdated -= Apply;

    void Apply(UserSettings settings) => Apply(Get<Camera>()!, settings);

    public static void Apply(Camera camera, UserSettings settings) =>
        camera.Layers = settings.showBlood ? camera.Layers | GameLayers.blood.mask : camera.Layers & ~GameLayers.blood.mask;
}
