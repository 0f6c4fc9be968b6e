namespace Proto;

/// <summary>What all tables have in common, whatever their rows.</summary>
public interface Iproto
{
    /// <summary>Takes the text of a table and reads it at first use.</summary>
    bool LoadFromJson(string jsonObjects);

    bool LoadLanDataFromJson(string jsonObjects);

    string getTxtName();

    /// <summary>Makes rows of the text, unless that is done.</summary>
    /// <exception cref="InvalidDataException">Some row is broken; it says which one.</exception>
    void lazy_load();

    bool checkSupportLan(int lan);

    void resetInstance();

    bool HasRow(string key);

    /// <summary>All texts in the columns with a certain mark.</summary>
    IEnumerable<string> Marked<TMark>() where TMark : Attribute;

    /// <summary>Numbers in this table's rows that name rows which other tables don't have.</summary>
    IEnumerable<string> BrokenLinks();
}
