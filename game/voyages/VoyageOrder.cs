using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>What the command line says about voyages over generated islands: "voyage" goes on, "voyage 2 SEED" begins one.</summary>
/// <param name="difficulty">From 1 to 4; none to go on.</param>
/// <param name="seed">None for a map that nobody has seen.</param>
public readonly record struct VoyageOrder(CampaignDifficulty difficulty, int? seed)
{
    /// <summary>Words that may follow and have nothing to do with the voyage, as have all that begin with two dashes.</summary>
    static readonly string[] others = ["film", "attract", "noautopause"];

    /// <param name="words">What follows the word itself.</param>
    /// <returns>Nothing if there is no such voyage, or if the words make no sense.</returns>
    public static VoyageOrder? Read(ReadOnlySpan<string> words)
    {
        if (words is [] || IsOther(words[0])) return new VoyageOrder();
        if (Number(words[0]) is not (>= (int)CampaignDifficulty.Easy and <= (int)CampaignDifficulty.VeryHard and var difficulty)) return null;
        if (words is [_] || IsOther(words[1])) return new((CampaignDifficulty)difficulty, null);
        return Number(words[1]) is { } seed ? new((CampaignDifficulty)difficulty, seed) : null;
    }

    static bool IsOther(string word) =>
        word.StartsWith("--", StringComparison.Ordinal) || others.Contains(word, StringComparer.OrdinalIgnoreCase);

    /// <summary>A whole number, or one as the chart shows it: 0x and up to eight digits, with brackets or without.</summary>
    static int? Number(string word)
    {
        var text = word.Trim('[', ']');
        return int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number
            : text.StartsWith("0x", StringComparison.OrdinalIgnoreCase)
                && int.TryParse(text.AsSpan(2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out number) ? number
            : null;
    }
}
