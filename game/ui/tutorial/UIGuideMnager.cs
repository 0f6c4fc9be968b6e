using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Tutorial;

/// <summary>
/// Shows a player who opens a screen for the first time where to press: all but some of its controls lie in the shade, and after a press on
/// one of them all but some others. The press does what it always does. One into the shade only lets the light move on.
/// </summary>
public sealed class UIGuideMnager : Component
{
    /// <summary>Seconds from one flash of the controls to the next.</summary>
    const double every = 1.4;

    const float margin = 34, fadeSeconds = 0.3f;

    /// <summary>Distance of the words from the light that they stand beside.</summary>
    const float aside = 24;

    /// <summary>How fast the light moves to other controls.</summary>
    const float pace = 9;

    enum GuideStep { None, First, Second }

    // Set by the screen

    /// <summary>The controls that are lit first, and those after them.</summary>
    public Func<IEnumerable<UIClickable>> first = null!, second = null!;

    /// <summary>What the player sees in the light.</summary>
    public Words nameOfFirst, nameOfSecond;

    readonly List<UIClickable> lit = [];
    readonly CanvasGroup shade = new() { Alpha = 0 };
    readonly Label words = Lettering.Name(default);
    RectTransform light = null!, said = null!;
    Tween? fading;
    GuideStep step;
    double nextFlash;

    public bool isShown => step != GuideStep.None;

    /// <summary>Lies over all controls of a screen.</summary>
    public static SceneObject Build(out UIGuideMnager guide)
    {
        const float wide = 10_000;    // reaches the edges of all screens, wherever the light stands
        guide = new();
        var beside = new UIClickable { allowHoverAudio = false };
        beside.onClickEvent.Bind(guide, static guide => guide.Advance());
        var light = new SceneObject("Light", guide.light = new())
        {
            new RoundedBox { Radius = Panels.cardRadius }, new Hole { ShowsGraphic = false },
            new SceneObject("Shade", new RectTransform { SizeDelta = new(wide) })
            {
                new HoleImage { Colour = Palette.dim }, new UIPointerReceiver(), beside,
            },
        };
        var words = Panels.Tooltip(guide.said = new() { SizeDelta = new(0, 84) }, guide.words, RoundedBox.Round);
        var veil = new SceneObject("Veil", Place.All()) { guide.shade, light, words };
        veil.Active = false;
        return new("First look", Place.All()) { guide, veil };
    }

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
        var isNew = !isShown;
        (step, nextFlash) = (next, Time.RealNow);
        if (isShown)
        {
            lit.AddRange((step == GuideStep.First ? first : second)());
            words.words = step == GuideStep.First ? nameOfFirst : nameOfSecond;
            foreach (var control in lit) control.clicked += Advance;
        }
        if (isNew == isShown) Fade();
        if (isNew) MoveLight(all: true);
    }

    void Fade()
    {
        fading?.Stop();
        if (isShown) shade.Object.Active = true;
        fading = shade.FadeTo(isShown ? 1 : 0, fadeSeconds).InRealTime().Then(() => shade.Object.Active = isShown);
    }

    void Advance()
    {
        if (step == GuideStep.Second) StoredPreferences.SetInt(PlayerPrefKey.FirstOpenSuperUpgradeMenu, 1);
        Show(step == GuideStep.First ? GuideStep.Second : GuideStep.None);
    }

    protected override void OnUpdate()
    {
        if (!isShown) return;
        MoveLight(all: false);
        if (Time.RealNow < nextFlash) return;
        nextFlash = Time.RealNow + every;
        foreach (var control in lit) control.Flash();
    }

    /// <summary>Leads the light to the controls, which may still slide in.</summary>
    /// <param name="all">At once.</param>
    void MoveLight(bool all)
    {
        var area = default(Rect?);
        foreach (var control in lit)
            if (control.Object.ActiveInScene)
            {
                var one = ((RectTransform)control.Transform).GetWorldRect();
                area = area is { } others ? Rect.Between(Vector2.Min(others.Min, one.Min), Vector2.Max(others.Max, one.Max)) : one;
            }
        if (area is not { } wanted) return;
        var whole = (RectTransform)Transform;
        // Where one reads from the right, the corners change sides
        var (corner, opposite) = (whole.ScreenToLocal(wanted.Min), whole.ScreenToLocal(wanted.Max));
        var goal = Rect.Between(Vector2.Min(corner, opposite), Vector2.Max(corner, opposite)).Grown(margin);
        var way = all ? 1 : 1 - MathF.Exp(-pace * Time.RealDelta);
        light.SizeDelta = Maths.Lerp(light.SizeDelta, goal.Size, way);
        light.AnchoredPosition = Maths.Lerp(light.AnchoredPosition, goal.Centre - whole.Rect.Centre, way);
        PutWords(before: goal.Centre.X > whole.Rect.Centre.X);
    }

    /// <param name="before">The side of the light on which there is more room.</param>
    void PutWords(bool before)
    {
        var (side, tip) = (before ? -1 : 1, (RectTransform)said.Object.Child("Tip")!.Transform);
        said.Pivot = new(before ? 1 : 0, 0.5f);
        said.AnchoredPosition = light.AnchoredPosition + new Vector2(side * (light.SizeDelta.X / 2 + aside), 0);
        tip.AnchorMin = tip.AnchorMax = new(before ? 1 : 0, 0.5f);
    }

    protected override void OnDestroy() => HideAll();
}
