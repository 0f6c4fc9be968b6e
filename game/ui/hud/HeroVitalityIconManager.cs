namespace Varnhold.Skerrywar.UI;

/// <summary>The heroes at the edge of the screen. The one of the chosen squad is seen on its banner instead.</summary>
public sealed class HeroVitalityIconManager : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    /// <summary>A hint that was closed sooner than this, in seconds, wasn't read.</summary>
    const float readingTime = 1.2f;

    /// <summary>Place of the row's middle, from the lower right corner.</summary>
    static readonly Vector3 restPosition = new(-350, 9.5f, 0);

    public HeroVitalityIconCell heroVitalityIconCell = null!;

    /// <summary>Keeps the place of the hidden hero free, or the others would slide under the pointer.</summary>
    public SceneObject gap = null!;

    readonly ElementPool<HeroVitalityIconCell> pool = new();
    readonly Dictionary<EnglishSquad, HeroVitalityIconCell> cells = [];
    IslandUIManager uiManager = null!;
    HeroVitalityIconCell? hiddenCell;
    Notice? hint;
    FirstStep hinted;
    double hintedAt;

    public static SceneObject Build()
    {
        const float spacing = 28, fromBottom = 118, fromRight = 32, overBanner = 320;    // with a skill's tag between them
        var cell = HeroVitalityIconCell.Build();
        var see = new SeeThrough();
        var gap = new SceneObject("Gap", new RectTransform { SizeDelta = new(HeroVitalityCell.size) }) { Active = false };
        return new("Heroes", RectTransform.At(new(1, 0), default, new(0, fromBottom)))
        {
            new TallPlace(RectTransform.At(new(1, 0), default, new(0, fromBottom + overBanner))),
            new SceneObject("Row", new RectTransform { SizeDelta = new(4 * HeroVitalityCell.size + 3 * spacing, HeroVitalityCell.size) })
            {
                new HeroVitalityIconManager { heroVitalityIconCell = cell.Get<HeroVitalityIconCell>()!, gap = gap }, see, see.group,
                new RowLayout { Spacing = spacing, Padding = new(0, 0, fromRight, 0), Alignment = new(1, 0.5f) }, cell, gap,
            },
        };
    }

    public void OnAwake(IslandUIManager manager)
    {
        uiManager = manager;
        manager.GameplayManager.squadSpawner.onSquadSpawned += AddCell;
        manager.GameplayManager.squadSelector.onSquadSelectionChanged += OnSelectionChanged;
        pool.Init(heroVitalityIconCell);
        Transform.LocalPosition = restPosition;
    }

    void AddCell(EnglishSquad squad)
    {
        if (cells.ContainsKey(squad)) return;
        var cell = pool.Get();
        cell.Setup(squad);
        cells.Add(squad, cell);
    }

    public void OnWipe(Island island)
    {
        CloseHint();
        hiddenCell = null;
        gap.Active = false;
        pool.ReturnAll();
        cells.Clear();
    }

    void OnSelectionChanged(EnglishSquad? squad)
    {
        if (hiddenCell.IsAlive())
        {
            hiddenCell.Object.Active = true;
            CloseHint();
        }
        hiddenCell = squad is null ? null : cells.GetValueOrDefault(squad);
        gap.Active = hiddenCell is not null;
        if (hiddenCell is null) return;
        gap.SiblingIndex = hiddenCell.Object.SiblingIndex;
        hiddenCell.Object.Active = false;
        ShowHint(squad!);
    }

    /// <summary>
    /// Tells, once each, that time runs slowly while a squad is chosen, and that a squad with losses can fill up in a house. The first
    /// lesson comes before that.
    /// </summary>
    void ShowHint(EnglishSquad chosen)
    {
        var manager = uiManager.GameplayManager;
        if (manager.islandStateTree.tutorialState.IsActive || manager.currentIsland.Target?.levelNode.levelState.chapter != 1) return;
        var hasLosses = chosen.agents.Count < chosen.SquadSize && StoredPreferences.GetString(PlayerPrefKey.FirstReplenish) == "False";
        if (hasLosses && !FirstSteps.AreLearnt(FirstStep.Houses)) Show(FirstStep.Houses, "UI/Guide/Refill");
        else if (!FirstSteps.AreLearnt(FirstStep.SlowTime)) Show(FirstStep.SlowTime, "UI/Guide/TimeSlowsDown");

        void Show(FirstStep step, string term)
        {
            hint = uiManager.NotificationManager.Show(term, IslandUINotification.NotificationKind.Tutorial);
            (hinted, hintedAt) = (step, Time.RealNow);
        }
    }

    void CloseHint()
    {
        if (hint is null) return;
        hint.Close();
        hint = null;
        if (Time.RealNow - hintedAt > readingTime) FirstSteps.Learn(hinted);
    }
}
