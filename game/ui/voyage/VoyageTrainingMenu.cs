namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The training of a voyage, where its heroes learn and get what was found for them. The coins of that voyage pay for it.
/// </summary>
public sealed class VoyageTrainingMenu : UIScreen
{
    static readonly HeroUpgradeTypeEnum[] places = [HeroUpgradeTypeEnum.Class, HeroUpgradeTypeEnum.Skill, HeroUpgradeTypeEnum.Item];

    Rows<PortraitToken> heroes = null!;
    HeroCloth cloth = null!;
    SlotToken[] slots = [];
    CardTie tie = null!;
    UpgradeInfo info = null!;
    Supply coins = null!;
    PeopleRow people = null!;

    HeroDefinition hero = null!;
    HeroUpgradeTypeEnum place;

    /// <summary>When a hero was chosen.</summary>
    double greeted;

    /// <summary>The thing that was chosen in the card, and when.</summary>
    int choice;

    double choiceTime;

    HeroUpgradeDefinitionWithLevel next;

    static SuperUpgradesCampaignProxy Proxy => SuperUpgradesCampaignProxy.Current;

    public static SceneObject Build()
    {
        var menu = new VoyageTrainingMenu();
        menu.slots = [.. places.Select((kind, i) => SlotToken.Build(kind, Place.At(1097, 300 + 160 * i, SlotToken.size, SlotToken.size),
            () => menu.Choose(kind)).Get<SlotToken>()!)];
        var card = UpgradeInfo.Build(Place.At(1370, 170, UpgradeInfo.width, UpgradeInfo.height), menu.Buy, out menu.info);
        menu.info.choose = menu.Choose;
        var tied = new SceneObject("Slots", Place.All()) { CardTie.Build(out menu.tie) };
        foreach (var slot in menu.slots) tied.Add(slot.Object);
        var cloth = HeroCloth.Build(380, out menu.cloth);
        cloth.Add(PeopleRow.Build(out menu.people));
        Screens.OneByOne(menu, Vector2.UnitY, cloth);
        Screens.OneByOne(menu, Vector2.UnitX, card);
        Screens.Sound(menu, "Amb/Abilities");
        return Screens.Open("Voyage's training", Place.All(), menu, Panels.Sea(Place.Beyond()), PortraitToken.List(out menu.heroes),
            new("Sheet", Place.Sheet()) { HeroCloth.Stand(card), cloth, tied, card },
            Supply.Build("Coins", "coin", Place.AtRight(48, 40, Supply.width, Supply.height), out menu.coins));
    }

    /// <param name="hero">Who is to be trained first.</param>
    public void Open(HeroDefinition hero)
    {
        AudioEventWrapper.PostEvent("UI/Upgrade/Enter");
        (this.hero, choice) = (hero, 0);
        place = !hero.IsAlive ? HeroUpgradeTypeEnum.Item : places.FirstOrDefault(kind => CanLearn(hero, kind), HeroUpgradeTypeEnum.Class);
        Refresh();
        OpenMenu();
        ScrollToChosen(instant: true);
    }

    protected override IUINavigable? beginsAt => heroes.Of(hero.id)?.button.navigable;

    /// <summary>Nobody is chosen who is hidden below the edge of the row.</summary>
    void ScrollToChosen(bool instant) => RequestScrollTo(beginsAt, instant);

    static bool CanLearn(HeroDefinition hero, HeroUpgradeTypeEnum place)
    {
        var proxy = Proxy;
        return hero.GetSlotUpgrade(place) is { hasNextLevel: true } learnt && proxy.CanBuy(hero, learnt.definition, learnt.level + 1)
            || place == HeroUpgradeTypeEnum.Item && proxy.inventory.Exists(found => proxy.CanBuy(hero, found.definition, 0));
    }

    void Refresh()
    {
        var proxy = Proxy;
        heroes.Show(proxy.heroes, static one => one.id, (token, one) => token.Show(one.harbinger!, one == hero,
            proxy.HasAffordableUpgrade(one), one.IsFatigued, () => Choose(one), StateOf(one), one));
        cloth.Show(hero.harbinger!, StateOf(hero));
        people.Show(hero);
        foreach (var slot in slots) slot.Show(hero.harbinger!, slot.kind == place, CanLearn(hero, slot.kind));
        (var lesson, next) = VoyageLessons.Of(proxy, hero, place, choice);
        info.Show(_ => proxy.wallet.Balance, lesson, choice);
        info.offer.button.refusedSound = next.def is { } wanted && proxy.IsOpen(hero, wanted, next.level)
            ? SuperUpgradesCampaignProxy.insufficientSound : UiSounds.error;    // only coins lack
        tie.Lead(Array.Find(slots, slot => slot.kind == place), info);
        coins.Show(proxy.wallet);
    }

    static HeroLifeState StateOf(HeroDefinition hero) => hero.IsAlive ? HeroLifeState.Alive : HeroLifeState.Killed;

    void Choose(HeroDefinition other)
    {
        if (other != hero) PortraitToken.Greet(other.harbinger!, ref greeted, other.IsAlive);
        (hero, choice) = (other, 0);
        if (!other.IsAlive) place = HeroUpgradeTypeEnum.Item;    // there is only a warm cup for him
        Refresh();
        ScrollToChosen(instant: false);
    }

    void Choose(HeroUpgradeTypeEnum kind)
    {
        (place, choice) = (kind, 0);
        Refresh();
    }

    /// <summary>The first press shows a thing, the second one takes it.</summary>
    void Choose(int number)
    {
        if (number == choice)
        {
            if (Time.RealNow - choiceTime > SuperUpgradeMenu.tremble) Buy();
            return;
        }
        (choice, choiceTime) = (number, Time.RealNow);
        Refresh();
    }

    void Buy()
    {
        if (next.def is not { } wanted || !Proxy.Buy(hero, wanted, next.level)) return;
        if (choice != 0 && focus is not null)    // whoever gave it to him and presses once more pays for no level of it
            SetFocus(Array.Find(slots, slot => slot.kind == place)?.button.navigable);
        choice = 0;
        Refresh();
    }
}
