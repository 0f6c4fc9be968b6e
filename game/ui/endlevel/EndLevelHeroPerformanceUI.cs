namespace Varnhold.Skerrywar.UI;

/// <summary>A hero on his banner, and what became of him on a lost island.</summary>
public sealed class EndLevelHeroPerformanceUI : Component, IPoolable
{
    public const float width = 286, height = 92;

    /// <summary>How far the middle of the name lies below the top of the banner.</summary>
    const float nameFromTop = 29;

    public const float face = 88;

    static readonly UiPolygon straight = new() { Name = "Straight", points = [new(default, default), new(default, Vector2.UnitX)] };

    public Portrait heroPortraitImage = null!;
    public Label heroNameText = null!, extraInfoText = null!;
    public BannerPolygon bannerPolgon = null!;
    public RibbonPattern pattern = null!;

    /// <summary>The mark of a hero who fell or fled.</summary>
    public SceneObject deadOrFled = null!;

    public Image fate = null!;

    public HeroDefinition? hero { get; private set; }

    /// <summary>Whether the hero neither fell nor fled.</summary>
    public bool survived { get; private set; }

    public static SceneObject Build()
    {
        const float tail = 46, text = 100, notch = 34;
        var portrait = Portrait.Disc(RectTransform.At(new(0, 0.5f), new(face)), default);
        var row = new EndLevelHeroPerformanceUI
        {
            heroPortraitImage = portrait.GetBelow<Portrait>(inactive: true)!,
            heroNameText = Lettering.Name(default, 32, Palette.paper, TextAlignment.MiddleLeft),
            extraInfoText = Lettering.Plain(default, 30, Palette.paper),
            bannerPolgon = new() { sprite = Pictures.Named("ribbon"), polygon = straight, addEnd = true, CatchesPointer = false },
            pattern = new() { CatchesPointer = false },
            fate = new Picture(),
        };
        row.heroNameText.SmallestSize = 18;    // some names are long, and the banner can't be
        row.deadOrFled = new("Fate", RectTransform.At(new(1, 0.5f), new(38), new(4, 0)))    // between the tips, clear of long names
        {
            Panels.Badge(rim: 4),
            new SceneObject("Mark", Place.All(9)) { row.fate },
        };
        return new("Hero", new RectTransform { SizeDelta = new(width, height) })
        {
            row,
            new SceneObject("Ribbon", Place.Between(face / 2, tail)) { row.bannerPolgon },
            new SceneObject("Pattern", Place.Between(face / 2, 4, inset: 4)) { row.pattern },
            new SceneObject("Name", Place.At(text, nameFromTop - 23, width - text - notch, 46))
            {
                row.heroNameText, new TextOutline { Width = 4, Colour = Palette.ink },
            },
            new SceneObject("Verdict", Place.At(text, 46, width - text - notch, 38))
            {
                row.extraInfoText, new TextOutline { Width = 4, Colour = Palette.ink },
            },
            portrait, row.deadOrFled,
        };
    }

    public void OnRemoved() => Object.SiblingIndex = int.MaxValue;

    public void OnReturned() => Object.Active = false;

    public void Setup(HeroDefinition hero, bool died, bool fled)
    {
        this.hero = hero;
        heroPortraitImage.Show(hero, died ? HeroLifeState.Killed : HeroLifeState.Alive);
        heroNameText.words = hero.nameTerm;
        var woven = heroPortraitImage.likeness.cloth;
        (bannerPolgon.Colour, pattern.cloth) = (woven.tone.light, woven);
        survived = !died && !fled;
        if (!survived)
        {
            extraInfoText.words = died ? "UI/GAMEPLAY/RESULTS/DEAD" : "UI/GAMEPLAY/RESULTS/FLED";
            deadOrFled.Get<RoundedBox>()!.Colour = died ? Palette.ember : Palette.ink;
            (fate.Sprite, fate.Colour) = (Pictures.Named(died ? "cross" : "arrow"), Palette.paper);
        }
        ShowFate(!survived);
        Object.Active = true;
    }

    /// <summary>Shows what became of the hero, or leaves it open for now.</summary>
    public void ShowFate(bool shown)
    {
        deadOrFled.Active = extraInfoText.Object.Active = shown;
        // without a line below it the name stands in the middle of the banner
        var place = (RectTransform)heroNameText.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { Y = shown ? -nameFromTop : -height / 2 };
    }
}
