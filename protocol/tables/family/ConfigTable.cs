using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Proto;

/// <summary>
/// One table of the game's numbers, in <c>content/tables</c>: a JSON object whose members are the rows and their names the rows' ids.
/// Rows are made when the table is first used. From then on it is only read, from any thread.
/// </summary>
public abstract class ConfigTable<TTable, TRow> : Iproto where TTable : ConfigTable<TTable, TRow> where TRow : TableRow, new()
{
    public delegate void ItemCallback(TRow row);

    static readonly FieldInfo[] columns =
        typeof(TRow).GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly);

    static TTable? m_instance;

    readonly Lock reading = new();
    volatile bool isInit, isInitLan;
    string jsonData = "", lanData = "";
    int MaxItemKey;

    /// <summary>The rows by their ids.</summary>
    public Dictionary<string, TRow> table = [];

    /// <summary>The rows in the order of the file.</summary>
    public List<TRow> _table = [];

    /// <exception cref="InvalidOperationException">It isn't loaded.</exception>
    public static TTable Instance
    {
        get
        {
            var instance = m_instance ??= TablesConfig.getTable(getClassName()) as TTable
                ?? throw new InvalidOperationException($"The table {getClassName()} is not loaded");
            instance.lazy_load();
            return instance;
        }
    }

    public static string getClassName() => typeof(TTable).Name;

    public string getTxtName() => getClassName() + ".txt";

    public int Count => _table.Count;

    public void resetInstance() => m_instance = null;

    public bool LoadFromJson(string jsonObjects)
    {
        (jsonData, lanData) = (jsonObjects, "");
        isInit = isInitLan = false;
        return true;
    }

    public void lazy_load()
    {
        if (isInit && isInitLan) return;
        lock (reading)
        {
            if (!isInit)
            {
                var rows = ReadRows();
                (_table, table) = (rows, rows.ToDictionary(row => row.id));
                jsonData = "";
                isInit = true;
            }
            if (!isInitLan) loadLanData();
        }
    }

    List<TRow> ReadRows()
    {
        OrderedDictionary<string, object?> members;
        try { members = TableValueReader.ParseTableObject(jsonData) ?? throw new FormatException("The text is empty"); }
        catch (Exception e) when (e is JsonException or FormatException) { throw Broken(e.Message); }

        var rows = new List<TRow>(members.Count);
        foreach (var (id, value) in members)
        {
            var cells = value as OrderedDictionary<string, object?> ?? throw Broken($"row {id} is no object");
            var row = new TRow { id = id };
            foreach (var column in columns)
            {
                if (!cells.TryGetValue(column.Name, out var cell)) throw Broken($"row {id} lacks the column {column.Name}");
                try { column.SetValue(row, Convert(cell, column.FieldType)); }
                catch (FormatException e) { throw Broken($"row {id}, column {column.Name}: {e.Message}"); }
            }
            rows.Add(row);
        }
        return rows;
    }

    static object Convert(object? cell, Type type) =>
        type == typeof(int) ? TableValueReader.ToInt(cell)
        : type == typeof(string) ? TableValueReader.ToText(cell)
        : type.IsEnum ? Enum.ToObject(type, TableValueReader.ToInt(cell))
        : type == typeof(List<int>) ? TableValueReader.ToIntList(cell)
        : type == typeof(List<string>) ? TableValueReader.ToTextList(cell)
        : type == typeof(List<IntegerList?>) ? TableValueReader.ToIntListList(cell)
        : throw new NotSupportedException($"No column can be a {type}");

    static InvalidDataException Broken(string what) => new($"{TablesConfig.PathOf(getClassName())}: {what}");

    public IEnumerable<string> BrokenLinks() =>
        from column in columns
        from link in column.GetCustomAttributes<LinkAttribute>()
        from row in _table
        from target in link.Of(column.GetValue(row)!)
        where !TablesConfig.HasRow(target.Table, target.Row)
        select Broken($"row {row.id}, column {column.Name} names row {target.Row} of {target.Table}, which is missing").Message;

    public IEnumerable<string> Marked<TMark>() where TMark : Attribute =>
        from column in columns
        where column.IsDefined(typeof(TMark))
        from row in _table
        from text in column.GetValue(row) as List<string> ?? [(string)column.GetValue(row)!]
        where text.Length > 0
        select text;

    public bool HasRow(string key) => table.ContainsKey(key);

    /// <summary>The row with this id, or null.</summary>
    public TRow? Find(string? key)
    {
        if (string.IsNullOrEmpty(key)) return null;
        ToDictionary();
        return table.GetValueOrDefault(key);
    }

    public TRow? Find(int key) => Find(key.ToString(CultureInfo.InvariantCulture));

    public TRow? First() => _table.FirstOrDefault();

    public TRow? Last() => _table.LastOrDefault();

    public void ListItem(ItemCallback call)
    {
        foreach (var row in _table) call(row);
    }

    // Editing. Games never do it, tools may.

    public TRow AddNew()
    {
        var row = new TRow { id = GetNewKey() };
        Add(row);
        MaxItemKey++;
        return row;
    }

    public void Del(string? key)
    {
        if (string.IsNullOrEmpty(key) || !table.Remove(key, out var row)) return;
        _table.Remove(row);
    }

    string GetNewKey() => (MaxItemKey + 1).ToString(CultureInfo.InvariantCulture);

    void Add(TRow item)
    {
        table[item.id] = item;
        _table.Add(item);
    }

    /// <summary>Brings the index up to date after a new row took the id of an old one.</summary>
    public void ToDictionary()
    {
        if (table.Count == _table.Count) return;
        table.Clear();
        foreach (var row in _table)
        {
            table[row.id] = row;
            HitMax(row.id);
        }
    }

    void HitMax(string id)
    {
        if (int.TryParse(id, CultureInfo.InvariantCulture, out var key)) MaxItemKey = Math.Max(MaxItemKey, key);
    }

    // Words of a table in other languages. No column holds any: the tables name texts, and those are translated.

    public bool checkSupportLan(int lan) => false;

    public bool LoadLanDataFromJson(string jsonLanData)
    {
        (isInitLan, lanData) = (false, jsonLanData);
        return true;
    }

    public void loadLanData()
    {
        _ = TableValueReader.ParseTableObject(lanData);
        isInitLan = true;
    }

    public void process_ar() { }
}
