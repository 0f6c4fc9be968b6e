using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// All that the player is and has, as the server has told it. There is one record for the whole run, see <see cref="DataManager.Player"/>.
/// This file answers questions; the next ones take over what the server says, and tell listeners of changes.
/// </summary>
public sealed partial class PlayerData : UuidRecord
{
    readonly Dictionary<PlayerChangeKind, ResourceData> resources = [];
    readonly OrderedDictionary<long, HarbingerData> harbingers = [];
    readonly OrderedDictionary<long, ItemData> items = [];
    readonly OrderedDictionary<int, StoryLevelRecord> levels = [];
    readonly OrderedDictionary<int, TaskRecord> tasks = [];
    readonly OrderedDictionary<int, ChapterProgress> chapters = [];
    readonly OrderedDictionary<int, WarTokenLevel> warTokenLevels = [];
    readonly Dictionary<long, List<HeroKillMonsterInfo>> killRecords = [];

    /// <summary>The chapter that the map shows, and the last one that is open.</summary>
    public int currentChapterId, unlockedChapterId = 1;

    /// <summary>When the player gets more bread, in the server's milliseconds.</summary>
    public long nextRefreshTime;

    public string playerName { get; private set; } = "";

    /// <summary>How often the player has bought bread today.</summary>
    public int staminaPurchaseCount { get; private set; }

    /// <summary>How many battles the player can still skip today.</summary>
    public int skipBattleRemaining { get; private set; }

    /// <summary>Whether a film has made the heroes stronger for the battle to come.</summary>
    public bool isAttackBoosted;

    /// <summary>What the villages send the player; null until the server has told it.</summary>
    public StoryData? storyData { get; private set; }

    public AdvertCounters adverts { get; }

    /// <summary>How the market's chests stand with the player, by their numbers.</summary>
    public Dictionary<int, DrawCardPoolInfo> chests { get; } = [];

    /// <summary>How often the player has bought each of the market's goods today, by their numbers.</summary>
    public Dictionary<int, int> sales { get; } = [];

    public MailManager mail { get; } = new();

    public SignInManager signIn { get; } = new();

    // The season's pass
    public int warTokenLevel { get; private set; }
    public long warTokenExp { get; private set; }
    public long warTokenEndTime { get; private set; }
    public List<int> claimedWarTokenRewards { get; private set; } = [];
    public List<int> claimedSeniorWarTokenRewards { get; private set; } = [];

    /// <summary>Whether the player has bought the season's pass.</summary>
    public static bool HasSeniorPass => DataManager.HasInstance && DataManager.Instance.GetRechargeData(Recharges.seasonPass) is not null;

    // Currencies

    public ResourceData GetGold() => Resource(PlayerChangeKind.Gold);

    public ResourceData GetDiamond() => Resource(PlayerChangeKind.Diamond);

    public ResourceData GetPhysical() => Resource(PlayerChangeKind.Physical);

    public ResourceData GetDivineEssence() => Resource(PlayerChangeKind.DivineEssence);

    public ResourceData GetProsperity() => Resource(PlayerChangeKind.Prosperity);

    static bool IsResource(PlayerChangeKind kind) => kind is >= PlayerChangeKind.Gold and <= PlayerChangeKind.Prosperity;

    /// <summary>The bread that the oven fills up to.</summary>
    public int MostBread => Growth.MostBread(PrivilegeManager.NumberOf(PrivilegeKind.MorePhysicalPowerLimit));

    /// <summary>Minutes until there is enough bread for something; 0 if there is.</summary>
    public int MinutesUntilBread(long needed)
    {
        var missing = needed - (long)GetPhysical().count;
        if (missing <= 0) return 0;
        var (between, baked) = (ConfigInfo.Of(Setting.Baking)[0], ConfigInfo.Of(Setting.Baking)[1]);
        return (int)Math.Ceiling(ServerClock.MsUntil(nextRefreshTime) / 60_000.0) + (int)((missing - 1) / baked) * between;
    }

    /// <summary>Counts what was baked since the server has told it, as the server does.</summary>
    void Bake(ResourceData bread)
    {
        nextRefreshTime = Math.Min(nextRefreshTime, ServerClock.NowMs + Growth.BakingTime);    // the clock may have been put right
        if (nextRefreshTime > 0) bread.count += Growth.Bake(bread.count, MostBread, ServerClock.NowMs, ref nextRefreshTime);
    }

    ResourceData Resource(PlayerChangeKind kind)
    {
        if (!resources.TryGetValue(kind, out var resource)) resources[kind] = resource = new((int)kind, 0);
        if (kind == PlayerChangeKind.Physical) Bake(resource);
        return resource;
    }

    public bool TryGetAttribute(PlayerChangeKind kind, out object value)
    {
        value = IsResource(kind) ? Resource(kind) : kind switch
        {
            PlayerChangeKind.ConnectorId => Uuid,
            PlayerChangeKind.Name => playerName,
            _ => 0,
        };
        return IsResource(kind) || kind is PlayerChangeKind.ConnectorId or PlayerChangeKind.Name;
    }

    /// <summary>Whether the player has all of a price. Nobody can pay what can't be had.</summary>
    public bool CanPay(IEnumerable<Thing>? price) => price?.All(thing => Amount(thing) >= thing.count) ?? false;

    /// <summary>How much the player has of something.</summary>
    public double Amount(Thing thing) =>
        thing.kind == ERewardType.ItemType ? CountItems(thing.id) : Resource((PlayerChangeKind)thing.id).count;

    // Heroes

    public HarbingerData? FindHarbinger(long uuid) => harbingers.GetValueOrDefault(uuid);

    public HarbingerData? FindHarbingerByConfigId(int configId) => GetHarbingersSorted().Find(hero => hero.Id == configId);

    /// <summary>The player's heroes, the strongest first.</summary>
    public List<HarbingerData> GetHarbingersSorted() => [.. harbingers.Values.Order()];

    /// <summary>Those whom the game's tables know. A newer server may tell of others, of whom nothing can be shown.</summary>
    public List<HarbingerData> GetKnownHarbingers() =>
        GetHarbingersSorted().FindAll(static hero => HeroInfo.Instance.Find(hero.Id) is not null);

    /// <summary>How many raiders of each kind a hero's squads have killed; null if there are none yet.</summary>
    public List<HeroKillMonsterInfo>? GetKillRecord(long heroUuid) => killRecords.GetValueOrDefault(heroUuid);

    /// <summary>Whether the player has ever felled a raider, be it in a battle that he lost.</summary>
    public bool HasFought => killRecords.Values.Any(static kills => kills.Count > 0);

    // Things

    public ItemData? FindItem(int configId) => items.Values.FirstOrDefault(item => item.Id == configId);

    /// <summary>The player's stack of an item. If he has none, it is an empty one that belongs to nobody.</summary>
    public ItemData GetItem(int configId) => FindItem(configId) ?? ItemData.Create(configId, 0);

    public List<ItemData> GetItemsSorted() => [.. items.Values.Order()];

    public long CountItems(int configId) => items.Values.Where(item => item.Id == configId).Sum(item => item.count);

    // Islands

    public StoryLevelRecord? FindLevelProgress(int levelId) => levels.GetValueOrDefault(levelId);

    public List<StoryLevelRecord> GetLevelsSorted() => [.. levels.Values.Order()];

    public int GetTotalStars() => levels.Values.Sum(level => level.Stars.Count(star => star == 1));

    /// <summary>Whether the player is new and has yet to win his first island.</summary>
    public bool IsFirstLevelUnbeaten() => FindLevelProgress(LevelInfo.Instance.First()!.number) is not { Won: true };

    /// <summary>Number of stars that open the next chapter.</summary>
    public string GetNextChapterUnlockStars() =>
        ChapterInfo.Instance.Find(Math.Clamp(unlockedChapterId + 1, 1, ChapterInfo.Instance.Count))!
            .UnlockNeedStars.ToString(CultureInfo.InvariantCulture);

    public ChapterProgress? FindChapter(int chapterId) => chapters.GetValueOrDefault(chapterId);

    public List<ChapterProgress> GetChapters() => [.. chapters.Values];

    // Tasks, the pass, films

    public TaskRecord? GetTask(int taskIndex) => tasks.GetValueOrDefault(taskIndex);

    public WarTokenLevel? FindWarTokenLevel(int level) => warTokenLevels.GetValueOrDefault(level);

    public List<WarTokenLevel> GetWarTokenLevels() => [.. warTokenLevels.Values];

    public int GetRemainingAdvertLooks() => adverts.remainLookCount;

    public bool CanClaimAdvertReward(bool showTip) => adverts.CanClaim(showTip);
}
