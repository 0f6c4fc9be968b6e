namespace Proto;

/// <summary>A language of the game.</summary>
public sealed class LanguageSettingInfoItem : TableRow
{
    public string Name = "";   // as its speakers call it
    public int Order;
    public int IsOpen;         // 1: it can be chosen
    public string LanguageKey = "";
}

public sealed class LanguageSettingInfo : ConfigTable<LanguageSettingInfo, LanguageSettingInfoItem>;
