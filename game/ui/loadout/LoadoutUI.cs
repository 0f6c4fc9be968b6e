using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The line-up before a battle: up to four heroes beside the island that they will defend. This file says who can go, the other one how a
/// battle is skipped.
/// </summary>
public sealed partial class LoadoutUI : PlayerScreen, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland
{
    /// <summary>Stars of one island. Who has more knows his heroes.</summary>
    const int mostStars = 3;

    const float edge = 48, firstBanner = 186, bannerStep = 184, startWidth = 488, priceWidth = 128;

    readonly LoadoutUIListBanner[] banners = new LoadoutUIListBanner[Conditions.mostHeroes];

    /// <summary>The part of the screen that the island has beside the banners.</summary>
    readonly RectTransform cameraTarget =
        new() { AnchorMin = new(0.465f, 0.05f), AnchorMax = new(0.965f, 0.9f), SizeDelta = Vector2.Zero };

    readonly RectTransform startWords = Place.All();

    LoadoutReplacePopup replacePopup = null!;
    LoadoutFightTargetInfo targets = null!;
    UIClickable deployButtonClickable = null!;
    SceneObject price = null!, besidePopup = null!;
    Label priceText = null!;
    IslandUIManager manager = null!;
    Routine? opening;

    readonly WeakRef<Island> island = new();

    double shownBread;

    /// <summary>Width of the view with which the battle will begin.</summary>
    float widthBefore;

    /// <summary>Whether the view is as wide as it gets, so that the island has room beside the banners.</summary>
    bool isFarOff;

    /// <summary>Whether the places were given to those who usually go.</summary>
    bool isFilled;

    IslandGameplayManager battle => manager.GameplayManager;

    LevelNode level => island.Target!.levelNode;

    Campaign campaign => level.campaign!;

    /// <summary>Who lives on the island and fights beside the others. In a chapter he joins after the victory.</summary>
    HeroDefinition? host => !campaign.isChapter && level.Hero is { IsAvailable: true } stranger ? stranger : null;

    IEnumerable<HeroDefinition> lineup => banners.Select(static banner => banner.hero).OfType<HeroDefinition>();

    public static SceneObject Build()
    {
        var menu = new LoadoutUI { TopResource = true, onlyBread = true, purseEdge = edge, leavesView = true };
        var places = new SceneObject("Places", Place.Band()) { new TallPlace(TallPlaces()) };
        for (var i = 0; i < Conditions.mostHeroes; i++)
        {
            var place = Place.At(0, firstBanner + i * bannerStep, LoadoutUIListBanner.width, LoadoutUIListBanner.height);
            var banner = LoadoutUIListBanner.Build(place, menu.OnBannerClicked, menu.CycleHero);
            menu.banners[i] = banner.Get<LoadoutUIListBanner>()!;
            menu.banners[i].heroChanged += menu.OnLineupChanged;
            places.Add(banner);
        }
        var targets = LoadoutFightTargetInfo.Build(Place.All());
        menu.targets = targets.Get<LoadoutFightTargetInfo>()!;
        var popup = LoadoutReplacePopup.Build();
        menu.replacePopup = popup.Get<LoadoutReplacePopup>()!;
        var closing = new UIPointerReceiver();
        closing.pointerDown += (_, _) => menu.replacePopup.OnBack();
        menu.besidePopup = new("Beside", Place.Beyond()) { new EmptyGraphic(), closing };
        var clearing = new UIActionListener { action = UIAction.Secondary };
        clearing.fired += menu.HandleClearHeroButton;
        var rewards = LoadoutRewardUI.Build();
        menu.rewards = rewards.Get<LoadoutRewardUI>()!;
        var screen = Screens.Open("Line-up", Place.All(), menu, menu.besidePopup,
            new("Clear", Place.All()) { clearing },
            new("Island", menu.cameraTarget)
            {
                new TallPlace(new() { AnchorMin = new(0, 0.15f), AnchorMax = new(1, 0.53f), SizeDelta = default }),
            },
            places, new("Low row", BesideStart(LoadoutFightTargetInfo.height))
            {
                new TallPlace(BesideStart(LoadoutFightTargetInfo.tallHeight)), targets,
            },
            menu.Start(), menu.MoreWays());
        return new("Before a battle", Place.All()) { screen, popup, rewards };
    }

    /// <summary>The sheet with the banners on tall screens, where the island stands below them.</summary>
    internal static RectTransform TallPlaces() => Place.AcrossTop(0, IslandTitle.row, 1080);

    static RectTransform BesideStart(float height) => new()
    {
        AnchorMin = Vector2.Zero, AnchorMax = new(1, 0),
        OffsetMin = new(edge, edge), OffsetMax = new(-startWidth - edge - 24, edge + height),
    };

    /// <summary>The button that leads on, with the bread that a battle takes.</summary>
    SceneObject Start()
    {
        priceText = Lettering.Name(Words.Plain(""), Lettering.mainButton, alignment: TextAlignment.MiddleLeft);
        price = new("Price", RectTransform.At(new(1, 0.5f), new(priceWidth, 72), new(-20, 0)))
        {
            Marks.Icon(Place.At(0, 4, 64, 64), "loaf"), new SceneObject("Number", Place.Between(76, 0)) { priceText },
        };
        var start = Controls.Control("Defend", Place.AtBottomRight(edge, edge, startWidth, 128), new ControlLook { leads = true },
            OnBattleStartCheck,
            new SceneObject("Words", startWords) { Lettering.Name("BATTLE/BEFORE/START", Lettering.mainButton) },
            price);
        deployButtonClickable = start.Get<UIClickable>()!;
        return start;
    }

    public void OnAwake(IslandUIManager manager)
    {
        this.manager = manager;
        var choosing = battle.islandStateTree.loadoutState;
        choosing.Activated += () => opening = StartRoutine(OpenInSight(), whileOff: true);
        choosing.Deactivated += CloseMenu;
        replacePopup.opened += () => besidePopup.Active = true;
        replacePopup.closed += () => besidePopup.Active = false;
        besidePopup.Active = false;
    }

    public void OnSetup(Island island)
    {
        this.island.Target = island;
        TopResource = campaign.isChapter;
        isFilled = false;
    }

    /// <summary>The banners come when the fog over the island opens, and the server has told who the heroes are.</summary>
    IEnumerator OpenInSight()
    {
        while (DataManager.Player is null || FogVeil.Instance.isClosed) yield return null;
        OpenMenu();
    }

    public override void OpenMenu()
    {
        ADManager.RequestAds(AdRequestTiming.ENTER_LEVEL);
        base.OpenMenu();
        manager.IslandViewfinder.PushView(cameraTarget);
        widthBefore = battle.levelCamera.GetViewWidth();
        isFarOff = false;
        Step();
        if (campaign.isChapter) GreetNewcomers();
    }

    /// <summary>Tells once who has come to help: two heroes are simply there after the first battle.</summary>
    public static void GreetNewcomers()
    {
        if (StoredPreferences.GetInt(PlayerPrefKey.FirstHeroes) != 0) return;
        StoredPreferences.SetInt(PlayerPrefKey.FirstHeroes, 1);
        if (DataManager.Player!.GetTotalStars() <= mostStars
            && SuperUpgradesManager.Instance.GetLineupHeroes() is [_, var one, var other, ..])
            TipsManagerUIMenu.Instance.ShowTip(new Words("LOADOUT/JOIN").With("NAME", (Words)one.name).With("OTHER", (Words)other.name));
    }

    public override void CloseMenu()
    {
        opening?.Stop();
        if (!isOpen) return;
        replacePopup.CloseMenu();
        base.CloseMenu();
        if (FogVeil.Instance.isClosed) visibility.SetVisible(false, instant: true);    // or it would go on vanishing over the next island
        manager.IslandViewfinder.PopView(cameraTarget);
        LookFrom(widthBefore);
    }

    void LookFrom(float width) => battle.levelCamera.Get<CameraZoomer>()!.ZoomTo(width);

    /// <summary>Steps back from the island, or nearer again once a phone stands: there the banners are above it.</summary>
    void Step()
    {
        if (isFarOff != TallPlace.isNeeded) return;
        if (replacePopup.isOpen) replacePopup.CloseMenu();    // its columns were for the other way
        isFarOff = !TallPlace.isNeeded;
        LookFrom(isFarOff ? float.MaxValue : widthBefore);
    }

    protected override void Show(PlayerData player)
    {
        if (!isFilled) Fill();
        foreach (var banner in banners) banner.Refresh();
        var cost = Prices.OfBattle;
        price.Active = campaign.isChapter && cost.count > 0;
        (startWords.OffsetMin, startWords.OffsetMax) = (new(36, 0), new(price.Active ? -priceWidth - 36 : -36, 0));
        priceText.Value = cost.count.ToString(CultureInfo.InvariantCulture);
        priceText.Colour = player.CanPay([cost]) ? Palette.ink : Palette.ember;
        shownBread = player.GetPhysical().count;
        var row = campaign.isChapter ? LevelInfo.Instance.Find(level.levelState.StoryID) : null;
        targets.Object.Active = row is not null;
        if (row is not null) targets.Refresh(row, player.FindLevelProgress(row.number));
        RefreshMoreWays(player);
    }

    // Who goes

    /// <summary>Gives the places to those who went last, or else to the strongest.</summary>
    void Fill()
    {
        isFilled = true;
        List<HeroDefinition?> heroes = campaign.isChapter
            ? SuperUpgradesManager.Instance.GetLineupHeroes().ConvertAll(hero => campaign.save.FindHero(hero.Id))
            : [.. VoyageTurns.Landing(level)];
        if (host is not null)    // who lives there has the last place, however many come
            while (heroes.Count < Conditions.mostHeroes) heroes.Insert(heroes.Count - 1, null);
        for (var i = 0; i < Conditions.mostHeroes; i++) banners[i].SetHero(heroes.ElementAtOrDefault(i));
    }

    bool IsChosen(HeroDefinition hero) => lineup.Any(other => other.id == hero.id);

    /// <summary>The player's heroes who have no place yet.</summary>
    IEnumerable<HeroDefinition> CollectAvailableHeroes() => campaign.save.heroes.Where(hero => hero.IsOnRoster && !IsChosen(hero));

    bool CanChange(LoadoutUIListBanner banner) => banner.hero is null || banner.hero != host;

    void OnBannerClicked(LoadoutUIListBanner banner)
    {
        var heroes = CollectAvailableHeroes().ToList();
        if (CanChange(banner) && (banner.hero is not null || heroes.Count > 0))
        {
            replacePopup.ShowFor(banner, heroes);
            if (InputHelpers.IsControllerType(ControllerKind.Mouse)) banner.hero?.harbinger!.Answer();
        }
        else UiSounds.Post(UiSounds.error);
    }

    /// <summary>Gives a place to the next or last one who is free. Nobody stands between the last and the first of them.</summary>
    void CycleHero(LoadoutUIListBanner banner, int direction)
    {
        HeroDefinition?[] choices =
            [null, .. campaign.save.heroes.Where(hero => hero.id == banner.hero?.id || hero.CanFight && !IsChosen(hero))];
        var next = choices[(Array.FindIndex(choices, hero => hero?.id == banner.hero?.id) + direction + choices.Length) % choices.Length];
        if (next == banner.hero || !CanChange(banner))
        {
            UiSounds.Post(UiSounds.error);
            return;
        }
        banner.SetHero(next);
        if (next is null) AudioEventWrapper.PostEvent("UI/InGame/UnitDeselect");
        else banner.Greet(next);
    }

    /// <summary>Below the last place is the way on, though prizes may lie nearer.</summary>
    public override void Navigate(Vector2 direction)
    {
        if (VectorAxis.IsHorizontal(direction) || direction.Y > 0 || focus != banners[^1].button.navigable)
            base.Navigate(direction);
        else SetFocus(deployButtonClickable.navigable);
    }

    void HandleClearHeroButton()
    {
        var banner = Array.Find(banners, static banner => banner.button.navigable is { hasFocus: true });
        if (banner is { hero: not null } && CanChange(banner))
        {
            banner.SetHero(null);
            AudioEventWrapper.PostEvent("UI/InGame/UnitDeselect");
        }
        else UiSounds.Post(UiSounds.error);
    }

    void OnLineupChanged()
    {
        var others = CollectAvailableHeroes().ToList();
        var invited = others.Exists(static hero => hero.CanFight) ? Array.Find(banners, static banner => banner.hero is null) : null;
        foreach (var banner in banners) banner.Invite(others.Count > 0, isUrgent: banner == invited);
        if (isOpen) RefreshMoreWays(DataManager.Player!);
    }

    // The way on, and back

    /// <summary>
    /// Whether a battle can begin now: somebody of the player's goes, nobody of them needs a rest, and the server hasn't been asked yet.
    /// </summary>
    public bool CanStartBattle
    {
        get
        {
            var count = 0;
            foreach (var banner in banners)
            {
                if (banner.hero is null) continue;
                if (!banner.hero.CanFight && CanChange(banner)) return false;
                count++;
            }
            return isOpen && count > (host is null ? 0 : 1) && battle.battleState == IslandGameplayManager.BattleState.NOT_ACTIVE
                && !battle.levelLeaver.isBusy;
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isOpen) Step();
        if (isOpen && DataManager.Player!.GetPhysical().count != shownBread) Refresh();    // more has been baked
        deployButtonClickable.disabled = !CanStartBattle;
    }

    /// <summary>Warns of heroes who are so tired that their squads lack soldiers.</summary>
    void OnBattleStartCheck()
    {
        var missing = lineup.Sum(Lacks);
        var who = string.Join(", ", lineup.Where(static hero => Lacks(hero) > 0).Select(static hero => hero.GetLocalizedName()));
        var (box, number) = (MessageBoxManagerUIMenu.instance, missing.ToString(CultureInfo.InvariantCulture));
        if (missing == 0) StartBattle();
        else if (campaign.isChapter && ADManager.Instance.IsAvailable(Film.Cheer))
            box.Show(MessageBoxButtons.WatchAd, Say("Error/TIPS/LowVIT"), WatchAdForVitality, StartBattle);
        else box.Show(MessageBoxButtons.TWO, Say("LOADOUT/TIRED"), StartBattle);

        Words Say(string term) => Words.Plain($"{who}\n{new Words(term).With("Number", number)}\n{HarbingerData.MoraleRises}");
    }

    /// <summary>How many soldiers a hero's squad lacks since he is tired.</summary>
    static int Lacks(HeroDefinition hero) => -Math.Min(0, VitalityInfo.Of(hero.harbinger!.GetVitality())?.NumAdd ?? 0);

    /// <summary>Sends the heroes ashore. If the server refuses, the player hears why, and can choose anew.</summary>
    public void StartBattle()
    {
        if (!CanStartBattle || campaign.isChapter && !HasBread()) return;
        replacePopup.CloseMenu();
        if (campaign.isChapter) battle.RequestBattleStart(level.levelState.StoryID, [.. lineup.Select(static hero => hero.harbinger!)]);
        else battle.StartVoyageBattle([.. lineup]);
    }

    /// <summary>Whether there is bread for a battle. If not, the player is told how long it takes, and where there is more.</summary>
    static bool HasBread()
    {
        var (player, cost) = (DataManager.Player!, Prices.OfBattle);
        if (player.CanPay([cost])) return true;
        UiSounds.Post(UiSounds.error);
        var minutes = player.MinutesUntilBread(cost.count).ToString(CultureInfo.InvariantCulture);
        TipsManagerUIMenu.Instance.ShowTip(new Words("LOADOUT/BREAD_IN").With("Minutes", minutes));
        PhysicalAdCanvas.Open();
        return false;
    }

    /// <summary>Nothing opens any more while the fog closes: it would stay, and lie over the next battle.</summary>
    public override bool inputBlocked => base.inputBlocked || isOpen && battle.levelLeaver.isBusy;

    /// <summary>Leads back to the chart.</summary>
    public override bool OnBack()
    {
        UiSounds.Post(UiSounds.exitLevel);
        battle.levelLeaver.QuitToMap();
        return true;
    }
}
