namespace Varnhold.Skerrywar.UI;

/// <summary>A price: a coin and a number. They pop in, wobble when the player can buy something, and redden when he can't.</summary>
public sealed class CoinGraphic : Component, IPoolable
{
    /// <summary>Width that the badge with a discount takes behind the price.</summary>
    public const float discountRoom = 104;

    static readonly Colour dear = new(0.98f, 0.4f, 0.4f, 1);

    public Label text = null!;
    public Image iconImage = null!;

    /// <summary>Says by how much the price is lower than usual.</summary>
    public SceneObject? discountGraphic;

    readonly Label saved = Lettering.Name(Words.Plain(""), 26, Palette.paper);

    /// <summary>Heard when the label moves, so that its owner can move something along.</summary>
    [NotCloned] public FloatTargetAnimator? popAnimator, bounceAnimator;

    readonly AgentStateRoot root = new(4);
    bool initialized;

    /// <summary>How far the price has hopped up, in units of the layout.</summary>
    float hop;

    /// <summary>Size of the coin, by its usual one.</summary>
    float size = 1;

    public int coinNumber { get; private set; } = -1;

    public FadeState neutralState { get; private set; } = null!;
    public FadeState bouncyState { get; private set; } = null!;
    public FadeState unaffordableState { get; private set; } = null!;
    public FadeState visibleState { get; private set; } = null!;
    public FadeState discountState { get; private set; } = null!;

    public static SceneObject Build(RectTransform place, int price, string picture = "coin")
    {
        var number = Lettering.Name(Words.Plain(""), Lettering.figure, alignment: TextAlignment.MiddleLeft);
        var coin = new CoinGraphic { text = number, coinNumber = price };
        var icon = Marks.Icon(RectTransform.At(new(0, 0.5f), new(place.SizeDelta.Y)), picture);
        coin.iconImage = icon.Get<Image>()!;
        var beside = new RectTransform().Fill();
        beside.OffsetMin = new(place.SizeDelta.Y + 8, 0);
        coin.discountGraphic = new("Discount", RectTransform.At(new(1, 0.5f), new(92, 40), new(discountRoom, 12)))
        {
            Panels.Badge(rim: 3), new SceneObject("Share", Place.Between(12, 12)) { coin.saved },
        };
        return new("Price", place) { coin, icon, new SceneObject("Number", beside) { number }, coin.discountGraphic };
    }

    protected override void OnCreate() => Initialize();

    public void Initialize()
    {
        if (initialized) return;
        initialized = true;
        neutralState = new("Neutral", root.rootState, exclusive: true);
        bouncyState = new("Bouncy", root.rootState, exclusive: true);
        unaffordableState = new("Unaffordable", root.rootState, exclusive: true);
        visibleState = new("Visible", root.rootState, active: coinNumber > 0);
        discountState = new("Discount", root.rootState);
        discountState.Bind(on => { if (discountGraphic is not null) discountGraphic.Active = on; }, amount =>
        {
            if (discountGraphic is null) return;
            discountGraphic.Transform.LocalScale = new(amount, amount, 1);
            Transform.LocalEuler = new(0, 0, -10 * amount);
        });
        visibleState.Bind(on => Object.Active = on, amount => Transform.LocalScale = new(amount, amount, 1));
        bouncyState.onEnter += () => popAnimator?.ApplyAndPlay(1.5f);
        bouncyState.AddUpdate(() =>
        {
            if (bounceAnimator is not null) bounceAnimator.Target = 2 * Bounce();
        });
        SetCoinNumber(coinNumber);
    }

    public void SetCoinNumber(int number)
    {
        coinNumber = number;
        Initialize();
        text.Value = number < 1000 ? Qel.Utilities.IntStringCache.GetNumber(number) : Numerals.Count(number);
    }

    public void Setup(string iconName, int number, bool affordable)
    {
        iconImage.Sprite = Pictures.Named(iconName);
        SetCoinNumber(number);
        text.Colour = affordable ? Palette.ink : dear;
    }

    /// <summary>Lets the price hop while the player can buy something for it.</summary>
    public void Invite(bool on)
    {
        Initialize();
        bounceAnimator ??= new("Hop", () => hop, Lift, root.rootState, LerpTowards.standard);
        popAnimator ??= new("Pop", () => size, Swell, root.rootState, new SpringLerp()) { Target = 1 };
        (on ? bouncyState : unaffordableState).Activate();
        if (!on) bounceAnimator.Target = 0;
    }

    void Lift(float height)
    {
        const float step = 4;
        hop = height;
        foreach (var part in (RectTransform[])[text.RectTransform, iconImage.RectTransform])
            part.AnchoredPosition = part.AnchoredPosition with { Y = height * step };
    }

    void Swell(float size)
    {
        this.size = size;
        iconImage.Transform.LocalScale = new(MathF.CopySign(size, iconImage.Transform.LocalScale.X), size, 1);    // it may be mirrored
    }

    /// <param name="share">The part of the usual price that is saved; 0 for none.</param>
    public void ShowDiscount(float share)
    {
        Initialize();
        if (share > 0)
        {
            saved.Value = "−" + Numerals.Percent(share);
            discountState.Activate();
        }
        else discountState.Deactivate();
    }

    /// <summary>Height of the wobble now: half a second of it and half a second of rest, the same for all prices.</summary>
    public static float Bounce()
    {
        var time = Time.RealNow;
        var there = 2 * time % 2;
        var strength = Math.Clamp(2 * (there > 1 ? 2 - there : there) - 1, 0, 1);
        return (float)-(Math.Sin(4 * Math.PI * time) * strength);
    }

    protected override void OnUpdate() => root.UpdateStates();

    protected override void OnDestroy() => root.Clear();

    public void OnRemoved() { }

    public void OnReturned() { }
}
