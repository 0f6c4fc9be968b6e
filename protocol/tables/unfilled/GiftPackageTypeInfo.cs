namespace Proto;

/// <summary>A kind of bundle.</summary>
public sealed class GiftPackageTypeInfoItem : TableRow
{
    public List<int> type = [];
    public string tag_key = "";
    public string tag_bg = "";
    public string time_key = "";
    public string title_key = "";
    public string title_bg = "";
    public int sort;
    public int cycle;
    public int hot;
    public int fixed_show;
    public int tag_atlas;
}

public sealed class GiftPackageTypeInfo : ConfigTable<GiftPackageTypeInfo, GiftPackageTypeInfoItem>;
