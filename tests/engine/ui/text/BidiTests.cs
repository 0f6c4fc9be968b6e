/*
 * Checks the levels that Bidi gives to mixed left-to-right and right-to-left text, by turning them
 * into the order in which the letters are seen. Hebrew puts real Hebrew letters in place of
 * capitals, Resolve fills in one level for each character, and Seen reorders the readable text by
 * those levels. This works because all three keep the same length and indices.
 */
using System.Text;

namespace Tests.Engine.Interface;

public sealed class BidiTests
{
    /// <summary>
    /// Capitals stand for Hebrew letters, digits after an underscore for Arabic ones; what is seen is read from left to right.
    /// </summary>
    [Theory]
    [InlineData(TextDirection.ByContent, "car is THE CAR in hebrew", "car is RAC EHT in hebrew")]
    [InlineData(TextDirection.ByContent, "THE CAR is english", "is english RAC EHT")]
    [InlineData(TextDirection.LeftToRight, "THE CAR is english", "RAC EHT is english")]
    [InlineData(TextDirection.ByContent, "he said \"IT IS 123, 456, OK\".", "he said \"KO ,456 ,123 SI TI\".")]
    [InlineData(TextDirection.ByContent, "SHIPS: 1,240 (of viking)!", "!(of viking) 1,240 :SPIHS")]
    [InlineData(TextDirection.RightToLeft, "viking", "viking")]
    [InlineData(TextDirection.RightToLeft, "5 HOUSES, 10%", "10% ,SESUOH 5")]
    [InlineData(TextDirection.ByContent, "WIN [the (BIG) one] NOW", "WON [one (GIB) the] NIW")]
    [InlineData(TextDirection.ByContent, "123", "123")]
    public void Letters_are_seen_in_the_order_of_their_scripts(TextDirection direction, string written, string seen)
    {
        var text = Hebrew(written);
        var levels = new byte[text.Length];
        new Bidi().Resolve(text, direction, levels);
        Assert.Equal(seen, Seen(written, levels));
    }

    /// <summary>
    /// The 26 capitals fall on consecutive Hebrew code points, one char for one char.
    /// </summary>
    static string Hebrew(string written) => string.Concat(written.Select(c => char.IsAsciiLetterUpper(c) ? (char)('א' + c - 'A') : c));

    /// <summary>Turns round every run of letters at or above each odd level, the highest first.</summary>
    static string Seen(string written, byte[] levels)
    {
        var order = Enumerable.Range(0, written.Length).ToArray();
        // In "THE CAR is english" the capitals have level 1 and the rest level 2. Level 2 turns
        // round "is english", then level 1 turns round everything, which sets those words right
        // again and puts them first. The text must not be empty, as Max would throw.
        for (var level = levels.Max(); level > 0; level--)
        {
            for (int i = 0, end; i < order.Length; i = end + 1)
            {
                end = i;
                while (end < order.Length && levels[order[end]] >= level) end++;
                Array.Reverse(order, i, end - i);
            }
        }
        var seen = new StringBuilder();
        // Brackets at odd levels are swapped for their partners, as they are drawn facing the
        // other way.
        foreach (var i in order) seen.Append(levels[i] % 2 == 0 ? written[i] : Mirrored(written[i]));
        return seen.ToString();
    }

    static char Mirrored(char c) => "()[]".IndexOf(c) is var at and >= 0 ? ")(]["[at] : c;
}
