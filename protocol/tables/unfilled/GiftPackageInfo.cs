namespace Proto;

/// <summary>A bundle sold for money.</summary>
public sealed class GiftPackageInfoItem : TableRow
{
    public int RechargeId;
    public string Desc = "";
    public string Bg = "";
    public string Icon = "";
    public string RechargeBg = "";
    public List<int> CurrencyColor = [];
    public string WorthContent = "";
    public int PackageType;
}

public sealed class GiftPackageInfo : ConfigTable<GiftPackageInfo, GiftPackageInfoItem>;
