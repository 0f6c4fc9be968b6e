using SkiaSharp;

namespace Engine;

/// <summary>How heavy letters are.</summary>
public enum FontWeight { SemiBold = 600, Bold = 700, Black = 900 }

/// <summary>
/// The fonts in the order in which they are asked for a letter. Those that come with the game, in <c>content/fonts</c>, stand in for
/// the machine's.
/// </summary>
public static class Fonts
{
    static readonly string[] usual =
        ["Vollkorn", "Noto Serif", "Noto Naskh Arabic", "Noto Serif Thai",
            "Noto Serif CJK *", "Noto Sans CJK *", "Georgia", "Times New Roman", "serif"];

    static readonly FontFolder own = new("fonts");
    static readonly Dictionary<(string Family, int Weight), FontFace?> faces = [];
    static readonly Dictionary<(FontWeight, string Region), FontChain> chains = [];

    /// <summary>
    /// The language of the game, such as "ja" or "zh-Hant": Chinese, Japanese and Korean draw the same letters in their own ways.
    /// </summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    } = "en";

    /// <summary>Grows when texts have to be shaped anew.</summary>
    internal static int Version { get; private set; }

    /// <summary>The font families, asked from first to last for a letter; a star in a name stands for the region.</summary>
    internal static string[] Families
    {
        get;
        set
        {
            field = value;
            chains.Clear();
            Changed();
        }
    } = usual;

    static void Changed()
    {
        Version++;
        Text.RefreshAll();
    }

    internal static FontChain Chain(FontWeight weight, string region)
    {
        if (chains.TryGetValue((weight, region), out var chain)) return chain;
        return chains[(weight, region)] = new(weight, region, Families);
    }

    /// <summary>The region whose forms of the shared letters to use: that of the text's own script, else that of the language.</summary>
    internal static string RegionOf(ReadOnlySpan<char> text)
    {
        if (text.IndexOfAnyInRange('\u3041', '\u30FF') >= 0) return "JP";
        if (text.IndexOfAnyInRange('\uAC00', '\uD7A3') >= 0) return "KR";
        return Language switch
        {
            "ja" => "JP",
            "ko" => "KR",
            "zh-Hant" or "zh-TW" or "zh-HK" => "TC",
            _ => "SC",
        };
    }

    internal static FontFace? Face(string family, FontWeight weight)
    {
        if (faces.TryGetValue((family, (int)weight), out var face)) return face;
        var typeface = own.Find(family, weight) ?? SKFontManager.Default.MatchFamily(family, Style(weight));
        return faces[(family, (int)weight)] = typeface is null ? null : new(typeface);
    }

    /// <summary>A font of the system with a letter that none of the families knows; null if there is none.</summary>
    internal static FontFace? SystemFace(int codePoint, FontWeight weight)
    {
        var found = SKFontManager.Default.MatchCharacter("serif", Style(weight), [Language], codePoint);
        return found is null ? null : Face(found.FamilyName, weight) ?? new(found);
    }

    internal static FontFace LastResort => field ??= Default();

    static FontFace Default()
    {
        Log.Error("There is none of the fonts that the game knows, so its texts may not be seen. Noto Serif would do.");
        return new(SKTypeface.Default);
    }

    static SKFontStyle Style(FontWeight weight) => new((int)weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
}
