using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>A hero's face with his morale: as a number, and as a bar that blinks when it gets low.</summary>
public abstract class HeroVitalityCell : Component, IPoolable
{
    public const float size = 136;

    /// <summary>The row of the table of moods from whose upper end down the bar blinks.</summary>
    const int lowRow = 3;

    internal static readonly AnimatorPlan blinking = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Normal"),
            new AnimatorState("blink",
                new Clip(0.8f, loops: true).Move((CanvasGroup g) => g.Alpha, Curve.Soft((0, 1), (0.4f, 0.25f), (0.8f, 1)))),
        },
    };

    public Portrait head = null!;
    public RarityFrame headFrame = null!;
    public ScaleBar bar = null!;
    public Animator barAnimator = null!;
    public Image moraleIcon = null!;
    public Label moraleText = null!;

    /// <summary>Around the number, in the hero's own colour.</summary>
    public readonly TextOutline outline = new() { Width = 4, Colour = Palette.ink };

    HarbingerData? hero;
    bool? shownFallen;

    /// <summary>The hero's morale, from 0 to <see cref="HarbingerData.GetMaxVitality"/>.</summary>
    protected abstract float Vitality { get; }

    /// <summary>Whether the hero has fallen. Then he can't be chosen any more.</summary>
    protected virtual bool IsFallen => false;

    public static SceneObject Build<T>() where T : HeroVitalityCell, new()
    {
        var face = Controls.Person("Sprite", Place.InMiddle(size, size), default);
        var frame = RarityFrame.Build();
        var scale = Marks.Bar(Place.All(), 1, parts: 5);
        var cell = new T
        {
            head = face.GetBelow<Portrait>(inactive: true)!, headFrame = frame.Get<RarityFrame>()!,
            bar = scale.Get<ScaleBar>()!, barAnimator = new(blinking) { InRealTime = true },
            moraleIcon = new Picture { Sprite = Pictures.Named("morale") },
            moraleText = Lettering.Name(Words.Plain(""), 30, Palette.paper),
        };
        scale.Add(new CanvasGroup());
        scale.Add(cell.barAnimator);
        return new("Hero", new RectTransform { SizeDelta = new(size) })
        {
            cell, frame, face,
            new SceneObject("Slider", RectTransform.At(new(0.5f, 0), new(112, 24), new(0, -20))) { scale },
            new SceneObject("MoraleBg", RectTransform.At(new(1, 1), new(88, 48), new(22, 8)))
            {
                Panels.Badge(rim: 4),
                new SceneObject("MoraleIcon", RectTransform.At(new(0, 0.5f), new(32), new(8, 0))) { cell.moraleIcon },
                new SceneObject("MoralText", RectTransform.At(new(1, 0.5f), new(44, 40), new(-8, 0))) { cell.moraleText, cell.outline },
            },
        };
    }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable =>
        GetBelow<UIClickable>(inactive: true)!.clicked += OnClickHeroIcon;

    public void OnRemoved() { }

    public virtual void OnReturned() => Object.Active = false;

    protected void Show(HarbingerData? hero)
    {
        (this.hero, shownFallen) = (hero, null);
        if (hero is not null)
        {
            headFrame.Show(hero.Id);
            (moraleIcon.Sprite, outline.Colour) = (Pictures.Named(hero.moraleIcon), hero.GetMoraleColor());
        }
        Object.Active = true;
        Refresh();
    }

    public void Refresh()
    {
        if (shownFallen != IsFallen) ShowFate(IsFallen);
        var (now, most) = (Vitality, HarbingerData.GetMaxVitality());
        bar.Amount = moraleIcon.FillAmount = now / most;
        moraleText.Value = ((int)now).ToString(CultureInfo.InvariantCulture);
        bar.FillColour = VitalityColor(now);
        barAnimator.Play(VitalityInfo.Instance.Find(lowRow) is { VitalityRange: [var low, ..] } && now < low ? "blink" : "Normal");
    }

    void ShowFate(bool isFallen)
    {
        shownFallen = isFallen;
        if (hero is not null) head.likeness = Portraits.Of(hero.Id).As(isFallen ? HeroLifeState.Killed : HeroLifeState.Alive);
        GetBelow<UIClickable>(inactive: true)!.disabled = isFallen;
    }

    /// <summary>Colour of a morale; white between two moods.</summary>
    public static Colour VitalityColor(float vitality)
    {
        foreach (var row in VitalityInfo.Instance._table)
            if (row.VitalityRange is [var upper, var lower, ..] && lower < vitality && vitality < upper) return Colour.Hex(row.Color);
        return Colour.White;
    }

    public abstract void OnClickHeroIcon();
}
