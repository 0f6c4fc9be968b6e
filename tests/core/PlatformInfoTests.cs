using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class PlatformInfoTests
{
    sealed class View : Component
    {
        public PlatformVariantSettings<Limits> limits = new();
    }

    [ByValue]
    sealed class Limits
    {
        public float width = 7.5f;
    }

    [Fact]
    public void The_first_variant_for_a_kind_of_device_counts()
    {
        var view = new View();
        var phone = new PlatformSettingsMap<Limits> { platform = EPlatform.Phone, settings = new() { width = 3 } };
        view.limits.platformVariants = [new() { platform = 0 }, phone, new() { platform = EPlatform.Mobile }];
        Assert.Same(phone.settings, view.limits.SettingsOn(EPlatform.AndroidPhone));
        Assert.Same(view.limits.platformVariants[2].settings, view.limits.SettingsOn(EPlatform.IOSTablet));
        Assert.Same(view.limits.defaultValues, view.limits.SettingsOn(EPlatform.Linux));

        var told = 0;
        view.limits.onUpdated += () => told++;
        view.limits.RefreshSettings(EPlatform.SwitchConsole);
        view.limits.RefreshSettings(EPlatform.AndroidPhone);
        view.limits.RefreshSettings(EPlatform.IOSPhone);
        Assert.Equal((1, 3), (told, view.limits.CurrentSettings.width));

        var copy = new SceneObject("View") { view }.Clone().Get<View>()!.limits.SettingsOn(EPlatform.IOSPhone);
        Assert.NotSame(phone.settings, copy);
        Assert.Equal(3, copy.width);
    }

    [Fact]
    public void Large_touch_screens_are_tablets()
    {
        var size = new Vector2(1536, 2048);
        Assert.Equal((false, true, false),
            (PlatformInfo.IsTablet(size, 326), PlatformInfo.IsTablet(size, 264), PlatformInfo.IsTablet(size, 0)));
        Assert.True(PlatformInfo.IsPlatform(EPlatform.PC));
        Assert.False(PlatformInfo.IsPlatform(EPlatform.Touchscreen | EPlatform.Console));
        Assert.Equal((1688, 480, 103), ((int)EPlatform.Touchscreen, (int)EPlatform.Console, (int)EPlatform.Antialiased));
    }
}
