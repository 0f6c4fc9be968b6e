namespace Varnhold.Skerrywar;

/// <summary>Draws one thing of the interface larger or smaller on some kinds of devices.</summary>
public sealed class PlatformUIScaler : Component
{
    public PlatformVariantSettings<Settings> platformSettings = new();

    [ByValue]
    public sealed class Settings
    {
        public float UIScale = 1;
    }

    protected override void OnCreate()
    {
        ApplyScale();
        platformSettings.onUpdated += ApplyScale;
    }

    public void ApplyScale() => Transform.LocalScale = new(platformSettings.CurrentSettings.UIScale);
}
