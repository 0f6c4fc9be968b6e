using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar;

/// <summary>What the player has chosen in the settings. Changes count once they are applied.</summary>
public sealed class UserSettings
{
    /// <summary>The smallest part of the screen that the interface keeps to.</summary>
    public const float minSafeArea = 0.9f;

    /// <summary>The <see cref="targetFramerate"/> that follows the screen.</summary>
    public const int ratedByScreen = 0;

    public enum Language
    {
        English, French, Italian, German, Spanish, Japanese, Portugese, Russian, ChineseSimplified, ChineseTraditional, Korean, Turkish,
        Arabic, Dutch, Polish, Thai, Vietnamese, Indonesian, Malay,
    }

    /// <summary>AACamera draws the picture at twice its size.</summary>
    public enum AntiAliasing { None, MSAA8x, AACamera }

    public enum CursorBehaviour { TwoButton, OneButton, Touch, None }

    public enum GamepadLayout { Classic, QuickSelect }

    /// <summary>From how far the player looks at the screen.</summary>
    public enum PcScaleMode { Desktop, TV }

    /// <summary>Each language as it calls itself.</summary>
    public static IReadOnlyList<string> LanguageDisplayNames => [.. Languages.Select(static table => table.OwnName)];

    /// <summary>Each language as the texts call it.</summary>
    public static IReadOnlyList<string> PackageLanguageNames => [.. Languages.Select(static table => (string)table.Name)];

    static IEnumerable<TextTable> Languages => LocalizationHelpers.Known.OrderBy(static table => table.Setting);

    /// <summary>Told when settings were applied.</summary>
    public static event Action<UserSettings>? onUpdated;

    /// <summary>Whether the settings have changed since they were last stored.</summary>
    [JsonIgnore] public bool dirty { get; set; }

    public Language language { get; set; } = SystemLanguage;
    public PcScaleMode pcScaleMode { get; set; }

    /// <summary>Whether the game filled the screen when it was last seen.</summary>
    public bool fullScreen { get; set; }

    /// <summary>The size that the player has chosen for the full screen, in pixels; 0 for the display's own.</summary>
    public int screenWidth { get; set; }
    public int screenHeight { get; set; }

    public bool vSync { get; set; } = true;

    /// <summary>
    /// How many frames a second are drawn without <see cref="vSync"/>; <see cref="ratedByScreen"/> for as many as the screen shows.
    /// </summary>
    public int targetFramerate { get; set; } = 30;

    /// <summary>Smooth edges cost a processor that paints as much again as all the rest.</summary>
    public AntiAliasing antiAliasingLevel { get; set; } = Screen.IsPaintedByProcessor ? AntiAliasing.None : AntiAliasing.MSAA8x;

    public bool showBlood { get; set; } = true;

    /// <summary>Whether heavy blows shake the view. See <see cref="SetShake"/>.</summary>
    public bool shake { get; set; } = true;

    /// <summary>The part of the screen that the interface keeps to.</summary>
    public float displaySafeArea
    {
        get;
        set => field = Math.Clamp(value, minSafeArea, 1);
    } = 1;

    public bool invertGamePadCameraX { get; set; }
    public bool invertGamePadCameraY { get; set; }
    public bool suppressCameraRotateSnap { get; set; }
    public bool suppressCameraZoomSnap { get; set; }
    public GamepadLayout gamepadLayout { get; set; }

    /// <summary>What the pointer may do. Only devices with a mouse leave the choice to the player.</summary>
    public CursorBehaviour cursorBehaviour
    {
        get => PlatformInfo.IsPlatform(EPlatform.PC) ? field : PlatformCursorBehaviour;
        set;
    } = PlatformCursorBehaviour;

    // Volumes, 0 to 10

    public int sfxVolume { get; set; } = 10;
    public int musicVolume { get; set; } = 10;
    public int ambianceVolume { get; set; } = 10;

    public static CursorBehaviour PlatformCursorBehaviour =>
        PlatformInfo.IsPlatform(EPlatform.Touchscreen) ? CursorBehaviour.Touch
        : PlatformInfo.IsPlatform(EPlatform.Console) ? CursorBehaviour.None
        : CursorBehaviour.TwoButton;

    public static Language SystemLanguage => LocalizationHelpers.LanguageOf(SystemCulture.Value)?.Setting ?? Language.English;

    /// <summary>The language with this name in the texts; English for any other name.</summary>
    public static Language LanguageFromName(string name)
    {
        if (Array.Find(LocalizationHelpers.Known, table => table.Name == name) is { } table) return table.Setting;
        Log.Info($"unknown Language Code {name}");
        return Language.English;
    }

    /// <summary>Switches the shaking of the view, and with it the zoom that jumps all the way.</summary>
    public void SetShake(bool on)
    {
        if (on != shake) suppressCameraZoomSnap = !suppressCameraZoomSnap;
        shake = on;
    }

    /// <summary>Makes the choices count for the whole game.</summary>
    /// <param name="markDirty">Whether the choices differ from what is stored.</param>
    public void Apply(bool markDirty)
    {
        Screen.VerticalSync = vSync ? 1 : 0;
        GameLoop.FrameRate = vSync ? Screen.SteadyRate : targetFramerate == ratedByScreen ? Screen.RefreshRate : targetFramerate;
        Screen.Samples = antiAliasingLevel == AntiAliasing.None ? 0 : 8;
        Shader.Globals.Switch("_BLOOD_ON", showBlood);
        onUpdated?.Invoke(this);
        dirty = markDirty;
    }
}
