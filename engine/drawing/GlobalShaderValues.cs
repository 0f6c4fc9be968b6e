namespace Engine;

/// <summary>The values and keywords that hold for everything that is drawn.</summary>
public sealed class GlobalShaderValues : ShaderValues
{
    readonly SortedSet<string> keywords = new(StringComparer.Ordinal);

    internal IReadOnlySet<string> Keywords => keywords;

    internal int KeywordsVersion { get; private set; }

    public bool IsOn(string keyword) => keywords.Contains(keyword);

    public void Switch(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) KeywordsVersion++;
    }

    internal void Reset()
    {
        ClearValues();
        keywords.Clear();
        KeywordsVersion++;
    }
}
