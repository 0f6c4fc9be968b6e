using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>Shows what an ability is, whether it can be used, how long it cools down, and how many uses are left.</summary>
public sealed class ActiveAbilityButtonVisual : Component
{
    /// <summary>Size of a button in the row, and of its picture.</summary>
    public const float size = 156;

    /// <summary>Height of the tag over the chosen button.</summary>
    const float oneLine = 68, twoLines = 116;

    static readonly IntStringCache chargeTexts = new("X{0}");

    // Set by the template
    public ControlLook look = null!;
    public Picture iconImage = null!;
    public Label tooltipTitle = null!, tooltipText = null!;

    /// <summary>The frame around a chosen button that can't be used now.</summary>
    public SceneObject m_SelectFrame = null!;

    /// <summary>Seen for a moment when the ability can be used again.</summary>
    public SceneObject readySign = null!;

    public SceneObject bannedIndicator = null!, chargesRemainBubble = null!;
    public Text chargesRemainText = null!;

    ActiveAbilityButton button = null!;
    UIPointerReceiver pointerReceiver = null!;
    int shownCharges = int.MinValue;

    public ActiveAbility? Ability => button.Ability;

    public static SceneObject Build()
    {
        const float bubble = 62, ripple = 70;
        var text = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.shadedPaper);
        text.BestFit = false;
        var disc = Controls.Ability("Ability", new() { SizeDelta = new(size) }, "ability-charge", Words.Plain(""), more: text);
        foreach (var part in (Component?[])[disc.Get<UIClickable>(), disc.Get<UINavigable>()]) part?.Destroy();
        var look = disc.Get<ControlLook>()!;
        var visual = new ActiveAbilityButtonVisual
        {
            look = look,
            iconImage = look.content!.GetBelow<Picture>(inactive: true)!,
            tooltipTitle = look.tag!.GetBelow<Label>(inactive: true)!, tooltipText = text,
            chargesRemainText = Lettering.Name(Words.Plain(""), 32, Palette.paper),
            chargesRemainBubble = new("Charges", RectTransform.At(new(1, 0), new(bubble), new(10, -12)))
            {
                Ring(Palette.ink, 4, Palette.paper),
            },
            bannedIndicator = Marks.Mark(RectTransform.At(new(1, 1), new(52), new(4, 4)), "lock", Palette.ember),
            m_SelectFrame = new("Select frame", Place.All(-6)) { Ring(Colour.Clear, 10, Palette.lamp) },
        };
        visual.bannedIndicator.Add(new Outline8 { Offset = new(4), Colour = Palette.paper });    // it lies half over the cloth
        visual.chargesRemainBubble.Add(new SceneObject("Count", Place.All(6)) { visual.chargesRemainText });
        var button = new ActiveAbilityButton { m_EffectObj = Ripple.Build(Place.All(-ripple)) };
        visual.readySign = Ripple.Build(Place.All(-ripple));
        visual.readySign.Get<Ripple>()!.isSingle = true;
        visual.readySign.Active = false;
        disc.Add(button.m_EffectObj);
        disc.Add(visual.readySign);
        (button.m_EffectObj.SiblingIndex, visual.readySign.SiblingIndex) = (0, 0);    // the rings run out from below the disc
        disc.Add(visual.m_SelectFrame);
        disc.Add(visual.chargesRemainBubble);
        disc.Add(visual.bannedIndicator);
        disc.Add(visual);
        disc.Add(button);
        return disc;

        static RoundedBox Ring(Colour inside, float line, Colour colour) =>
            new() { Radius = RoundedBox.Round, Colour = inside, Line = line, LineColour = colour, CatchesPointer = false };
    }

    public void Bind(ActiveAbilityButton button) => (this.button, pointerReceiver) = (button, Get<UIPointerReceiver>()!);

    public void Setup()
    {
        if (Ability is not { } ability) return;
        if (ability._iconSprite is { } icon) iconImage.Sprite = icon;
        tooltipTitle.words = ability._abilityNameTerm;
        tooltipText.words = ability._tooltipDescription;
        FitTag(ability._tooltipDescription.Length > 0);
        chargesRemainBubble.Active = ability.HasChargeLimit;
        bannedIndicator.Active = ability.IsBlocked;
        shownCharges = int.MinValue;
        readySign.Active = false;
    }

    void FitTag(bool explains)
    {
        if (tooltipText.Object.Active != explains) tooltipText.Object.Active = explains;
        var (tag, height) = ((RectTransform)look.tag!.Transform, explains ? twoLines : oneLine);
        if (tag.SizeDelta.Y != height) tag.SizeDelta = tag.SizeDelta with { Y = height };
    }

    public void ShowReady(Sprite? icon) => readySign.Active = true;

    protected override void OnEnable() => bannedIndicator.Active = Ability is { IsBlocked: true };

    protected override void OnLateUpdate()
    {
        if (Ability is not { } ability) return;
        if (ability.HasChargeLimit && ability.chargesLeft != shownCharges)
        {
            shownCharges = ability.chargesLeft;
            chargesRemainText.Value = shownCharges < 1 ? "-" : chargeTexts.Get(shownCharges);
        }
        RefreshState(ability);
    }

    void RefreshState(ActiveAbility ability)
    {
        var canUse = ability.CanActivate;
        look.state = button.IsCurrent && (canUse || ability.IsCancelable) ? ControlState.Chosen
            : ability.IsActive ? ControlState.Focus
            : ability.IsCoolingDown ? ControlState.CoolingDown
            : !canUse ? ControlState.Closed
            : pointerReceiver.state switch
            {
                PointerReceiverState.ButtonDown => ControlState.Pressed,
                PointerReceiverState.Hover => ControlState.Hover,
                _ => ControlState.Rest,
            };
        if (look.state == ControlState.CoolingDown) look.ShowWait(ability.CooldownRemaining, ability._cooldownPeriod);
        // What protects a squad for some seconds tells how many are left. Whatever takes no longer than a throw is seen on the island.
        look.counts = ability is InvulnerableAbility { IsActive: true };
        if (look.counts) look.ShowWait(ability.EffectRemaining, ability.EffectDuration);
        var isFramed = button.IsCurrent && look.state != ControlState.Chosen;
        if (m_SelectFrame.Active != isFramed) m_SelectFrame.Active = isFramed;
        // Who aims with the mouse looks at the island. What the ability does stands there while he points at its button.
        FitTag(ability._tooltipDescription.Length > 0
            && (look.state != ControlState.Chosen || InputHelpers.IsNotUsingMouse() || pointerReceiver.state != PointerReceiverState.None));
        // the tag also names abilities that can't be used now
        if (look.tag!.Active != button.IsCurrent) look.tag.Active = button.IsCurrent;
        if (look.tag.Active) KeepTagInSight(look.tag);
    }

    /// <summary>Moves the tag aside where it would be cut off by the edge of the screen. Its tip still points at the button.</summary>
    void KeepTagInSight(SceneObject tag)
    {
        const float edge = 0.02f;    // of the screen's width
        var (place, middle) = ((RectTransform)tag.Transform, Transform.Position);
        var reach = place.GetWorldRect().Width / 2 + edge * Screen.Width;
        var wanted = Math.Max(Math.Min(middle.X, Screen.Width - reach), reach);
        var aside = wanted == middle.X ? 0 : Transform.InverseTransformPoint(middle with { X = wanted }).X;
        if (Math.Abs(place.AnchoredPosition.X - aside) < 0.5f) return;
        place.AnchoredPosition = place.AnchoredPosition with { X = aside };
        var tip = (RectTransform)tag.Child("Tip")!.Transform;
        tip.AnchoredPosition = tip.AnchoredPosition with { X = -aside };
    }
}
