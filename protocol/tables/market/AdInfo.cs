namespace Proto;

/// <summary>A place where a film can be watched for a gift.</summary>
public sealed class AdInfoItem : TableRow
{
    public int AdId;
    public int PlatformId;
    public int ChannelId;
    public string PlacementId = "";
    public int RewardType;   // 1 parcel, 2 attack, 3 new task, 4 more of a reward, 5 mood, 6 more of the villages' coins, 7 skipped battle
    public List<int> RewardParams = [];
    public int MaxTimes;                   // a day; 0 is without limit
    public int CD;                         // seconds until the next
    public int Available;
    public List<int> RequestTiming = [];   // AdRequestTiming: when to get the next film ready
    public List<int> RequestParams = [];
}

public sealed class AdInfo : ConfigTable<AdInfo, AdInfoItem>;
