using Proto;
using Qel.Utilities;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What a won battle has earned: the stars, one condition after the other, and the rewards, which the player takes here.</summary>
public sealed partial class VictoryCardUI : Component, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    public const string success = "Success";
    const string shake = "Shake";

    /// <summary>More rewards than these need two rows.</summary>
    const int fewRewards = 4;

    const float rewardSize = 180, rewardScale = 1.25f;

    /// <summary>Scale of the row for a few rewards.</summary>
    const float smallScale = 0.6f;

    /// <summary>Seconds for which doubled rewards are seen before the way leads on.</summary>
    const float doubledFor = 2;

    static readonly AudioEventIdArray starSounds = new("UI/Map/Star{0:00}", 1, 3);

    /// <summary>Seconds from one line or star to the next: to begin with, and once the player has pressed something.</summary>
    const float pause = 1, shortPause = 0.2f;

    SceneObject starCheckPanel = null!, rewardPanel = null!, smallRewardScroll = null!, largeRewardScroll = null!;
    SceneObject smallRewardContent = null!, largeRewardContent = null!;
    internal UIClickable normalButton = null!;
    UIClickable adButton = null!;
    StarInfoPoolItem starInfoPoolItem = null!;

    /// <summary>The stars over the card, seen as long as it is.</summary>
    internal SceneObject stars = null!;

    /// <summary>The stars from left to right. Each has the look of a star that is not won, and of one that is.</summary>
    List<SceneObject> starObjects = [];

    readonly ElementPool<StarInfoPoolItem> starPool = new();
    readonly List<StarInfoPoolItem> starItems = [];
    readonly List<BaseItemPoolItem> rewardViews = [];
    int starsHeard;
    bool isHurried;
    IslandGameplayManager manager = null!;
    LevelNode levelNode = null!;

    public int starsAchieved { get; private set; }

    /// <summary>A voyage knows no stars, and no rewards but the coins of the island and what was found there.</summary>
    internal static bool IsVoyage => Profile.campaign is { isVoyage: true };

    Island Island => levelNode.island!;

    static int SquadsLost(Island island) => island.playerFaction.squads.Count(static squad => squad.isWipedOut);

    static int HousesLost(Island island) => island.village.houses.Count(static house => house.IsLost);

    public void OnAwake(IslandGameplayManager manager)
    {
        this.manager = manager;
        starPool.Init(starInfoPoolItem);
        (starCheckPanel.Active, rewardPanel.Active) = (true, false);
    }

    protected override void OnEnable() => stars.Active = !IsVoyage;

    protected override void OnDisable() => stars.Active = false;

    public void OnWipe(Island island)
    {
        ResetCard();
        Object.Active = false;
    }

    void ResetCard()
    {
        starsAchieved = 0;
        (starCheckPanel.Active, rewardPanel.Active) = (true, false);
        starItems.Clear();
        starPool.ReturnAll();
        foreach (var star in starObjects) star.Get<Animator>()!.Play("Open");
        BaseItemManager.DestroyCells(rewardViews);
        Lock(false);
    }

    /// <summary>Judges each condition, then lights as many stars as were met.</summary>
    public IEnumerator ShowStars(LevelNode level)
    {
        levelNode = level;
        starsAchieved = starsHeard = 0;
        isHurried = false;
        foreach (var condition in ConditionsOf(level))
        {
            var line = starPool.Get();
            line.Setup(condition);
            starItems.Add(line);
        }
        foreach (var line in starItems)
        {
            var isMet = IsConditionMet(line.condition);
            if (isMet) starsAchieved++;
            else ExplainLoss(line, Island);
            line.Play(isMet);
            yield return Pause();
        }
        foreach (var star in starObjects.Take(starsAchieved))
        {
            star.Get<Animator>()!.Play(success);
            Get<Animator>()!.Play(shake, 0);
            yield return Pause();
        }
        yield return null;
    }

    IEnumerator Pause()
    {
        for (var waited = 0f; waited < (isHurried ? shortPause : pause); waited += Time.RealDelta)
        {
            yield return null;
            isHurried |= Controllers.Mouse[PointerButton.Left].Pressed || Controllers.Touches.Count > 0
                || Controllers.Keyboard.FirstPressed is not null || Controllers.Gamepads.Any(static pad => pad.FirstPressed is not null);
        }
    }

    /// <summary>Called by the clip when a star has fallen onto the card.</summary>
    public void HearStar() => AudioEventWrapper.PostEvent(starSounds[starsHeard++]);

    /// <summary>The conditions of a level. Those that the tables don't know are left out.</summary>
    internal static IEnumerable<StarCondtionInfoItem> ConditionsOf(LevelNode level)
    {
        if (IsVoyage) return [];
        if (LevelInfo.Instance.Find(level.levelState.StoryID) is { } row)
            return row.StarConditions.Select(StarCondtionInfo.Instance.Find).OfType<StarCondtionInfoItem>();
        LoggerHelper.Error($"The table of levels has no level {level.levelState.StoryID}");
        return [];
    }

    public bool IsConditionMet(StarCondtionInfoItem? condition) => condition?.ConditonType switch
    {
        1 => true,
        2 => SquadsLost(Island) <= condition.ConditonParam,
        3 => HousesLost(Island) <= condition.ConditonParam,
        _ => false,
    };

    /// <summary>Says in place of a condition that the island was lost, or how many heroes or houses.</summary>
    /// <returns>Whether any were.</returns>
    internal static bool ExplainLoss(StarInfoPoolItem line, Island island, bool isLost = false)
    {
        var (term, count) = line.condition?.ConditonType switch
        {
            1 => ("RESULT/ISLAND_LOST", isLost ? 1 : 0),
            2 => ("RESULT/HEROES_FALLEN", SquadsLost(island)),
            3 => ("RESULT/HOUSES_BURNT", HousesLost(island)),
            _ => ("", 0),
        };
        if (count > 0) line.m_content.words = new Words(term).With("Count", IntStringCache.GetNumber(count));
        return count > 0;
    }

    public void ShowRewardUI()
    {
        BuildRewardList(IsVoyage ? CoinsOfIsland() : manager.endOfLevel.rewards, times: 1);
        adButton.Object.Active = !IsVoyage && ADManager.Instance.IsAvailable(Film.DoubleSpoils);
        rewardPanel.Active = true;
    }

    /// <summary>What the houses of an island bring on a voyage, where no server grants anything.</summary>
    RewardList CoinsOfIsland()
    {
        var (won, coins) = (new RewardList(), manager.coinDispenser.CountReward());
        if (coins > 0)
            won.Reward.Add(new Reward
            {
                Type = ERewardType.ResourceType, Resource = new() { ConfigId = (int)Proto.ResourceId.Gold }, RewardCount = coins,
            });
        return won;
    }

    void BuildRewardList(RewardList? rewards, int times)
    {
        BaseItemManager.DestroyCells(rewardViews);
        // Rewards of one kind from several sources, such as coins, are shown as one heap.
        var heaps = RewardManager.ToRewardInfos(rewards?.Reward ?? [], sort: true)
            .GroupBy(static record => (record.Kind, record.Id)).ToList();
        var isSmall = heaps.Count <= fewRewards;
        foreach (var heap in heaps)
        {
            var (record, cell) = (heap.First(), BaseItemManager.Instance.TakeCell());
            rewardViews.Add(cell);
            cell.Object.SetParent(isSmall ? smallRewardContent : largeRewardContent, keepWorldPose: false);
            cell.Setup(record, times, clickable: true);
            foreach (var more in heap.Skip(1)) cell.AddCount(BaseItemPoolItem.CountOf(more));
            ((RectTransform)cell.Transform).SizeDelta = new(rewardSize);
            cell.Transform.LocalScale = new(rewardScale);
        }
        (smallRewardScroll.Active, largeRewardScroll.Active) = (isSmall, !isSmall);
        if (isSmall) smallRewardContent.Fit(smallScale);
    }

    /// <summary>Closes both buttons after the first answer, so that nothing is taken twice.</summary>
    void Lock(bool on) => normalButton.disabled = adButton.disabled = on;

    public void OnNormalRewardClick()
    {
        Lock(true);
        if (IsVoyage)
        {
            SailAway();
            return;
        }
        var command = new BattleAcceptRewardCommand { callback = reply => SailOn(reply.Reward) };
        command.onFailure = error =>
        {
            if (error is null) AskToTryAgain(command);
            else SailAway();    // the player was told why the reward is lost, and trying again won't help
        };
        command.Send();
    }

    /// <summary>Sends the same command once more: if only its reply was lost, the server doesn't pay twice.</summary>
    /// <remarks>Rewards that were not taken come with the next battle, so the player may also go on.</remarks>
    void AskToTryAgain(BattleAcceptRewardCommand command) =>
        MessageBoxManagerUIMenu.instance.Show(
            MessageBoxButtons.TWO, "Error/TIPS/Network", command.Send, SailAway);

    /// <summary>Leads to the chart, or to what comes after the last island.</summary>
    void SailAway()
    {
        if (manager.endOfLevel.endsStory) IslandUIManager.Current.GetBelow<WonGameScreen>(inactive: true)!.OpenWithIsland(Island);
        else manager.levelLeaver.ContinueAfterLevel();
    }

    /// <summary>Leads on, past what was won beyond coins.</summary>
    void SailOn(RewardList? won)
    {
        if (BattleEndExRewardManager.ShowPendingExtraReward(levelNode, manager.endOfLevel.extraReward, won, SailAway))
            Object.Active = false;    // one card at a time
        else SailAway();
    }

    public void OnDoubleRewardClick()
    {
        Lock(true);
        ADManager.Instance.PlayAd(Film.DoubleSpoils, IntStringCache.GetNumber(manager.endOfLevel.rewardStoryId), gift =>
        {
            if (gift is null) Lock(false);
            else StartRoutine(ShowDoubled(gift.RewardList));
        });
    }

    IEnumerator ShowDoubled(RewardList? rewards)
    {
        BuildRewardList(rewards, times: 2);
        yield return Wait.RealSeconds(doubledFor);
        SailOn(rewards);
    }
}
