namespace Varnhold.Skerrywar.UI;

/// <summary>Shows its object only to players who want to see blood, or only to the others.</summary>
public sealed class BloodSettingObject : Component
{
    public enum BloodMode { BloodOn = 0, BloodOff = 1 }

    public BloodMode mode;

    protected override void OnCreate()
    {
        UserSettings.onUpdated += Refresh;
        Refresh(Profile.settings);
    }

    protected override void OnDestroy() => UserSettings.onUpdated -= Refresh;

    void Refresh(UserSettings settings) => Object.Active = settings.showBlood == (mode == BloodMode.BloodOn);
}
