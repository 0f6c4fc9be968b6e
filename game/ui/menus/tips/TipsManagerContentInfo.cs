namespace Varnhold.Skerrywar.UI;

/// <summary>One line of the <see cref="TipsManagerUIMenu"/>, from its coming to its end.</summary>
public sealed class TipsManagerContentInfo : Component, IPoolable
{
    /// <summary>Real seconds that a line takes to its place, and from there until it has gone.</summary>
    const float sliding = 0.5f, fading = 2;

    /// <summary>How far below its place a line begins, and how far above it ends.</summary>
    const float below = 80, above = 522;

    const float height = 72, side = 44;

    // Set by the template

    public Label localize = null!;
    public CanvasGroup group = null!;
    public SceneObject m_Normal = null!, m_Recharge = null!;

    ElementPool<TipsManagerContentInfo>? pool;
    float age;

    internal static SceneObject Build()
    {
        var line = new TipsManagerContentInfo
        {
            localize = Lettering.Name(default, Lettering.text), group = new() { BlocksPointer = false, Interactable = false },
            m_Normal = new("Normal", Place.All()) { Panels.Badge() },
            m_Recharge = new("Purchase", Place.All()) { Panels.Badge(rim: 5, Palette.lamp) },
        };
        line.localize.BestFit = false;
        return new("Line", Place.InMiddle(0, height))
        {
            line, line.group, line.m_Normal, line.m_Recharge, new SceneObject("Words", Place.All()) { line.localize },
        };
    }

    void IPoolable.SetPool<T>(ElementPool<T> pool) => this.pool = pool as ElementPool<TipsManagerContentInfo>;

    void IPoolable.OnRemoved() => Object.Active = true;

    void IPoolable.OnReturned() => Object.Active = false;

    public void SetContent(Words words, NoticeStyle style)
    {
        var isPurchase = style == NoticeStyle.Purchase;
        (m_Normal.Active, m_Recharge.Active) = (!isPurchase, isPurchase);
        (localize.words, localize.Colour) = (words, isPurchase ? Palette.ink : Palette.paper);
        Panels.FitTo(localize, (RectTransform)Transform, side);
        age = 0;
        Move();
    }

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        Move();
        if (age >= sliding + fading) pool!.Return(this);
    }

    /// <summary>The line leaves its place slowly, so that there is time to read it.</summary>
    void Move()
    {
        var (coming, going) = (Math.Min(age / sliding, 1), Math.Clamp((age - sliding) / fading, 0, 1));
        ((RectTransform)Transform).AnchoredPosition = new(0, going * going * above - (1 - coming) * (1 - coming) * below);
        group.Alpha = 1 - going * going;
    }
}
