namespace Proto;

/// <summary>A bundle that is offered for a time.</summary>
public sealed class PushGiftPackageInfoItem : TableRow
{
    public int GiftPackageId;
    public int RechargeId;
    public int Duration;
    public int CD;
    public int Trigger;
    public int CDType;
    public List<int> Conditions = [];
    public int Priority;
    public string mat_path = "";
    public List<int> pos_scale = [];
    public int ori_price;
    public string title = "";
    public string des = "";
    public string icon = "";
    public int CDType2;
    public List<int> pos_scale_ios = [];
}

public sealed class PushGiftPackageInfo : ConfigTable<PushGiftPackageInfo, PushGiftPackageInfoItem>;
