namespace Varnhold.Skerrywar.UI;

/// <summary>A place in the line-up: the banner of the hero who has it, or room for somebody.</summary>
public sealed class LoadoutUIListBanner : Component
{
    public const float width = 792, height = 132;

    const float portraitFrom = 48, portrait = 164, classMark = 62, namesFrom = 244, token = 82, tokensFrom = 466, tokenStep = 94;

    static readonly AudioEventReference chosenSound = "UI/InGame/UnitSelect";

    Ribbon ribbon = null!;
    IUIVisibility cloth = null!;
    Portrait headIcon = null!;
    Label nameText = null!;
    Image classImage = null!;
    HeroVitalityIconCell_loadout m_vatality = null!;

    /// <summary>What is seen only of a hero.</summary>
    SceneObject[] filled = [];

    /// <summary>What is seen only of an empty place, the words only if there is anybody to be chosen.</summary>
    SceneObject emptySlotObj = null!, invitation = null!;

    SceneObject morale = null!, m_RedPointTips = null!;

    /// <summary>How often the hero can still fight today.</summary>
    SortieSigns sorties = null!;

    readonly List<LoadoutUIUpgradeIcon> upgradeIconList = [];
    readonly RectTransform nameplate = Place.At(namesFrom, 8, tokensFrom - namesFrom - 12, 66);

    /// <summary>A strip of light along the cloth while a film has made everybody stronger.</summary>
    readonly RoundedBox boost = new()
    {
        Radius = RoundedBox.Round, Colour = Palette.lamp, Glow = new(Palette.glow, 10, Spread: 6), CatchesPointer = false,
    };

    LoadoutListPrompt prompt = null!;

    public UIClickable button { get; private set; } = null!;

    public HeroDefinition? hero { get; private set; }

    /// <summary>Heard when somebody else has the place.</summary>
    public event Action? heroChanged;

    public static SceneObject Build(RectTransform place, Action<LoadoutUIListBanner> clickHandler,
        Action<LoadoutUIListBanner, int> cycleHero)
    {
        var banner = new LoadoutUIListBanner
        {
            nameText = Lettering.Name(default, 50, Palette.paper, TextAlignment.MiddleLeft),
            m_RedPointTips = Marks.News(Place.At(176, -8, 40, 40)),
        };
        var ribbon = Ribbon.Build();
        banner.ribbon = ribbon.Get<Ribbon>()!;
        var look = new ControlLook();
        SceneObject framed = new("Picture", Place.All()), ring = Marks.DashedRing(Place.InMiddle(116, 116));
        foreach (var part in Portrait.Framed(default, Portrait.broadRing)) framed.Add(part);
        banner.headIcon = framed.GetBelow<Portrait>(inactive: true)!;
        var mark = Marks.Mark(Place.InMiddle(36, 36), "sword", Palette.paper);
        banner.classImage = mark.Get<Image>()!;
        var corner = Place.At(portraitFrom + portrait - classMark + 8, 90, classMark, classMark);
        var badge = new SceneObject("Class", corner) { Panels.Badge(rim: 4), mark };
        var (morale, rarity) = (banner.morale = banner.Morale(), RarityFrame.Build());
        banner.m_vatality.headFrame = rarity.Get<RarityFrame>()!;
        var name = new SceneObject("Name", banner.nameplate)
        {
            banner.nameText, new TextOutline { Width = 5, Colour = Palette.ink },
        };
        var invitation = new SceneObject("Invitation", Place.At(namesFrom, 33, 300, 66))
        {
            Lettering.Name("LOADOUT/PROMPT_ASSIGN", 50, Palette.softInk, TextAlignment.MiddleLeft),
        };
        (banner.filled, banner.emptySlotObj, banner.invitation) = ([framed, badge, morale, name, rarity], ring, invitation);
        var upgrades = new SceneObject("Upgrades", Place.All());
        foreach (var type in (HeroUpgradeTypeEnum[])[HeroUpgradeTypeEnum.Attack, HeroUpgradeTypeEnum.Hp, HeroUpgradeTypeEnum.Skill])
        {
            var spot = Place.At(tokensFrom + banner.upgradeIconList.Count * tokenStep, (height - token) / 2, token, token);
            var icon = LoadoutUIUpgradeIcon.Build(spot, type);
            upgrades.Add(icon);
            banner.upgradeIconList.Add(icon.Get<LoadoutUIUpgradeIcon>()!);
        }
        var visibility = UIVisibilityPivot.From(-Vector2.UnitX, new(0.5f));
        banner.cloth = visibility;
        var made = new SceneObject("Place", place)
        {
            banner, look, banner.m_vatality, Controls.TouchArea(place.SizeDelta),
            new SceneObject("Cloth", Place.At(0, 0, width, height))
            {
                visibility, ribbon, new SceneObject("Boost", Place.At(0, height - 20, width - 70, 8)) { banner.boost }, name, morale,
                upgrades, invitation,
                new SceneObject("Portrait", Place.At(portraitFrom, (height - portrait) / 2, portrait, portrait))
                {
                    rarity, Controls.Face(look, Controls.Content(look, framed, ring)), SortieSigns.Build(new(-60, -62), out banner.sorties),
                },
                badge, banner.m_RedPointTips,
            },
        }.Pressable(() => clickHandler(banner));
        banner.button = made.Get<UIClickable>()!;
        var focus = made.Get<UINavigable>()!;
        focus.consumeHorizontalNavigation = true;
        focus.focusSound = chosenSound;
        made.Add(LoadoutListPrompt.Build(Place.At(width + 14, 0, 320, height), out banner.prompt));
        focus.focusChanged += _ => banner.ShowPrompt();
        var steps = new UITweakHandler();
        steps.horizontalStep += step => cycleHero(banner, step);
        made.Add(steps);
        return made;
    }

    SceneObject Morale()
    {
        const float flame = 38, length = 104;
        var bar = Marks.Bar(Place.At(flame + 10, 6, length, 26), 1, parts: 4);
        var blinking = new Animator(HeroVitalityCell.blinking) { InRealTime = true };
        bar.Add(new CanvasGroup());
        bar.Add(blinking);
        var icon = Marks.Icon(Place.At(0, 0, flame, flame), "morale");
        m_vatality = new()
        {
            head = headIcon, bar = bar.Get<ScaleBar>()!, barAnimator = blinking, moraleIcon = icon.Get<Image>()!,
            moraleText = Lettering.Name(Words.Plain(""), 32, Palette.paper, TextAlignment.MiddleLeft),
        };
        return new("Morale", Place.At(namesFrom, 78, 230, flame))
        {
            icon, bar, new SceneObject("Number", Place.At(flame + length + 17, -2, 60, 42))
            {
                m_vatality.moraleText, m_vatality.outline,
            },
        };
    }

    void ShowPrompt() =>
        prompt.SetForHero(hero, hasFocus: button.navigable is { hasFocus: true } && (hero is not null || invitation.Active));

    /// <summary>Lets somebody answer who has just got the place.</summary>
    public void Greet(HeroDefinition hero)
    {
        AudioEventWrapper.PostEvent(chosenSound);
        hero.harbinger!.Answer();
    }

    public void ShowAttackBoosted() => boost.Object.Active = hero is not null;

    public void ShowAttackNormal() => boost.Object.Active = false;

    /// <summary>Gives the place to somebody, or to nobody. His cloth runs out from the edge of the screen.</summary>
    public void SetHero(HeroDefinition? hero)
    {
        if (this.hero is not null && hero is not null && this.hero.id != hero.id) cloth.SetVisible(false, instant: true);
        this.hero = hero;
        foreach (var part in filled) part.Active = hero is not null;
        emptySlotObj.Active = hero is null;
        Refresh();
        cloth.SetVisible(true, instant: false);
        heroChanged?.Invoke();
    }

    /// <summary>Shows what has become of the hero meanwhile.</summary>
    public void Refresh()
    {
        foreach (var icon in upgradeIconList)
            if (hero is null) icon.Object.Active = false;
            else icon.ShowHero(hero.harbinger!);
        sorties.Show(hero);
        ribbon.cloth = hero is null ? null : Portraits.Of(hero.id).cloth;
        if (hero is null) return;
        morale.Active = Profile.campaign is not { isVoyage: true };    // there, a night's rest is all that anybody needs
        nameplate.AnchoredPosition = nameplate.AnchoredPosition with { Y = morale.Active ? -41 : -height / 2 };
        nameText.words = hero.nameTerm;
        classImage.Sprite = Pictures.Named(hero.harbinger!.classIcon);
        m_vatality.Setup(hero.harbinger);
    }

    /// <summary>Says whether anybody could come who has no place yet.</summary>
    /// <param name="isUrgent">He is rested, and this is the place for him.</param>
    public void Invite(bool anybody, bool isUrgent)
    {
        (invitation.Active, m_RedPointTips.Active) = (anybody && hero is null, isUrgent);
        ShowPrompt();
    }
}
