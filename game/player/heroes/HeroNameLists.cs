namespace Varnhold.Skerrywar;

/// <summary>Names for heroes whom no table knows, as terms.</summary>
public static class HeroNameLists
{
    public static readonly string[] maleNames = LocalizationHelpers.TermsIn("HERO_NAMES/MALE"),
        femaleNames = LocalizationHelpers.TermsIn("HERO_NAMES/FEMALE");
}
