namespace Proto;

/// <summary>A row of a table. Its public fields are the columns, named as in the file.</summary>
public abstract class TableRow
{
    public string id = "";

    /// <summary>The ids of nearly all rows are numbers.</summary>
    public int number => TableValueReader.ToInt(id);
}
