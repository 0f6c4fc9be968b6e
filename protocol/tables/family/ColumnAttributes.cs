namespace Proto;

/// <summary>Says in which table the numbers of a column are rows.</summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class LinkAttribute : Attribute
{
    /// <summary>Pairs of a table's name and a row's number in it.</summary>
    internal abstract IEnumerable<(string Table, int Row)> Of(object value);

    /// <summary>All numbers of a column, however deep its lists.</summary>
    protected static IEnumerable<int> Numbers(object value) => value switch
    {
        int number => [number],
        List<int> numbers => numbers,
        List<IntegerList?> lists => lists.SelectMany(list => list?.list ?? []),
        _ => [],
    };
}

/// <summary>Each number of the column is a row of one table.</summary>
public sealed class RowOfAttribute<TTable> : LinkAttribute where TTable : Iproto
{
    internal override IEnumerable<(string, int)> Of(object value) => Numbers(value).Select(row => (typeof(TTable).Name, row));
}

/// <summary>The column holds prices or gifts: [kind, id, amount …], where the kind says what the id is a number of.</summary>
public sealed class ThingsAttribute : LinkAttribute
{
    internal override IEnumerable<(string, int)> Of(object value)
    {
        foreach (var thing in value as List<IntegerList?> ?? [IntegerList.WrapIntegerList((List<int>)value)])
            if (thing is { list: [var kind, var id, ..] } && Table(kind) is { } table) yield return (table, id);
    }

    static string? Table(int kind) => kind switch { 1 => nameof(ResourcesInfo), 2 => nameof(ItemInfo), 4 => nameof(HeroInfo), _ => null };
}

/// <summary>The column names texts, which are written in <c>content/texts</c>.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TermAttribute : Attribute;

/// <summary>The column names pictures.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PictureAttribute : Attribute;
