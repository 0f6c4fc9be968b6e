namespace Varnhold.Skerrywar;

/// <summary>Names for islands, as terms: those that one island has, and those that fit any.</summary>
public static class IslandNameLists
{
    public static readonly string[] islandNames = LocalizationHelpers.TermsIn("ISLAND_NAMES"),
        genericIslandNames = LocalizationHelpers.TermsIn("ISLAND_NAMES/GENERIC");
}
