namespace Varnhold.Skerrywar;

/// <summary>Blood has a layer of its own, so that players can do without it.</summary>
public static class BloodLayer
{
    public static void ApplyBloodLayer(this Camera camera, UserSettings settings) =>
        camera.Layers = settings.showBlood ? camera.Layers | GameLayers.blood.mask : camera.Layers & ~GameLayers.blood.mask;

    /// <summary>Keeps to the player's choice from now on, for as long as the camera lives.</summary>
    public static void WatchBloodSetting(this Camera camera)
    {
        UserSettings.onUpdated += Apply;
        Apply(Profile.settings);

        void Apply(UserSettings settings)
        {
            if (camera.IsDestroyed) UserSettings.onUpdated -= Apply;
            else camera.ApplyBloodLayer(settings);
        }
    }
}
