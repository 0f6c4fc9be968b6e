using System.Text;

namespace Engine;

/// <summary>Finds the font for each letter, opening one only when those before it lack something.</summary>
sealed class FontChain(FontWeight weight, string region, string[] families)
{
    readonly Dictionary<int, FontFace> found = [];

    /// <summary>The font that decides on the height of lines, whatever letters they hold.</summary>
    public FontFace First => field ??= Faces().FirstOrDefault() ?? Fonts.LastResort;

    public FontFace For(int codePoint) => found.TryGetValue(codePoint, out var face) ? face : found[codePoint] = Find(codePoint);

    FontFace Find(int codePoint) => Faces().FirstOrDefault(f => f.Has(codePoint)) ?? Fonts.SystemFace(codePoint, weight) ?? First;

    /// <summary>The first font that has a letter with all its marks.</summary>
    public FontFace For(ReadOnlySpan<char> cluster)
    {
        Rune.DecodeFromUtf16(cluster, out var letter, out var length);
        var face = For(letter.Value);
        var marks = cluster[length..];
        if (marks.IsEmpty || HasAll(face, marks)) return face;
        foreach (var other in Faces())
            if (other.Has(letter.Value) && HasAll(other, marks)) return other;
        return face;
    }

    static bool HasAll(FontFace face, ReadOnlySpan<char> marks)
    {
        foreach (var mark in marks.EnumerateRunes())
            if (CharacterInfo.Of(mark.Value).IsVisible && !face.Has(mark.Value)) return false;
        return true;
    }

    IEnumerable<FontFace> Faces() => families.Select(f => Fonts.Face(f.Replace("*", region), weight)).OfType<FontFace>();
}
