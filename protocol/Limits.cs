namespace Varnhold.Skerrywar.Protocol;

/// <summary>How much there can be of something, where no table says it.</summary>
public static class Limits
{
    /// <summary>After so many letters a new one takes the place of the oldest that has been read.</summary>
    public const int mostLetters = 200;

    /// <summary>The first days bring a gift each.</summary>
    public const int giftDays = 7;
}
