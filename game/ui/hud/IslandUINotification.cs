namespace Varnhold.Skerrywar.UI;

/// <summary>A line over the island that says what is going on, for a moment or until somebody closes it.</summary>
public sealed class IslandUINotification : Component, IPoolable
{
    /// <summary>What a notice is about. Notices stand in this order, from the top down.</summary>
    public enum NotificationKind { None = 0, WaveIncoming = 1, Tutorial = 2, ActiveAbility = 3 }

    const double never = double.MaxValue;

    static readonly LerpTowards fade = new(8, 1), highlightFade = new(4, 0.15f);
    static readonly AudioEventReference onSound = "UI/InGame/NotificationOn", offSound = "UI/InGame/NotificationOff";

    /// <summary>Heights of news and of hints, which ask for something. Pictures take a part of it.</summary>
    public const float newsHeight = 80, hintHeight = 96, pictureShare = 0.65f;

    /// <summary>Size of a hint's words.</summary>
    const float hintText = 46;

    // Set by the template

    public Label localizeTarget = null!;

    /// <summary>The ground of the notice, which lights up for a moment to draw the eye.</summary>
    public RoundedBox ground = null!;

    /// <summary>Room for a picture before and after the words.</summary>
    public SceneObject iconLeftVisibility = null!, iconRightVisibility = null!;

    /// <summary>The same for marks, which take the colour of the words.</summary>
    public SceneObject distanceFieldLeftVisibility = null!, distanceFieldRightVisibility = null!;

    readonly AgentStateRoot stateRoot = new(4);
    RectTransform uiRect = null!;
    AgentState openState = null!;
    FloatTargetAnimator opacityAnimator = null!, highlightAnimator = null!;
    ElementPool<IslandUINotification>? pool;
    double hideTime = never;
    Colour highlightColor;
    float highlightWeight;
    bool givesWay;

    public NotificationKind kind { get; private set; }

    /// <summary>How often this notice has gone. It tells whether the place still shows the same one.</summary>
    public int useCount { get; private set; }

    bool isHint => kind == NotificationKind.Tutorial;

    public string Term => localizeTarget.words.text;

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        this.pool = pool as ElementPool<IslandUINotification>;
        uiRect = (RectTransform)Transform;
        var group = Get<CanvasGroup>()!;
        openState = new("Open", stateRoot, exclusive: true);
        opacityAnimator = new(() => group.Alpha, alpha =>
        {
            group.Alpha = alpha;
            uiRect.Pivot = uiRect.Pivot with { Y = Maths.Lerp(0.9f, 1, alpha) };
        }, stateRoot.rootState, fade);
        openState.onEnter += () =>
        {
            opacityAnimator.Jump(0);
            opacityAnimator.Target = 1;
            AudioEventWrapper.PostEvent(onSound);
            Object.Active = true;
        };
        openState.AddUpdate(() =>
        {
            if (Time.RealNow > hideTime) Close();
        });
        openState.onExit += () =>
        {
            opacityAnimator.SetTarget(0, onDone: () => this.pool!.Return(this));
            if (!givesWay) AudioEventWrapper.PostEvent(offSound);
        };
        highlightAnimator = new(() => highlightWeight, ShowHighlight, stateRoot.rootState, highlightFade);
    }

    public void OnRemoved() { }

    public void OnReturned()
    {
        useCount++;
        Object.Active = false;
        openState.Deactivate();
        opacityAnimator.Jump(0);
        highlightAnimator.Jump(0);
    }

    /// <param name="duration">Real seconds for which the notice stays; with 0 it stays until it is closed.</param>
    /// <param name="areMarks">Whether the pictures are marks, which take the colour of the words.</param>
    public void Setup(string term, NotificationKind kind, float duration, Sprite? leftIcon, Sprite? rightIcon, bool areMarks)
    {
        this.kind = kind;
        (localizeTarget.words, localizeTarget.Size) = (term, isHint ? hintText : Lettering.button);
        var height = isHint ? hintHeight : newsHeight;
        uiRect.SizeDelta = uiRect.SizeDelta with { Y = height };
        Get<LayoutElement>()!.MinSize = Get<LayoutElement>()!.PreferredSize = new(-1, height);
        openState.Activate();
        ShowIcon(iconLeftVisibility, areMarks ? null : leftIcon);
        ShowIcon(iconRightVisibility, areMarks ? null : rightIcon);
        ShowIcon(distanceFieldLeftVisibility, areMarks ? leftIcon : null);
        ShowIcon(distanceFieldRightVisibility, areMarks ? rightIcon : null);
        hideTime = duration > 0 ? Time.RealNow + duration : never;
    }

    void ShowIcon(SceneObject slot, Sprite? icon)
    {
        slot.Active = icon is not null;
        if (icon is null) return;
        var image = slot.GetBelow<Image>(inactive: true)!;
        var place = (RectTransform)image.Transform;
        var height = pictureShare * (isHint ? hintHeight : newsHeight);
        var width = height * icon.Area.Width / icon.Area.Height;
        (image.Sprite, place.SizeDelta) = (icon, new(width, height));
        slot.Get<LayoutElement>()!.PreferredSize = new(width, -1);
    }

    /// <summary>Fills a gap in the notice's text.</summary>
    public void SetParameter(string name, string value) => localizeTarget.words = localizeTarget.words.With(name, value);

    public void Close() => openState.Deactivate();

    /// <summary>Goes at once and unheard, for another notice that takes this one's place.</summary>
    public void GiveWay()
    {
        givesWay = true;
        pool!.Return(this);
        givesWay = false;
    }

    public void FlashHighlight(Colour colour)
    {
        highlightColor = colour;
        highlightAnimator.ApplyAndPlay(1);
    }

    void ShowHighlight(float weight)
    {
        highlightWeight = weight;
        ground.Colour = Colour.Lerp(Palette.ink, highlightColor, weight);
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();
}
