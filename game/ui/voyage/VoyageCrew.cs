namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The heroes of a voyage beside its chart: who is rested, who is tired, who fell, and who can learn something. A press leads to their
/// training. Below them stand the coins, and what was found: a warm cup wakes somebody who fell, a full basket lets somebody fight once
/// more before he has to rest.
/// </summary>
public sealed class VoyageCrew : Component
{
    const float disc = 104, gap = 14, tiredAlpha = 0.45f;

    readonly RowLayout line = new() { Spacing = gap, Alignment = new(0, 0.5f) };
    Rows<Seat> seats = null!;
    Supply coins = null!, cups = null!, baskets = null!;
    int heroes;

    /// <summary>A hero's place in the row.</summary>
    sealed class Seat : Component
    {
        public Portrait portrait = null!;
        public SceneObject news = null!;
        public SortieSigns sorties = null!;
        [NotCloned] public HeroDefinition hero = null!;
    }

    /// <param name="place">It begins in its upper left corner, and is as wide as the row of heroes may be.</param>
    public static SceneObject Build(RectTransform place)
    {
        var crew = new VoyageCrew();
        var row = new SceneObject("Heroes", Place.At(0, 0, 12 * (disc + gap), disc)) { crew.line };
        crew.seats = new(row, MakeSeat);
        return new("Crew", place)
        {
            crew, row,
            new SceneObject("Supplies", Place.At(0, disc + 2 * gap, 3 * (Supply.width + gap), Supply.height))
            {
                new RowLayout { Spacing = gap, Alignment = new(0, 0.5f) },
                Supply.Build("Coins", "coin", new(), out crew.coins), Supply.Build("Cups", "warm-cup", new(), out crew.cups),
                Supply.Build("Baskets", "full-basket", new(), out crew.baskets),
            },
        };
    }

    static Seat MakeSeat()
    {
        var seat = new Seat { news = Marks.News(new() { SizeDelta = new(38), AnchoredPosition = new(36, 36) }) };
        var control = Controls.Person("Hero", new RectTransform { SizeDelta = new(disc) }, default,
            () => VoyageTrainingMenu.instance.Open(seat.hero));
        control.Add(seat);
        control.Add(seat.news);
        control.Add(SortieSigns.Build(new(-38, -40), out seat.sorties));
        control.Add(new CanvasGroup());
        seat.portrait = control.GetBelow<Portrait>(inactive: true)!;
        return seat;
    }

    protected override void OnStart() => VoyageTrainingMenu.instance.closed += Refresh;

    protected override void OnEnable() => Refresh();

    /// <summary>Many heroes move together where the screen is narrow.</summary>
    protected override void OnUpdate()
    {
        if (heroes > 1) line.Spacing = Math.Min(gap, (((RectTransform)Transform).Size.X - heroes * disc) / (heroes - 1));
    }

    public void Refresh()
    {
        if (Profile.campaign is not { isVoyage: true }) return;
        var proxy = SuperUpgradesCampaignProxy.Current;
        heroes = proxy.heroes.Count;
        seats.Show(proxy.heroes, static hero => hero.id, (seat, hero) =>
        {
            seat.hero = hero;
            seat.sorties.Show(hero);
            seat.portrait.Show(hero, hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Killed);
            seat.news.Active = proxy.HasAffordableUpgrade(hero);
            seat.Get<CanvasGroup>()!.Alpha = hero.IsFatigued ? tiredAlpha : 1;
        });
        coins.Show(proxy.wallet);
        Count<GrailUpgradeDefinition>(cups);
        Count<CornucopiaUpgradeDefinition>(baskets);

        void Count<T>(Supply supply) where T : HeroUpgradeDefinition
        {
            var count = proxy.inventory.Count(static found => found.definition is T);
            supply.Object.Active = count > 0;
            supply.Show(count);
        }
    }
}
