using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>Whole numbers, numbers and texts by name that outlive the program. Any thread may use them.</summary>
/// <remarks>
/// Every change is on its way to the disk at once, in the background. The file is always
/// a whole one: the new one takes the place of the old one when it is complete.
/// </remarks>
public static class Settings
{
    static readonly Lazy<JsonSerializerOptions> format =
        new(() => new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
    static readonly Lock gate = new();
    static readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);
    static string? file;
    // the file's bytes. They are only parsed when somebody asks for a value, so that the start does not wait for it
    static byte[]? unread;
    static bool changed, writing;
    static Task writer = Task.CompletedTask;

    static Settings() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Flush();

    /// <summary>Reads a file and keeps the settings there from now on. Without one they are empty and live in memory only.</summary>
    public static void Open(string? path)
    {
        Flush();
        lock (gate)
        {
            values.Clear();
            unread = null;
            file = path;
            try { if (File.Exists(path)) unread = File.ReadAllBytes(path); }
            catch (Exception e) { SetAside(path!, e.Message); }
        }
    }

    /// <summary>Reads the file again, since another program has written there.</summary>
    public static void ReadAgain()
    {
        if (file is not null) Open(file);
    }

    /// <summary>The values. Only for code that holds the gate.</summary>
    static SortedDictionary<string, object> Values
    {
        get
        {
            if (unread is { } content)
            {
                unread = null;
                Read(content);
            }
            return values;
        }
    }

    public static bool Has(string key) => Find(key) is not null;

    public static int GetInt(string key, int otherwise = 0) => Find(key) is int value ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) => Find(key) switch
    {
        float value => value,
        int whole => whole,   // a number such as 2.0 is stored as 2
        _ => otherwise,
    };

    public static string GetText(string key, string otherwise = "") => Find(key) as string ?? otherwise;

    public static void Set(string key, int value) => Store(key, value);

    public static void Set(string key, float value) =>
        Store(key, float.IsFinite(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), $"{key} can't be {value}"));

    public static void Set(string key, string value) => Store(key, value);

    public static void Delete(string key)
    {
        lock (gate)
            if (Values.Remove(key)) Save();
    }

    /// <summary>Waits until everything is on the disk.</summary>
    public static void Flush()
    {
        Task last;
        lock (gate) last = writer;
        last.Wait();
    }

    static object? Find(string key)
    {
        lock (gate) return Values.GetValueOrDefault(key);
    }

    static void Store(string key, object value)
    {
        lock (gate)
        {
            if (value.Equals(Values.GetValueOrDefault(key))) return;
            Values[key] = value;
            Save();
        }
    }

    static void Save()
    {
        if (file is null) return;
        changed = true;
        if (writing) return;
        writing = true;
        writer = Task.Run(WriteChanges);
    }

    static void WriteChanges()
    {
        while (true)
        {
            byte[] content;
            string path;
            lock (gate)
            {
                if (!changed)
                {
                    writing = false;
                    return;
                }
                changed = false;
                path = file!;
                content = JsonSerializer.SerializeToUtf8Bytes(Values, format.Value);
            }
            try { WholeFile.Write(path, content); }
            catch (Exception e) { Log.Error($"Can't write {path}: {e.Message}"); }
        }
    }

    static void Read(byte[] content)
    {
        try
        {
            using var document = JsonDocument.Parse(content);
            foreach (var entry in document.RootElement.EnumerateObject())
                if (ValueOf(entry.Value) is { } value) values[entry.Name] = value;
                else Log.Error($"In the settings {entry.Name} is neither a text nor a number. All others hold");
        }
        catch (Exception e) { SetAside(file!, e.Message); }
    }

    static object? ValueOf(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.String => element.GetString(),
        JsonValueKind.Number when element.TryGetInt32(out var whole) => whole,
        JsonValueKind.Number when element.GetSingle() is var number && float.IsFinite(number) => number,
        _ => null,
    };

    /// <summary>A file that can't be read is never written over.</summary>
    static void SetAside(string path, string reason)
    {
        try
        {
            var kept = WholeFile.SetAside(path);
            Log.Error($"Can't read the settings in {path}: {reason} The file is kept as {kept}");
        }
        catch (Exception e)
        {
            file = null;
            Log.Error($"Can't read the settings in {path}: {reason} "
                + $"Those of this run are not stored, since the file can't be moved: {e.Message}");
        }
    }
}
