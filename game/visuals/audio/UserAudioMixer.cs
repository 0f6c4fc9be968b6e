namespace Varnhold.Skerrywar;

/// <summary>Lets the volumes count that the player has chosen.</summary>
public sealed class UserAudioMixer : Component
{
    const float silence = -80;

    [ByValue]
    public sealed class Settings
    {
        /// <summary>The group of sounds.</summary>
        public string parameterName = "";

        /// <summary>At a tenth of the full level.</summary>
        public float minVolumeDb = silence;

        /// <summary>The level of the full volume.</summary>
        public int steps = 10;

        public float ToDecibels(int level) => level < 1 ? silence : -minVolumeDb * MathF.Log10(Math.Clamp(level / (float)steps, 0.1f, 1));
    }

    public Settings sfxSettings = new() { parameterName = "Sfx" }, musicSettings = new() { parameterName = "Music" };

    protected override void OnCreate()
    {
        UserSettings.onUpdated += ApplySettings;
        ApplySettings(Profile.settings);
    }

    protected override void OnDestroy() => UserSettings.onUpdated -= ApplySettings;

    void ApplySettings(UserSettings settings)
    {
        Mixer.SetVolume(sfxSettings.parameterName, sfxSettings.ToDecibels(settings.sfxVolume));
        Mixer.SetVolume(musicSettings.parameterName, musicSettings.ToDecibels(settings.musicVolume));
    }
}
