namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The start of a voyage, before its first island: the player chooses a thing that comes along, and a trait for his first hero.
/// </summary>
public sealed class VoyageStartMenu : UIScreen
{
    const float width = 920, height = 640, gap = 48, start = 128, picture = 240, arrow = 104, middle = 40;

    /// <summary>Height of both sheets on tall screens, where one stands below the other.</summary>
    const float tallHeight = 2 * height + gap;

    /// <summary>One choice on a sheet of its own.</summary>
    sealed class Choice
    {
        public readonly UpgradeCarousel carousel = new();
        public readonly Label text = Lettering.Story(default, Lettering.note);
        public SceneObject sheet = null!;

        /// <summary>Term for what it means to choose nothing.</summary>
        public string nothing = "";
    }

    readonly Choice thing = new() { nothing = "VOYAGE/START/NO_THING" }, trait = new() { nothing = "VOYAGE/START/NO_TRAIT" };
    Label owner = null!;
    Action sail = null!;

    /// <summary>Whether a voyage has yet to begin.</summary>
    public static bool IsDue => Profile.campaign is { isVoyage: true, battleCount: 0, hasSetSail: false };

    static CrewMember First => Profile.campaign!.crew[0];

    public static SceneObject Build()
    {
        var menu = new VoyageStartMenu { tallBody = new(width, tallHeight + 2 * gap + start) };
        menu.owner = Lettering.Plain(default, alignment: TextAlignment.MiddleCentre);
        Add(menu.thing);
        Add(menu.trait);
        menu.trait.sheet.Add(new SceneObject("Owner", Place.AcrossTop(60, 92, 50)) { menu.owner });
        return Screens.Full("Before a voyage", menu, "VOYAGE/START/TITLE",
            new("Choices", Place.AcrossTop(0, 0, height))
            {
                new GridLayout { CellSize = new(width, height), Spacing = new(gap), Alignment = new(0.5f) },
                menu.thing.sheet, menu.trait.sheet, new TallPlace(Place.AcrossTop(0, 0, tallHeight)),
            },
            Controls.Button("Sail", RectTransform.At(new(0.5f, 0), new(520, start), new(0, 16)),
                "TITLE/START", menu.SetSail, leads: true, size: Lettering.mainButton));
    }

    static void Add(Choice choice)
    {
        var carousel = choice.carousel;
        carousel.label = Lettering.Name(default, Lettering.islandName);
        SceneObject previous = Arrow("Previous", -280, carousel.Previous, 0), next = Arrow("Next", 280, carousel.Next, 180);
        (carousel.prevArrow, carousel.nextArrow) = (previous.Get<UIClickable>()!, next.Get<UIClickable>()!);
        var ring = new SceneObject("Ring", Place.InMiddle(picture, picture, up: middle))
        {
            carousel, new UIPointerReceiver(), new UINavigable { consumeHorizontalNavigation = true }, Controls.TouchArea(new(picture)),
            UpgradeCarouselItemIcon.Build(picture),
        };
        var press = new UIClickable();
        press.clicked += carousel.OpenInventory;
        ring.Add(press);
        var dash = new RoundedBox { Radius = 4, Colour = Palette.oldPaper, CatchesPointer = false };
        choice.sheet = new("Choice", new RectTransform { SizeDelta = new(width, height) })
        {
            Panels.Sheet(Panels.largeRadius),
            new SceneObject("Title", Place.AcrossTop(60, 24, 72)) { carousel.label },
            ring, previous, next,
            new SceneObject("Names", Place.InMiddle(560, 84, up: -126))
            {
                new UpgradeCarouselSlave { driver = carousel }, UpgradeCarouselItemName.Build(new(560, 84), "VOYAGE/START/EMPTY"),
            },
            new SceneObject("Dash", Place.InMiddle(220, 8, up: -174))
            {
                dash, new UpgradeCarouselDashAnimator { driver = carousel, focusColor = Palette.lamp, dashImage = dash },
            },
            new SceneObject("Text", Place.InMiddle(800, 100, up: -234)) { choice.text },
        };
        choice.text.Alignment = TextAlignment.UpperCentre;
        carousel.SelectionChanged += _ => Describe(choice);

        static SceneObject Arrow(string name, float x, Action press, float turn)
        {
            var place = new RectTransform { SizeDelta = new(arrow), AnchoredPosition = new(x, middle) };
            var disc = Controls.Disc(name, place, "arrow", press).WithoutFocus();
            disc.Child("Face/Content")!.Transform.LocalEuler = new(0, 0, turn);
            return disc;
        }
    }

    static void Describe(Choice choice) => choice.text.words = choice.carousel.CurrentDefinition?.descriptionTerm ?? choice.nothing;

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        thing.carousel.Setup("UPGRADES/TYPES/ITEM/NAME");
        trait.carousel.Setup("UPGRADES/TYPES/TRAIT/NAME");
    }

    /// <param name="sail">Leads to the first island.</param>
    public void Open(Action sail)
    {
        this.sail = sail;
        var known = Profile.user.inventory;
        thing.carousel.SetDefinitions(known.startingItems, reset: true);
        trait.carousel.SetDefinitions(known.startingTraits, reset: true);
        // What he is like anyway, and what is for other weapons than his
        trait.carousel.SetUnavailable([First.hero.traitUpgrade?.definition,
            .. known.startingTraits.Where(static one => one is HeroTraitStatsModifier { job: { } job } && job != First.job)]);
        trait.sheet.Active = trait.carousel.canScroll;
        owner.words = new Words("VOYAGE/START/FOR").With("NAME", (Words)First.hero.nameTerm);
        Describe(thing);
        Describe(trait);
        OpenMenu();
    }

    void SetSail()
    {
        var save = Profile.campaign!;
        if (thing.carousel.CurrentDefinition is { } found) save.inventory.Add(new(found));
        if (trait.carousel.CurrentDefinition is { } learnt) First.GiveTrait(learnt);
        save.hasSetSail = true;
        Profile.SaveVoyage(atCheckpoint: false);
        CloseMenu();
        sail();
    }
}
