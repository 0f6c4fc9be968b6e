using System.Globalization;

namespace Proto;

/// <summary>
/// All tables of the game. They are loaded once a process, so a server that runs inside the game shares them with it.
/// </summary>
public static class TablesConfig
{
    static readonly Lock loading = new();
    static readonly Dictionary<string, Iproto> loaded = [];

    static readonly OrderedDictionary<string, Func<Iproto>> makers = new()
    {
        [nameof(ClassJobInfo)] = () => new ClassJobInfo(),
        [nameof(AttributeLevelInfo)] = () => new AttributeLevelInfo(),
        [nameof(ClassLevelInfo)] = () => new ClassLevelInfo(),
        [nameof(DecraterInfo)] = () => new DecraterInfo(),
        [nameof(ChapterInfo)] = () => new ChapterInfo(),
        [nameof(LevelInfo)] = () => new LevelInfo(),
        [nameof(StarCondtionInfo)] = () => new StarCondtionInfo(),
        [nameof(HouseTypeInfo)] = () => new HouseTypeInfo(),
        [nameof(StageExReward)] = () => new StageExReward(),
        [nameof(ProduceInfo)] = () => new ProduceInfo(),
        [nameof(LanguageSettingInfo)] = () => new LanguageSettingInfo(),
        [nameof(GoodInfo)] = () => new GoodInfo(),
        [nameof(TreasureBoxCostInfo)] = () => new TreasureBoxCostInfo(),
        [nameof(TreasureBoxInfo)] = () => new TreasureBoxInfo(),
        [nameof(LuckDrawInfo)] = () => new LuckDrawInfo(),
        [nameof(ConfigInfo)] = () => new ConfigInfo(),
        [nameof(HeroHeadIconInfo)] = () => new HeroHeadIconInfo(),
        [nameof(HeroInfo)] = () => new HeroInfo(),
        [nameof(TaskStripInfo)] = () => new TaskStripInfo(),
        [nameof(TaskGroupInfo)] = () => new TaskGroupInfo(),
        [nameof(TaskInfo)] = () => new TaskInfo(),
        [nameof(EquipLevelInfo)] = () => new EquipLevelInfo(),
        [nameof(EquipInfo)] = () => new EquipInfo(),
        [nameof(RechargeInfo)] = () => new RechargeInfo(),
        [nameof(ErrorCodeInfo)] = () => new ErrorCodeInfo(),
        [nameof(WarTokenInfo)] = () => new WarTokenInfo(),
        [nameof(AdInfo)] = () => new AdInfo(),
        [nameof(SkillLevelInfo)] = () => new SkillLevelInfo(),
        [nameof(SkillInfo)] = () => new SkillInfo(),
        [nameof(PrivilegeInfo)] = () => new PrivilegeInfo(),
        [nameof(ResourcesInfo)] = () => new ResourcesInfo(),
        [nameof(ItemInfo)] = () => new ItemInfo(),
        [nameof(FunctionLockInfo)] = () => new FunctionLockInfo(),
        [nameof(EnemyLevelInfo)] = () => new EnemyLevelInfo(),
        [nameof(MonsterInfo)] = () => new MonsterInfo(),
        [nameof(SevenDayInfo)] = () => new SevenDayInfo(),
        [nameof(VitalityInfo)] = () => new VitalityInfo(),
        [nameof(BuyCountPriceInfo)] = () => new BuyCountPriceInfo(),
    };

    /// <summary>The names of all tables, in the order in which they are loaded.</summary>
    public static readonly IReadOnlyList<string> tableNames = [.. makers.Keys];

    /// <summary>Finds the table that was loaded under a name.</summary>
    public static Func<string, Iproto?> getTable { get; set; } = Loaded;

    /// <summary>The table's file, below the folder of the game's content.</summary>
    public static string PathOf(string name) => $"tables/{name}.json";

    public static Iproto? Loaded(string name)
    {
        lock (loading) return loaded.GetValueOrDefault(name);
    }

    /// <summary>Loads one table, unless that has been done.</summary>
    /// <param name="read">Gives the text of a file below the content folder; null if there is none.</param>
    /// <exception cref="InvalidDataException">It is missing or some row is broken. The message says which one.</exception>
    public static Iproto Load(string name, Func<string, string?> read)
    {
        lock (loading)
        {
            if (loaded.TryGetValue(name, out var table)) return table;
            table = makers[name]();
            table.LoadFromJson(read(PathOf(name)) ?? throw new InvalidDataException($"{PathOf(name)} is missing"));
            table.lazy_load();
            return loaded[name] = table;
        }
    }

    /// <summary>Loads all tables from the folder of the game's content and checks where their numbers lead.</summary>
    /// <exception cref="InvalidDataException">Says everything that is wrong, a line each.</exception>
    public static void LoadAll(string contentFolder)
    {
        var wrong = new List<string>();
        foreach (var name in tableNames)
        {
            try { Load(name, path => File.Exists(path = Path.Combine(contentFolder, path)) ? File.ReadAllText(path) : null); }
            catch (InvalidDataException e) { wrong.Add(e.Message); }
        }
        if (wrong.Count == 0) wrong.AddRange(BrokenLinks());
        if (wrong.Count > 0) throw new InvalidDataException(string.Join('\n', wrong));
    }

    /// <summary>Every number in a loaded table that leads to a row which isn't there.</summary>
    public static IEnumerable<string> BrokenLinks() => tableNames.SelectMany(name => Loaded(name)?.BrokenLinks() ?? []);

    internal static bool HasRow(string table, int row) => Loaded(table)?.HasRow(row.ToString(CultureInfo.InvariantCulture)) ?? false;
}
