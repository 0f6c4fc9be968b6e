namespace Proto;

/// <summary>The rows of <see cref="AdInfo"/>: films, by what they are watched for.</summary>
public enum Film
{
    /// <summary>Opens the market's barrel.</summary>
    Barrel = 1,

    /// <summary>Opens a chest with gems that was found on the chart.</summary>
    ChestOfGems = 2,

    /// <summary>Pays for a parcel in the market.</summary>
    Parcel = 3,

    /// <summary>Makes the heroes' blows stronger in the next battle.</summary>
    StrongerBlows = 4,

    /// <summary>Brings another task in place of one that is done.</summary>
    NewTask = 5,

    /// <summary>Opens a chest with coins that was found on the chart.</summary>
    ChestOfCoins = 6,

    /// <summary>Doubles what a battle has brought.</summary>
    DoubleSpoils = 8,

    /// <summary>Cheers all heroes up.</summary>
    Cheer = 10,

    /// <summary>Triples the harvest.</summary>
    TripleHarvest = 11,

    Bread = 12,

    /// <summary>Stands for a battle, once no more can be skipped today.</summary>
    SkippedBattle = 13,
}

/// <summary>What a film brings.</summary>
public enum FilmGift
{
    /// <summary>What the row of <see cref="ProduceInfo"/> holds that the film names.</summary>
    Parcel = 1,

    /// <summary>So many per mille more damage in the next battle.</summary>
    Attack,

    NewTask,

    /// <summary>So many times what a battle has brought.</summary>
    MoreSpoils,

    /// <summary>So much morale for everybody.</summary>
    Morale,

    /// <summary>So many times the villages' coins.</summary>
    MoreCoins,

    /// <summary>What a victory would bring.</summary>
    SkippedBattle,
}

/// <summary>A film that can be watched for a gift.</summary>
public sealed class AdInfoItem : TableRow
{
    public int AdId;
    public int PlatformId;
    public int ChannelId;
    public string PlacementId = "";
    public FilmGift RewardType;
    public List<int> RewardParams = [];
    public int MaxTimes;                   // a day; 0 is without limit
    public int CD;                         // seconds until the next
    public int Available;
    public List<int> RequestTiming = [];   // AdRequestTiming: when to get the next film ready
    public List<int> RequestParams = [];
}

public sealed class AdInfo : ConfigTable<AdInfo, AdInfoItem>
{
    public AdInfoItem? Find(Film film) => Find((int)film);
}
