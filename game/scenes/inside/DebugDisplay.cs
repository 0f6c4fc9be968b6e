using System.Globalization;
using Qel.Utilities;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// For developers: tells in a corner how many frames a second are drawn, the last one and over some time. F3 switches it on and off. If
/// IS_DEBUG is 1, it also tells what is drawn, and of which code. Besides, it can frame the part of the screen that nothing hides.
/// </summary>
public sealed class DebugDisplay : Component
{
    const string storedAs = "DebugDisplay", safeAreaStoredAs = "DisplaySafeArea";

    /// <summary>A display that shows 60 frames a second is content with more than these.</summary>
    const int goodRate = 58;

    static readonly InputActionReference toggle = "ShowFrameRate";
    static readonly IntStringCache rawRates = new("FPS: {0,4}"), rates = new(" / {0,4}");

    readonly Text fpsRawText = Line(), seedText = Line();
    internal readonly Text fpsText = Line();
    SceneObject textRoot = null!, safeArea = null!;
    (int seed, float scale) shown = (0, -1);

    static DebugDisplay Instance => Scenes.First<DebugDisplay>()!;

    public static bool IsSafeAreaShown => Instance.safeArea.Active;

    public static SceneObject Build()
    {
        var display = new DebugDisplay();
        display.textRoot = new("Figures", Place.AtBottom(24, 12, 1400, 84))
        {
            new SceneObject("Last", Place.AtBottom(0, 0, 130, 40)) { display.fpsRawText, Outline() },
            new SceneObject("Smoothed", Place.AtBottom(130, 0, 130, 40)) { display.fpsText, Outline() },
            new SceneObject("Seed", Place.AtBottom(0, 42, 1400, 40)) { new DebugOnly(), display.seedText, Outline() },
        };
        display.safeArea = new("Safe area", Place.All())
        {
            new RoundedBox { Colour = Colour.Clear, Line = 6, LineColour = Palette.ember, CatchesPointer = false },
        };
        display.textRoot.Active = display.safeArea.Active = false;
        return new("Debug display", Place.All()) { display, display.textRoot, display.safeArea };

        static TextOutline Outline() => new() { Width = 5, Colour = Palette.ink };
    }

    static Label Line() => Lettering.Plain(default, 28, Palette.paper);

    protected override void OnCreate()
    {
        // Developers see the figures from the first start on, players when they ask for them
        textRoot.Active = Settings.Has(storedAs) ? Settings.GetInt(storedAs) == 1 : GameLauncher.isDebug;
        safeArea.Active = Settings.GetInt(safeAreaStoredAs) == 1;
    }

    public static void ToggleShown() => Show(Instance.textRoot, storedAs, !Instance.textRoot.Active);

    public static void ToggleSafeArea() => SetSafeAreaShown(!IsSafeAreaShown);

    public static void SetSafeAreaShown(bool on) => Show(Instance.safeArea, safeAreaStoredAs, on);

    static void Show(SceneObject part, string storedAs, bool on)
    {
        part.Active = on;
        Settings.Set(storedAs, on ? 1 : 0);
    }

    protected override void OnUpdate()
    {
        if (InputPlayer.Get(0)[toggle.id].Pressed) ToggleShown();
        if (!textRoot.Active) return;
        Show(fpsRawText, rawRates, Time.RealDelta);
        Show(fpsText, rates, Time.SmoothDelta);
        var campaign = CampaignManager.HasInstance ? CampaignManager.Instance.GetCampaign() : null;
        Describe(campaign?.save.seed ?? -1, SmallerRenderCamera.currentRenderScale);
    }

    static void Show(Text text, IntStringCache cache, float seconds)
    {
        var rate = seconds > 0 ? (int)MathF.Round(1 / seconds) : 0;
        text.Value = cache.Get(rate);
        text.Colour = rate > goodRate ? Palette.paper : Palette.ember;
    }

    void Describe(int seed, float scale)
    {
        if (shown == (seed, scale) || seedText.IsDestroyed) return;
        shown = (seed, scale);
        var device = GraphicsTier.IsLowEndGraphics ? "LO" : "HI";
        seedText.Value = string.Create(CultureInfo.InvariantCulture,
            $"Campaign Seed: 0x{seed:X8} ({seed}) MS{Screen.Samples} SCALE{scale} DEV:{device} {SourceRevision.Kept}");
    }
}
