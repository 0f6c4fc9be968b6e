/*
 * Checks how player settings choose their defaults, find a language by name and reach the static
 * state of screen, shader and game loop. Changing a setting has no such effect until Apply is
 * called, which also tells the listeners of onUpdated. As that state is shared, the tests put back
 * the screen values and take off their listener.
 */
using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.UserSettings.Language;

namespace Tests.Core;

public sealed class UserSettingsTests : WorldTest
{
    [Fact]
    public void Languages_are_known_by_the_names_of_the_texts()
    {
        // The enum value is the index into the list of names, so both must keep the same order.
        foreach (var language in Enum.GetValues<UserSettings.Language>())
            Assert.Equal(language, UserSettings.LanguageFromName(UserSettings.PackageLanguageNames[(int)language]));
        Assert.Equal(["한국어", "Türkçe", "العربية"], UserSettings.LanguageDisplayNames.Skip((int)Korean).Take(3));
        // A name that fits no language falls back to English.
        Assert.Equal(English, UserSettings.LanguageFromName("Portugese"));
    }

    [Theory]
    [InlineData(true, UserSettings.AntiAliasing.None)]
    [InlineData(false, UserSettings.AntiAliasing.MSAA8x)]
    public void A_processor_that_paints_is_spared_until_the_player_chooses(bool isProcessor, UserSettings.AntiAliasing first)
    {
        try
        {
            // Must be set before the settings are made, as the default is chosen while they are
            // constructed. A choice of the player still wins: 8 samples, even when the processor
            // paints.
            Screen.IsPaintedByProcessor = isProcessor;
            Assert.Equal(first, new UserSettings().antiAliasingLevel);
            new UserSettings { antiAliasingLevel = UserSettings.AntiAliasing.MSAA8x }.Apply(false);
            Assert.Equal(8, Screen.Samples);
        }
        finally
        {
            Screen.IsPaintedByProcessor = false;
            Screen.Samples = 0;
        }
    }

    [Fact]
    public void Choices_count_for_the_game_when_they_are_applied()
    {
        UserSettings? heard = null;
        void Listen(UserSettings settings) => heard = settings;
        UserSettings.onUpdated += Listen;
        var settings = new UserSettings { vSync = false, antiAliasingLevel = UserSettings.AntiAliasing.AACamera, displaySafeArea = 0.5f };
        settings.Apply(true);
        Assert.Same(settings, heard);
        // Without vertical sync the frame rate is 30, with it 60. The argument of Apply ends up in
        // dirty.
        Assert.Equal((0, 30, 8, true, true),
            (Screen.VerticalSync, GameLoop.FrameRate, Screen.Samples, Shader.Globals.IsOn("_BLOOD_ON"), settings.dirty));
        // 0.5 was asked for, but the safe area does not go below 0.9.
        Assert.Equal(0.9f, settings.displaySafeArea);

        settings.antiAliasingLevel = UserSettings.AntiAliasing.None;
        settings.vSync = true;
        settings.showBlood = false;
        settings.Apply(false);
        Assert.Equal((1, 60, 0, false, false),
            (Screen.VerticalSync, GameLoop.FrameRate, Screen.Samples, Shader.Globals.IsOn("_BLOOD_ON"), settings.dirty));
        UserSettings.onUpdated -= Listen;
    }
}
