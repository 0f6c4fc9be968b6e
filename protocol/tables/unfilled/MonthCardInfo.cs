namespace Proto;

/// <summary>A card that gives something every day.</summary>
public sealed class MonthCardInfoItem : TableRow
{
    public List<int> DailyReward = [];
    public List<int> Privilege = [];
    public int Enable;
    public string CardName = "";
    public string Desc1 = "";
    public string Desc2 = "";
    public string DailyRewardStr = "";
    public string effect_name = "";
    public string cell_bg = "";
    public string cell_big_icon = "";
    public string cell_small_icon = "";
    public string btn = "";
    public List<int> extra_reward_Privilege = [];
}

public sealed class MonthCardInfo : ConfigTable<MonthCardInfo, MonthCardInfoItem>;
