namespace Varnhold.Skerrywar.UI;

/// <summary>The banner of the chosen squad: who leads it, how his morale is, and what the squad can do.</summary>
public sealed class SquadSelectedBanner : Component, IPoolable
{
    const float height = 132, fromBottom = 55;

    /// <summary>Length of the cloth without buttons, and what each button adds.</summary>
    const float clothLength = 652, lengthPerButton = 200;

    const float portraitSize = 248;

    /// <summary>
    /// Opacity of the cloth over raiders, how quickly it gets there, a second, and how far around it they count.
    /// </summary>
    const float seeThrough = 0.25f, clearing = 6, room = 70;

    /// <summary>Places of the names and buttons, measured from the left.</summary>
    const float namesFrom = 324, buttonsFrom = 640;

    // Set by the template
    public Ribbon ribbon = null!;
    public RectTransform cloth = null!, portraitNode = null!;
    public Label nameText = null!;
    public ScaleBar morale = null!;

    /// <summary>Keeps room for the trait of a hero who has one.</summary>
    public SceneObject traitSpacer = null!;

    public ActiveAbilityButtonContainer abilityButtons = null!;

    /// <summary>Cloth and portrait, which let the player see the raiders behind them.</summary>
    public CanvasGroup clothGroup = null!, portraitGroup = null!;

    readonly WeakRef<EnglishSquad> squad = new();
    IUIVisibility visibility = null!;
    HeroIconPoolItem? portrait;

    /// <summary>What hides the island.</summary>
    SceneObject[] covers = [];

    /// <summary>Heard when the banner's squad was chosen, or is not chosen any more.</summary>
    public event Action? Selected, Deselected;

    public static SceneObject Build()
    {
        var cloth = new RectTransform
        {
            AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = new(0, 0.5f), SizeDelta = new(clothLength, 0),
        };
        var ribbon = Ribbon.Build();
        var portraitNode = Place.AtBottom(172 - portraitSize / 2, 38, portraitSize, portraitSize);
        var banner = new SquadSelectedBanner
        {
            cloth = cloth, portraitNode = portraitNode, ribbon = ribbon.Get<Ribbon>()!, clothGroup = new(), portraitGroup = new(),
            nameText = Lettering.Name(Words.Plain(""), Lettering.islandName, Palette.paper, TextAlignment.MiddleLeft),
            traitSpacer = Marks.Mark(Place.At(namesFrom + 246, 78, 36, 36), "rune", Palette.paper),
        };
        banner.traitSpacer.Add(new GlowEffect { glowColor = Palette.lamp, glowSize = 8, siblingOffset = 1 });
        var bar = Marks.Bar(Place.At(namesFrom + 46, 82, 182, 27), 1, parts: 4);
        banner.morale = bar.Get<ScaleBar>()!;
        var beside = Place.All();
        beside.Pivot = new(0, 0.5f);
        beside.OffsetMin = new(buttonsFrom, 0);
        var buttons = ActiveAbilityButtonContainer.Build(beside);
        banner.abilityButtons = buttons.Get<ActiveAbilityButtonContainer>()!;
        var place = new RectTransform
        {
            AnchorMin = Vector2.Zero, AnchorMax = new(1, 0), Pivot = Vector2.Zero,
            AnchoredPosition = new(0, fromBottom), SizeDelta = new(0, height),
        };
        return new("Banner", place)
        {
            banner, new CanvasGroup(),
            new BannerEntrance { cloth = cloth, portrait = portraitNode, buttons = banner.abilityButtons.wrapper },
            new SceneObject("Cloth", cloth)
            {
                banner.clothGroup, ribbon,
                new SceneObject("Name", Place.At(namesFrom, 4, 270, 74))
                {
                    banner.nameText, new TextOutline { Width = 5, Colour = Palette.ink },
                },
                Marks.Icon(Place.At(namesFrom, 76, 38, 38), "morale"),
                bar, banner.traitSpacer,
            },
            new SceneObject("PortraitNode", portraitNode) { banner.portraitGroup },
            new SceneObject("Contents", Place.All()) { buttons },
        };
    }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        visibility = Get<IUIVisibility>()!;
        abilityButtons.Init();
        GetBelow<ActiveAbilityUIController>(inactive: true)!.Init(this, abilityButtons);
    }

    public void OnRemoved() { }

    public void Setup(IslandUIManager manager, EnglishSquad squad)
    {
        this.squad.Target = squad;
        squad.onStatsChanged += ShowMorale;
        var hero = squad.hero!;
        Object.Name = hero.GetLocalizedName();
        nameText.words = hero.nameTerm;
        abilityButtons.Build(manager, squad);
        traitSpacer.Active = hero.traitUpgrade is not null;
        visibility.SetVisible(false, instant: true);
        covers = [cloth.Object, portraitNode.Object];
        portrait = HeroIconPoolManager.Instance.GetIcon();
        portrait.Object.SetParent(portraitNode.Object, keepWorldPose: false);
        portrait.Setup(hero);
        ribbon.cloth = portrait.head.likeness.cloth;
    }

    public void OnReturned()
    {
        // otherwise the next hero's portrait would lie over this one
        if (portrait is not null) HeroIconPoolManager.Instance.ReturnAll([portrait]);
        portrait = null;
        if (squad.Target is { } before) before.onStatsChanged -= ShowMorale;
        squad.Target = null;
        abilityButtons.Clear();
        Object.Name = "[Unused]";
        visibility.SetVisible(false, instant: true);
    }

    public void Select()
    {
        ShowMorale();
        visibility.SetVisible(true, instant: false);
        Object.SiblingIndex = int.MaxValue;
        Selected?.Invoke();
    }

    /// <summary>Draws the eye to the refill of a squad with losses, until the player has refilled one for the first time.</summary>
    public void HintAtRefill()
    {
        if (squad.Target is not { } chosen) return;
        var isNeeded = chosen.agents.Count < chosen.SquadSize && StoredPreferences.GetString(PlayerPrefKey.FirstReplenish) == "False";
        abilityButtons.ActiveButtons.Find(static button => button.Ability is { abilityFrom: AbilitySource.Replenish })
            ?.SetEffectVisible(isNeeded);
    }

    public void Deselect()
    {
        // Aiming ends at once, even while the banner still fades away.
        if (abilityButtons.SelectedButton is not null) ConfirmButton.SetCurrent(null);
        visibility.SetVisible(false, instant: false);
        Deselected?.Invoke();
    }

    void ShowMorale()
    {
        if (squad.Target is { } chosen) morale.Amount = chosen.Morale / HarbingerData.GetMaxVitality();
    }

    /// <summary>The cloth is as long as it needs to be for the buttons that are seen.</summary>
    protected override void OnLateUpdate()
    {
        var length = clothLength + lengthPerButton * abilityButtons.ShownCount * abilityButtons.Size;
        if (cloth.SizeDelta.X != length) cloth.SizeDelta = cloth.SizeDelta with { X = length };
        var part = 1 - MathF.Exp(-clearing * Time.RealDelta);
        clothGroup.Alpha = portraitGroup.Alpha = Maths.Lerp(clothGroup.Alpha, HidesRaiders() ? seeThrough : 1, part);
    }

    /// <summary>Whether raiders are behind the banner: ashore, or about to go there.</summary>
    bool HidesRaiders() => squad.Target is { IsSelected: true }
        && SeeThrough.HidesRaiders(SeeThrough.AreaOf(covers).Grown(room * Transform.WorldScale.X));
}
