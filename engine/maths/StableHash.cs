namespace Engine;

/// <summary>A hash of a text that is the same on every run and machine.</summary>
public static class StableHash
{
    public static int Of(ReadOnlySpan<char> text)
    {
        var hash = 2166136261u;
        foreach (var letter in text)
        {
            hash = (hash ^ (letter & 0xFFu)) * 16777619;
            hash = (hash ^ (uint)(letter >> 8)) * 16777619;
        }
        return (int)hash;
    }
}
