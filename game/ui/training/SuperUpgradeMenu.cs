using Proto;
using Varnhold.Skerrywar.Tutorial;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The training, where heroes learn: who there is, what the chosen one can do, and what the next lesson brings and costs.
/// </summary>
public sealed class SuperUpgradeMenu : PlayerScreen
{
    /// <summary>A second press on the same choice counts as one on the button, but not if the finger only trembled.</summary>
    internal const double tremble = 0.5;

    /// <summary>The places where a hero can be trained, from the top down.</summary>
    public static readonly HeroUpgradeTypeEnum[] places =
    [
        HeroUpgradeTypeEnum.Attack, HeroUpgradeTypeEnum.Hp, HeroUpgradeTypeEnum.Skill, HeroUpgradeTypeEnum.Class, HeroUpgradeTypeEnum.Item,
    ];

    Rows<PortraitToken> heroes = null!;
    HeroCloth cloth = null!;
    SlotToken[] slots = [];
    UIClickable morale = null!;
    ScaleBar moraleBar = null!;
    readonly Image moraleGround = new Picture(), moraleSign = new Picture();
    CardTie tie = null!;
    UpgradeInfo info = null!;
    ThingsList things = null!;
    PeopleRow people = null!;
    public FirstHeroUpManagerUIMenu guide { get; private set; } = null!;
    UIGuideMnager firstLook = null!;

    /// <summary>The dot on the handbook's button, while it has somebody to call.</summary>
    SceneObject m_HandBookRedPointBtn = null!;

    long chosenHero;
    HeroUpgradeTypeEnum place = HeroUpgradeTypeEnum.Attack;

    HarbingerData? heroData => DataManager.Player?.FindHarbinger(chosenHero);

    PortraitToken? currentPortrait => heroes.Of(chosenHero);

    protected override IUINavigable? beginsAt => currentPortrait?.button.navigable;

    /// <summary>Leads to the place that the card is about; null for morale and things.</summary>
    IUINavigable? placeButton => Array.Find(slots, slot => slot.kind == place)?.button.navigable;

    /// <summary>When a hero was chosen.</summary>
    double greeted;

    /// <summary>The class or thing that was chosen in the card, and when.</summary>
    int choice;

    double choiceTime;
    Lesson? lesson;
    readonly OneRequest request = new();

    /// <summary>The class that the shown hero had, and whether he had any gear.</summary>
    (long hero, HeroClass job, int level, bool hasGear) before;

    public static SceneObject Build()
    {
        var menu = new SuperUpgradeMenu { TopResource = true, withRunes = true, purseEdge = 48 };
        var list = PortraitToken.List(out menu.heroes);
        menu.slots = [.. places.Select((kind, i) => SlotToken.Build(kind, Place.At(1097, 130 + 160 * i, SlotToken.size, SlotToken.size),
            () => menu.Choose(kind)).Get<SlotToken>()!)];
        var card = UpgradeInfo.Build(Place.At(1370, 156, UpgradeInfo.width, UpgradeInfo.height), menu.Learn, out menu.info);
        menu.info.choose = menu.Choose;
        var tied = new SceneObject("Slots", Place.All()) { CardTie.Build(out menu.tie) };
        foreach (var slot in menu.slots) tied.Add(slot.Object);
        tied.Add(Controls.Button("Collection", Place.At(1020, 940, 280, 88), "COLLECTION/TITLE", menu.OpenCollection, size: 36));
        const float thingsTop = 970;
        var things = ThingsList.Build(Place.At(1370, thingsTop, 574, ThingsList.height), out menu.things);
        things.Add(new TallPlace(Place.At(HeroCloth.tallLeft, HeroCloth.tallCard + UpgradeInfo.height + 24, UpgradeInfo.width,
            ThingsList.height)));
        menu.things.choose = menu.ChooseThing;
        var book = Controls.Disc("Handbook", Place.At(1990, 976, 88, 88), "book", menu.OnClickHandBookUI);
        book.Add(menu.m_HandBookRedPointBtn = Marks.News(RectTransform.At(Vector2.One, new(40), new(2, 2))));
        book.Add(new TallPlace(Place.At(1116, 1106, 88, 88)));
        tied.Add(book);
        var guide = FirstHeroUpManagerUIMenu.Build();
        menu.guide = guide.Get<FirstHeroUpManagerUIMenu>()!;
        var firstLook = UIGuideMnager.Build(out menu.firstLook);
        menu.firstLook.first = () => menu.AllBelow<PortraitToken>().Select(static token => token.button);
        menu.firstLook.second = () => menu.slots.Select(static slot => slot.button);
        (menu.firstLook.nameOfFirst, menu.firstLook.nameOfSecond) = ("UI/Guide/Heroes", "UI/Guide/Lessons");
        menu.closed += menu.firstLook.HideAll;
        menu.closed += KnownLessons.Remember;
        Screens.Sound(menu, "Amb/Abilities");
        Screens.OneByOne(menu, Vector2.UnitX, card);
        return Screens.Open("Training", Place.All(), menu, Panels.Sea(Place.Beyond()), list,
            new("Sheet", Place.Sheet()) { HeroCloth.Stand(card, below: ThingsList.height + 24), menu.Hanging(), tied, things, card },
            firstLook, guide);
    }

    /// <summary>The hero on his banner, with his morale.</summary>
    SceneObject Hanging()
    {
        var hero = HeroCloth.Build(380, out cloth);
        hero.Add(PeopleRow.Build(out people));
        Screens.OneByOne(this, Vector2.UnitY, hero);
        var bar = Marks.Bar(Place.At(74, 23, 170, 26), 1, 4);
        moraleBar = bar.Get<ScaleBar>()!;
        var mood = Controls.Control("Morale", Place.At((HeroCloth.width - 320) / 2, 972, 320, 72),
            new() { relief = Relief.cell, plate = Controls.Plate() },    // or the bar would lie in its own colour
            () => Choose(HeroUpgradeTypeEnum.Trait),
            new SceneObject("Parts", new RectTransform { SizeDelta = new(320, 72) })    // stay in place when the ring grows
            {
                new SceneObject("Ground", Place.At(10, 6, 60, 60)) { moraleGround },
                new SceneObject("Sign", Place.At(16, 12, 48, 48)) { moraleSign }, bar,
                new SceneObject("Why", Place.AtRight(18, 8, 40, 56)) { Lettering.Name(Words.Plain("?"), 44) },
            });
        morale = mood.Get<UIClickable>()!;
        hero.Add(mood);
        return hero;
    }

    /// <summary>Begins with a hero who can learn something, and where he can.</summary>
    public override void OpenMenu()
    {
        AudioEventWrapper.PostEvent("UI/Upgrade/Enter");
        ADManager.RequestAds(AdRequestTiming.UPGRADE);
        var isNew = !isOpen;
        if (isNew && Pupil() is var (hero, kind)) (chosenHero, place, choice) = (hero.Uuid, kind, 0);
        base.OpenMenu();
        if (isNew) ScrollToChosen(instant: true);
        if (isNew && guide.target is null && !HasTrained()) firstLook.StartGuide();    // one hand that points is enough
    }

    /// <summary>Nobody is chosen who is half hidden below the edge of the row.</summary>
    void ScrollToChosen(bool instant) => RequestScrollTo(currentPortrait?.button.navigable, instant);

    /// <summary>Whether the player has bought any lesson, and so knows how it goes.</summary>
    static bool HasTrained() => DataManager.Player!.GetHarbingersSorted()
        .Exists(static hero => hero.classLevel > 1 || hero.hpLevel > 1 || hero.attackLevel > 1 || hero.skill is { level: > 0 });

    static (HarbingerData hero, HeroUpgradeTypeEnum place)? Pupil()
    {
        foreach (var hero in SuperUpgradesManager.Instance.GetLineupHeroes())
            foreach (var place in places)
                if (SlotToken.IsOpen(hero, place)) return (hero, place);
        return null;
    }

    protected override void Show(PlayerData player)
    {
        var all = player.GetKnownHarbingers();
        if ((all.Find(one => one.Uuid == chosenHero) ?? all.FirstOrDefault()) is not { } hero) return;
        chosenHero = hero.Uuid;
        heroes.Show(all.OrderBy(static one => one.Id), static one => one.Uuid, (token, one) => token.Show(one, one == hero,
            places.Any(place => SlotToken.IsOpen(one, place)), one.isTired, () => Choose(one)));
        if (before.hero == hero.Uuid && before.job != hero.classJob) choice = 0;    // a class and a thing can have the same number
        if (place == HeroUpgradeTypeEnum.Consumable && player.CountItems(choice) == 0)
            (place, choice) = (HeroUpgradeTypeEnum.Trait, 0);    // used up. Whoever presses the button once more pays for no lesson
        cloth.Show(hero);
        people.Show(hero);
        moraleBar.Amount = hero.GetVitality() / HarbingerData.GetMaxVitality();
        moraleBar.FillColour = hero.GetVitalityColor();
        (moraleGround.Sprite, moraleSign.Sprite) =
            (Pictures.Named(hero.GetVitalityBgIcon()), Pictures.Named(hero.GetVitalityMoraleIcon()));
        morale.selected = place == HeroUpgradeTypeEnum.Trait;
        things.Show(player, hero, place == HeroUpgradeTypeEnum.Consumable ? choice : 0);
        m_HandBookRedPointBtn.Active = HandBookManager.CanAnyHeroCombine();
        foreach (var slot in slots) slot.Show(hero, slot.kind == place, SlotToken.IsOpen(hero, slot.kind));
        info.Show(player.Amount, lesson = Lessons.Of(player, hero, place, choice), choice);
        tie.Lead(Array.Find(slots, slot => slot.kind == place), info);
        Guide(hero);
        if (isOpen && before.hero == hero.Uuid && before.job != hero.classJob)
            ChangeJobUIMenu.instance.Show((int)before.job, before.level, hero);
        if (before.hero == hero.Uuid && !before.hasGear && hero.equip is not null && place == HeroUpgradeTypeEnum.Item
            && focus?.transform.Object.IsDescendantOf(info.Object) == true)
            SetFocus(placeButton);    // whoever gave it to him and presses once more pays for no level of it
        before = (hero.Uuid, hero.classJob, hero.classLevel, hero.equip is not null);
        Collection.Remember(player);
    }

    /// <summary>Shows a player who has never trained anybody where to press next.</summary>
    void Guide(HarbingerData hero)
    {
        var can = SuperUpgradesManager.Instance;
        var wanted = can.CanFirstPromote() ? HeroUpgradeTypeEnum.Class
            : can.CanFirstUpgradeSkill() ? HeroUpgradeTypeEnum.Skill : (HeroUpgradeTypeEnum?)null;
        if (wanted is not { } kind || !SlotToken.IsOpen(hero, kind)) guide.MoveHighlight(null);
        else if (place != kind) GuideToClassOrSkillSlot(kind);
        else if (lesson?.price is null) GuideToUpgradeToken(kind == HeroUpgradeTypeEnum.Class ? can.GetFirstAffordableJobIndex() : 0);
        else GuideToActionButton();
    }

    void GuideToClassOrSkillSlot(HeroUpgradeTypeEnum kind) => guide.MoveHighlight(Array.Find(slots, slot => slot.kind == kind)!.Object);

    void GuideToUpgradeToken(int index) => guide.MoveHighlight(info.ChoiceOf(index));

    void GuideToActionButton() => guide.MoveHighlight(info.offer.button.Object);

    /// <summary>
    /// The card's button stands between what the card tells and the things below: the way up and down doesn't lead past it. Nor does the
    /// way from a place to the card lead past it, to a purse. The way back leads to that place, though others or the things may be nearer.
    /// </summary>
    protected override IUINavigable StepTo(IUINavigable nearest, IUINavigable from, Vector2 direction)
    {
        if (info.offer.button.navigable is not { isNavigable: true } button) return nearest;
        var isSideways = VectorAxis.IsHorizontal(direction);
        if (from == button)
            return isSideways && !TallPlace.isNeeded && (IsPlace(nearest) || IsIn(things, nearest))
                ? placeButton ?? nearest : nearest;
        var isPast = isSideways ? IsPlace(from) && !IsIn(this, nearest)
            : direction.Y < 0 ? IsIn(info, from) && !IsIn(info, nearest) : IsIn(things, from);
        return isPast ? button : nearest;

        bool IsPlace(IUINavigable control) => Array.Exists(slots, slot => slot.button.navigable == control);

        static bool IsIn(Component part, IUINavigable control) => control.transform.Object.IsDescendantOf(part.Object);
    }

    void Choose(HarbingerData hero)
    {
        if (hero.Uuid != chosenHero) PortraitToken.Greet(hero, ref greeted);
        (chosenHero, choice) = (hero.Uuid, 0);
        ADManager.RequestAds(AdRequestTiming.UPGRADE);    // the last film was for somebody else
        Refresh();
        ScrollToChosen(instant: false);
    }

    void OnClickHandBookUI() => HandBookManager.OpenAt(heroData?.Id ?? 0, HandBookPage.Hero);

    void OpenCollection()
    {
        if (heroData is not { } hero) return;
        MetaInventoryMenu.instance.Open(hero, item =>
        {
            (place, choice) = (HeroUpgradeTypeEnum.Item, item);
            Refresh();
            Learn();
        });
    }

    void Choose(HeroUpgradeTypeEnum kind)
    {
        (place, choice) = (kind, 0);
        Refresh();
    }

    void ChooseThing(int thing)
    {
        (place, choice) = (HeroUpgradeTypeEnum.Consumable, thing);
        Refresh();
    }

    void Choose(int number)
    {
        if (number == choice)
        {
            if (Time.RealNow - choiceTime <= tremble || info.offer.button.disabled) return;
            choiceTime = Time.RealNow;
            Learn();
            return;
        }
        (choice, choiceTime) = (number, Time.RealNow);
        Refresh();
    }

    void Learn()
    {
        if (lesson?.visit is { } visit)
        {
            visit();
            return;
        }
        if (lesson?.film is { } film)
        {
            ADManager.Instance.PlayAd(film, "");
            return;
        }
        if (lesson?.doubt is { } doubt) MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, doubt, Send);
        else Send();
    }

    void Send()
    {
        if (lesson?.learn is not { } learn) return;
        var command = learn();
        // Without a reason the reply got lost, and the hero may have learnt it all the same.
        command.onFailure = static reason =>
        {
            if (reason is null) new AllHeroesCommand().Send();
        };
        request.Send(command);
    }
}
