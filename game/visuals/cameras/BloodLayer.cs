namespace Varnhold.Skerrywar;

/// <summary>Blood has a layer of its own, so that players can do without it. The camera on this object keeps to their choice.</summary>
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
