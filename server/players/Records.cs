namespace Varnhold.Skerrywar.Server;

static class Records
{
    /// <summary>The record with this number, made if there is none yet.</summary>
    public static T GetOrAdd<T>(this SortedDictionary<int, T> records, int number) where T : new()
    {
        if (!records.TryGetValue(number, out var record)) records[number] = record = new T();
        return record;
    }
}
