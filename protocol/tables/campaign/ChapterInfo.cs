namespace Proto;

/// <summary>A chapter of the campaign. Its number is the row's.</summary>
public sealed class ChapterInfoItem : TableRow
{
    [Term] public string name = "";
    [Picture] public string tupian = "";      // its picture in the list of chapters
    public List<IntegerList?> dectore = [];   // copied into the player's chapter
    public string MaskColor = "";             // hexadecimal: what the campaign map lies on
    public int UnlockNeedStars;               // stars that open it
}

public sealed class ChapterInfo : ConfigTable<ChapterInfo, ChapterInfoItem>;
