namespace Varnhold.Skerrywar.UI;

/// <summary>How loud everything is.</summary>
static class SoundPage
{
    public static void Fill(GeneratedMenu menu, Transform page)
    {
        Add("SETTINGS/MUSIC", static s => s.musicVolume, static (s, value) => s.musicVolume = value);
        Add("SETTINGS/EFFECTS", static s => s.sfxVolume, static (s, value) => s.sfxVolume = value);
        Add("SETTINGS/AMBIENCE", static s => s.ambianceVolume, static (s, value) => s.ambianceVolume = value);

        void Add(Words words, Func<UserSettings, int> get, Action<UserSettings, int> set) => menu.AddIntWidget(words,
            () => get(Profile.settings), value => SettingsMenu.Apply(s => set(s, value)), page);
    }
}
