namespace Varnhold.Skerrywar;

/// <summary>Settings of a component that differ between kinds of devices.</summary>
[ByValue]
public sealed class PlatformVariantSettings<T> where T : class, new()
{
    public T defaultValues = new();

    /// <summary>The variants; the first that fits the device counts.</summary>
    public List<PlatformSettingsMap<T>> platformVariants = [];

    /// <summary>Told when other settings count from now on, as for a handheld that is put into its dock.</summary>
    public event Action? onUpdated;

    EPlatform? device;

    public T CurrentSettings => SettingsOn(device ?? PlatformInfo.Current);

    /// <summary>To be called when the device has become another one.</summary>
    public void RefreshSettings(EPlatform device)
    {
        var before = CurrentSettings;
        this.device = device;
        if (CurrentSettings != before) onUpdated?.Invoke();
    }

    internal T SettingsOn(EPlatform device)
    {
        foreach (var variant in platformVariants)
            if ((variant.platform & device) != 0) return variant.settings;
        return defaultValues;
    }
}

[ByValue]
public sealed class PlatformSettingsMap<T> where T : class, new()
{
    public EPlatform platform = EPlatform.Windows;
    public T settings = new();
}
