using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Tutorial;

/// <summary>
/// Shows a player who opens a screen for the first time where to press: some of its controls light up again and again, and after a press on
/// one of them some others. The press does what it always does.
/// </summary>
public sealed class UIGuideMnager : Component
{
    /// <summary>Seconds from one flash to the next.</summary>
    const double every = 1.4;

    enum GuideStep { None, First, Second }

    // Set by the screen

    /// <summary>The controls that light up first, and those that do after them.</summary>
    public Func<IEnumerable<UIClickable>> first = null!, second = null!;

    readonly List<UIClickable> lit = [];
    GuideStep step;
    double nextFlash;

    public bool isShown => step != GuideStep.None;

    /// <summary>Begins, unless the player has seen it all before.</summary>
    public void StartGuide()
    {
        if (StoredPreferences.GetInt(PlayerPrefKey.FirstOpenSuperUpgradeMenu) == 0) Show(GuideStep.First);
    }

    /// <summary>Ends the guide for now. A player who hasn't followed it sees it again the next time.</summary>
    public void HideAll() => Show(GuideStep.None);

    void Show(GuideStep next)
    {
        foreach (var control in lit) control.clicked -= Advance;
        lit.Clear();
        (step, nextFlash) = (next, Time.RealNow);
        if (step == GuideStep.None) return;
        lit.AddRange((step == GuideStep.First ? first : second)());
        foreach (var control in lit) control.clicked += Advance;
    }

    void Advance()
    {
        if (step == GuideStep.Second) StoredPreferences.SetInt(PlayerPrefKey.FirstOpenSuperUpgradeMenu, 1);
        Show(step == GuideStep.First ? GuideStep.Second : GuideStep.None);
    }

    protected override void OnUpdate()
    {
        if (step == GuideStep.None || Time.RealNow < nextFlash) return;
        nextFlash = Time.RealNow + every;
        foreach (var control in lit) control.Flash();
    }

    protected override void OnDestroy() => HideAll();
}
