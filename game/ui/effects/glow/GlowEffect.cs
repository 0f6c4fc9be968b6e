namespace Varnhold.Skerrywar.UI;

/// <summary>Puts soft light around the picture or words on its object. It can swell and fade again and again.</summary>
/// <remarks>The light is drawn by a <see cref="GlowEffectInstance"/> that follows the object just below it.</remarks>
public sealed class GlowEffect : Component
{
    readonly record struct BlinkSettings(float period, float startSize, float endSize);

    public Colour glowColor = Colour.White;

    /// <summary>How far the light reaches, in units.</summary>
    public int glowSize = 10;

    public float glowStrength = 0.5f;

    /// <summary>Where the light is drawn: 1 is right below its owner, 0 is below the object before it.</summary>
    public int siblingOffset;

    GlowEffectInstance? glowInstance;
    Routine? blinkRoutine;
    BlinkSettings blinkSettings;
    bool blinkRequested;

    /// <summary>A light to stand behind a disc, which hides all of it but what reaches beyond.</summary>
    public static SceneObject Behind(float disc, out GlowEffect light)
    {
        const float drawn = 100f / 128;    // how much of its picture the round ground fills
        light = new() { siblingOffset = 1 };
        var ground = Marks.Mark(Place.InMiddle(disc * 0.98f / drawn, disc * 0.98f / drawn), "tier-1-back", Palette.paper);
        ground.Add(light);
        return new("Light", Place.All()) { ground };
    }

    protected override void OnStart() => GetOrCreateInstance();

    protected override void OnUpdate() => GetOrCreateInstance();

    protected override void OnEnable()
    {
        glowInstance.Alive()?.Refresh();
        if (blinkRequested) blinkRoutine = StartRoutine(BlinkSteps());
    }

    protected override void OnDisable()
    {
        glowInstance.Alive()?.Refresh();
        blinkRoutine?.Stop();
        blinkRoutine = null;
    }

    public GlowEffectInstance GetOrCreateInstance()
    {
        if (glowInstance.Alive() is { } known) return known;
        glowInstance = new() { owner = this };
        _ = new SceneObject($"___{Name}__GLOW_INSTANCE__", new RectTransform()) { glowInstance, new LayoutElement { IsIgnored = true } };
        glowInstance.Refresh();
        return glowInstance;
    }

    /// <summary>Lets the light swell and fade until <see cref="StopBlink"/>. Further calls in between change nothing.</summary>
    /// <param name="period">Seconds for swelling, and again for fading.</param>
    /// <param name="endSize">Largest size of the light; 0 for the size that it has now.</param>
    public void Blink(float period, float startSize, float endSize)
    {
        if (blinkRequested) return;
        blinkRequested = true;
        blinkSettings = new(period, startSize, endSize > 0 ? endSize : glowSize);
        if (Object.ActiveInScene) blinkRoutine = StartRoutine(BlinkSteps());
    }

    public void StopBlink() => blinkRequested = false;

    IEnumerator BlinkSteps()
    {
        var (period, small, large) = (blinkSettings.period, blinkSettings.startSize, blinkSettings.endSize);
        var (savedSize, next, grows) = (glowSize, Time.RealNow + period, true);
        while (blinkRequested)
        {
            while (Time.RealNow >= next) (next, grows) = (Time.RealNow + period, !grows);
            var left = (float)(next - Time.RealNow);
            // The light grows during a whole period, and shrinks only in the last second of the next one.
            glowSize = (int)(grows ? Maths.Lerp(large, small, left / period) : Maths.Lerp(small, large, left));
            yield return null;
        }
        blinkRoutine = null;
        glowSize = savedSize;
    }
}
