namespace Varnhold.Skerrywar;

/// <summary>Values by key, all under one headline of a configuration file.</summary>
public sealed class ConfigSection
{
    readonly OrderedDictionary<string, string> values = [];

    /// <summary>The value of a key; empty when there is no such key.</summary>
    public string Get(string key) => values.GetValueOrDefault(key, "");

    public void Set(string key, string value) => values[key] = value;

    public string[] SectionValues() => [.. values.Values];

    public void ForEach(Action<string, string> handler)
    {
        foreach (var (key, value) in values) handler(key, value);
    }
}
