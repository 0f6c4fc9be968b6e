namespace Varnhold.Skerrywar;

/// <summary>Applies the volume that the player has chosen to a group of sounds.</summary>
public sealed class UserAudioMixer : Component
{
    const float silence = -80;

    /// <summary>The softest level above 0: it can just be heard, and at half the level all seems half as loud.</summary>
    const float softest = -30;

    [ByValue]
    public sealed class Settings
    {
        /// <summary>The name of the group of sounds.</summary>
        public string parameterName = "";

        /// <summary>Decibels at a tenth of the full level.</summary>
        public float minVolumeDb = silence;

        /// <summary>The level of the full volume.</summary>
        public int steps = 10;

        public float ToDecibels(int level) => level < 1 ? silence : -minVolumeDb * MathF.Log10(Math.Clamp(level / (float)steps, 0.1f, 1));
    }

    public Settings sfxSettings = For("Sfx"), musicSettings = For("Music"), ambianceSettings = For("Ambience");

    static Settings For(string group) => new() { parameterName = group, minVolumeDb = softest };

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
        Mixer.SetVolume(ambianceSettings.parameterName, ambianceSettings.ToDecibels(settings.ambianceVolume));
    }
}
