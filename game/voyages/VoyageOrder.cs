using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>What the command line says about voyages over generated islands: "voyage" goes on, "voyage 2 SEED" begins one.</summary>
/// <param name="difficulty">From 1 to 4; none to go on.</param>
/// <param name="seed">None for a map that nobody has seen.</param>
public readonly record struct VoyageOrder(CampaignDifficulty difficulty, int? seed)
{
    /// <param name="words">What follows the word itself.</param>
    /// <returns>Nothing if there is no such voyage.</returns>
    public static VoyageOrder? Read(ReadOnlySpan<string> words)
    {
        if (words is [] || Number(words[0]) is not { } difficulty) return new VoyageOrder();
        if (difficulty is < (int)CampaignDifficulty.Easy or > (int)CampaignDifficulty.VeryHard) return null;
        return new((CampaignDifficulty)difficulty, words is [_, var seed, ..] ? Number(seed) : null);
    }

    /// <summary>A whole number, or one as the chart shows it: 0x and up to eight digits.</summary>
    static int? Number(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number
        : text.StartsWith("0x", StringComparison.OrdinalIgnoreCase)
            && int.TryParse(text.AsSpan(2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out number) ? number
        : null;
}
