using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The chart's buttons, at its lower right corner. They lead to everything that is done between the battles.</summary>
public sealed class SuperUpgradeBgContainerBtnManager : Component
{
    const float disc = 124, portrait = 204, gap = 28, edge = 40;

    /// <summary>How high the row of buttons reaches: islands keep their names above it.</summary>
    public const float height = edge + disc;

    /// <summary>How large a new button's picture is at first sight, and the seconds that each part of its way takes.</summary>
    const float firstSize = 3, growing = 0.3f, bobbing = 0.6f, flight = 0.8f;

    /// <summary>A button, and what it leads to.</summary>
    /// <param name="isMark">Whether the picture is a sign without colours of its own.</param>
    /// <param name="isThere">Asked whenever the server has said something. A button comes once its screen has something to say.</param>
    /// <param name="news">What lights the dot on the button.</param>
    sealed record Way(string name, string picture, bool isMark, Func<bool> isThere, Action open,
        RedPointSlot slot, params (RedPointCondition condition, Func<bool> isMet)[] news)
    {
        public SceneObject Picture => isMark
            ? Marks.Mark(new() { SizeDelta = new(disc * Controls.markSize) }, picture)
            : Marks.Icon(new() { SizeDelta = new(disc * Controls.pictureSize) }, picture);
    }

    static SuperUpgradesManager Can => SuperUpgradesManager.Instance;

    /// <summary>Buttons ask for him only once he is there.</summary>
    static PlayerData Player => DataManager.Player!;

    /// <summary>All buttons but the heroes' one, from the left. A new screen is one more line here.</summary>
    static readonly Way[] ways =
    [
        new("Gifts", "days", false, static () => Can.IsUnlocked(GameFunction.LettersAndDays) && Player.signIn.HasDaysLeft(),
            static () => SignInUIContainer.instance.OpenMenu(),
            RedPointSlot.MainUISignInBtn, (RedPointCondition.HasSignInRewardCanGet, static () => Player.signIn.HasClaimableDay())),
        new("Handbook", "book", true, static () => true, static () => HandBookUI.instance.OpenMenu(),
            RedPointSlot.HeroUIHandBookBtn, (RedPointCondition.HasHeroCanCombine, HandBookManager.CanAnyHeroCombine)),
        new("Harvest", "sheaf", false, Can.IsOnHookUnlocked, static () => CampaignMapOnHookContainer.instance.OpenMenu(),
            RedPointSlot.MainUIHarvestBtn,
            (RedPointCondition.HarvestIsFull, static () => Player.storyData is { isFull: true, gatheredGold: > 0 })),
        new("Tasks", "tally", true, static () => Can.IsUnlocked(GameFunction.TasksAndTrail), static () => NewsMenu.instance.OpenTasks(),
            RedPointSlot.MainUITaskBtn, (RedPointCondition.TaskHasFinishedAd, TaskUIManager.IsAdTaskReceivable),
            (RedPointCondition.TaskHasFinishedDay, TaskUIManager.IsDayTaskReceivable),
            (RedPointCondition.TaskHasFinishedMain, TaskUIManager.IsMainTaskReceivable),
            (RedPointCondition.HasWarTokenReward, TaskUIManager.HasReceivableWarTokenLevel)),
        new("Letters", "mail", true, static () => Can.IsUnlocked(GameFunction.LettersAndDays), static () => NewsMenu.instance.OpenMenu(),
            RedPointSlot.MainUIPlayerSettingBtn, (RedPointCondition.HasNewUnreadMail, static () => Player.mail.HasUnreceivedMail())),
        new("Market", "shop", true, static () => Can.IsUnlocked(GameFunction.Market),
            static () => SuperUpgradeMenuShopContainer.instance.OpenMenu(),
            RedPointSlot.MainUIShopBtn, (RedPointCondition.ShopHasGoldBox, ShopContainerManager.HasGoldBox),
            (RedPointCondition.ShopHasSilverBox, ShopContainerManager.HasSilverBox),
            (RedPointCondition.ShopHasAdBox, ShopContainerManager.IsAdBoxReady)),
    ];

    /// <summary>What calls the player into the training. Lessons that he knows and let be don't.</summary>
    static readonly (RedPointCondition condition, Func<bool> isMet)[] lessons =
    [
        (RedPointCondition.HasHeroCanCombine, HandBookManager.CanAnyHeroCombine),    // the training's handbook leads on
        (RedPointCondition.HasAllHeroUpJob, static () => Can.CanLineupUpJob() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Class)),
        (RedPointCondition.HasOnBattleArrayUpStage, static () => Can.CanLineupUpStage() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Class)),
        (RedPointCondition.HasOnBattleArrayUpSkill, static () => Can.CanLineupUpSkill() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Skill)),
        (RedPointCondition.HasOnBattleArrayUpEquip, static () => Can.CanLineupUpEquip() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Item)),
        (RedPointCondition.HasOnBattleArrayUpAttack,
            static () => Can.CanLineupUpAttack() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Attack)),
        (RedPointCondition.HasOnBattleArrayUpHp, static () => Can.CanLineupUpHp() && KnownLessons.HasNews(HeroUpgradeTypeEnum.Hp)),
    ];

    /// <summary>Knows the control of an island on the chart by its row of LevelInfo.</summary>
    [NotCloned] public Func<int, SceneObject?>? findIsland;

    readonly List<(Way way, SceneObject button)> buttons = [];
    readonly Queue<(Way way, SceneObject button)> arrivals = [];
    readonly Label gathered = Lettering.Name(Words.Plain(""), 32, Palette.paper);
    SceneObject heroes = null!;
    FirstHeroUpManagerUIMenu guide = null!;
    UIMenu? chart;
    bool hasShownHarvest, isArriving, canLearn;
    int seen = -1;
    double nextLook;

    /// <summary>Fills its parent, but stands only in the lower right corner.</summary>
    public static SceneObject Build()
    {
        var bar = new SuperUpgradeBgContainerBtnManager();
        var row = new SceneObject("Ways", Place.AtBottomRight(edge, edge, 1200, portrait))
        {
            new RowLayout { Spacing = gap, Alignment = new(1, 0) },
        };
        foreach (var way in ways)
        {
            var button = Controls.Control(way.name, new() { SizeDelta = new(disc) }, new ControlLook(), way.open, way.Picture);
            button.Add(new CanvasGroup());
            if (way.slot == RedPointSlot.MainUIHarvestBtn)
                button.Add(new SceneObject("Gathered", RectTransform.At(new(0.5f, 0), new(124, 48), new(0, -17)))
                {
                    Panels.Badge(), new SceneObject("Words", Place.Between(12, 12)) { bar.gathered },
                });
            bar.buttons.Add((way, button));
            row.Add(button);
        }
        bar.heroes = Controls.Person("Heroes", new() { SizeDelta = new(portrait) }, Portraits.Of(1),
            static () => SuperUpgradeMenu.instance.OpenMenu());
        row.Add(bar.heroes);
        var guide = FirstHeroUpManagerUIMenu.Build();
        bar.guide = guide.Get<FirstHeroUpManagerUIMenu>()!;
        // On all charts the way leads to the right. So there the buttons cover no island that the player holds.
        return new("Between battles", Place.All()) { new ReadingDirection { keepsSide = true }, new CanvasGroup(), bar, row, guide };
    }

    protected override void OnStart()
    {
        chart = GetAbove<UIMenu>();
        foreach (var (way, button) in buttons) AddNews(button, way.slot, way.news);
        AddNews(heroes, RedPointSlot.MainUIStrengthBtn, lessons);
    }

    static void AddNews(SceneObject button, RedPointSlot slot, (RedPointCondition condition, Func<bool> isMet)[] news)
    {
        var place = ((RectTransform)button.Transform).SizeDelta.X * 0.35f;
        var dot = Marks.News(new RectTransform { SizeDelta = new(46), AnchoredPosition = new(place, place) });
        button.Add(dot);
        RedPointSystem.Instance.Register(slot, dot);
        foreach (var (condition, isMet) in news) RedPointSystem.Instance.Watch(condition, slot, isMet);
    }

    protected override void OnUpdate()
    {
        if (Time.RealNow >= nextLook || seen != DataManager.changes)
        {
            nextLook = Time.RealNow + 1;
            if (DataManager.Player?.storyData is { } villages)
                gathered.words = Words.Plain(ServerClock.Roughly((long)villages.gatheredSeconds * 1000));
            if (arrivals.Count == 0 && !isArriving) ShowHarvest();
            Guide();
        }
        if (!isArriving && chart is { isTop: true } && arrivals.TryDequeue(out var next)) Welcome(next.way, next.button);
        if (seen == DataManager.changes || DataManager.Player is null) return;
        var isFirst = seen < 0;
        seen = DataManager.changes;
        foreach (var (way, button) in buttons)
        {
            var isNew = !button.Active && way.isThere() && !isFirst;
            button.Active = way.isThere();
            if (!isNew) continue;
            button.Get<CanvasGroup>()!.Alpha = 0;
            arrivals.Enqueue((way, button));
        }
        var couldLearn = canLearn;
        canLearn = Array.Exists(lessons, static lesson => lesson.isMet());
        if (canLearn && !couldLearn && !isFirst) UiSounds.Post("UI/Menu/UpgradeEnabled");
        if (Can.GetLineupHeroes() is [var first, ..]) heroes.GetBelow<Portrait>(inactive: true)!.likeness = Portraits.Of(first.Id);
    }

    /// <summary>Points at what a new player should do next.</summary>
    void Guide()
    {
        if (DataManager.Player is null) return;
        if (Player.HasFought && chart is { isTop: true } && FogVeil.amount == 0) LoadoutUI.GreetNewcomers();
        var pupil = Can.CanFirstPromote() || Can.CanFirstUpgradeSkill() ? Can.GetLineupHeroes().Find(Can.CanLearn) : null;
        if (pupil is not null) guide.MoveHighlight(heroes, new Words("HEROES/FIRST_TRAINING").With("NAME", (Words)pupil.name));
        else guide.MoveHighlight(NextStep());
    }

    /// <summary>
    /// Where a new player goes on once he has trained somebody: to the second island, and with his first key to the market.
    /// </summary>
    SceneObject? NextStep() =>
        Can.HasFirstGoldKey() && Can.IsUnlocked(GameFunction.Market)
            ? buttons.Find(static one => one.way.slot == RedPointSlot.MainUIShopBtn).button
        : Can.IsLevelTwoUnwon() ? findIsland?.Invoke(2) : null;

    /// <summary>Shows the picture of a new button over the chart for a moment, and lets it fly to its place.</summary>
    void Welcome(Way way, SceneObject button)
    {
        isArriving = true;
        UiSounds.Post("UI/Market/Common");
        var picture = way.Picture;
        Object.Add(picture);
        var flying = picture.Transform;
        flying.LocalScale = Vector3.Zero;
        flying.ScaleTo(new(firstSize), growing).InRealTime().Then(() =>
            flying.MoveYTo(20, bobbing / 2).InRealTime().BackAndForth(1).Then(() =>
            {
                flying.ScaleTo(Vector3.One, flight).InRealTime();
                flying.MoveTo(Object.Transform.InverseTransformPoint(button.Transform.Position), flight).InRealTime().Then(() =>
                {
                    isArriving = false;
                    picture.Destroy();
                    button.Get<CanvasGroup>()!.FadeTo(1, growing).InRealTime();
                    button.Get<UIClickable>()!.Flash();
                });
            }));
    }

    /// <summary>Tells a player who comes back, once, what has been gathered meanwhile.</summary>
    void ShowHarvest()
    {
        if (hasShownHarvest || chart is not { isTop: true } || guide.target == heroes || !Can.IsOnHookUnlocked()
            || DataManager.Player?.storyData is not { gatheredGold: > 0 }) return;
        hasShownHarvest = true;
        CampaignMapOnHookContainer.instance.OpenMenu();
    }
}
