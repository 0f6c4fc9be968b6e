namespace Proto;

/// <summary>A gift of the first days.</summary>
public sealed class OpenServerGiftInfoItem : TableRow
{
    public int type;
    public int sort;
    public string name_key = "";
    public string bg = "";
    public int activity_id;
}

public sealed class OpenServerGiftInfo : ConfigTable<OpenServerGiftInfo, OpenServerGiftInfoItem>;
