using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Whether a line may end before a character.</summary>
enum Break : byte
{
    /// <summary>The character is one with the one before it.</summary>
    Never,
    /// <summary>Only where a word is wider than the whole line.</summary>
    Forced,
    Allowed,
    Must,
}

/// <summary>Where lines may break, by the habits of each script.</summary>
static class LineBreaks
{
    /// <summary>Fills in for each character whether a line may end before it.</summary>
    public static void Find(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        breaks.Clear();
        MarkClusters(text, breaks);

        CharacterInfo last = default, lastButOne = default;   // the last two characters, not counting blanks and marks
        var blanks = false;
        var lastLetter = 0;
        for (var i = 0; i < text.Length;)
        {
            Rune.DecodeFromUtf16(text[i..], out var rune, out var length);
            var info = CharacterInfo.Of(rune.Value);
            if (i > 0 && IsNewline(text[i - 1]) && !(text[i - 1] == '\r' && text[i] == '\n'))
            {
                breaks[i] = Break.Must;
                last = lastButOne = default;
            }
            else if (last.Break != BreakClass.None && breaks[i] == Break.Forced && Allows(lastButOne, last, blanks, info)
                && !AreOneWord(lastLetter, rune.Value))
                breaks[i] = Break.Allowed;

            if (info.Break is BreakClass.Blank or BreakClass.Newline) blanks = true;
            else if (info.Break != BreakClass.Mark)
            {
                lastButOne = blanks ? default : last;
                last = info;
                lastLetter = rune.Value;
                blanks = false;
            }
            i += length;
        }
        ThaiWords.Mark(text, breaks);
    }

    /// <summary>In Japanese, foreign words are written in katakana, and the end of a word in hiragana behind its Chinese letters.</summary>
    static bool AreOneWord(int before, int after) =>
        IsKatakana(before) && IsKatakana(after) || before is >= 0x4E00 and <= 0x9FFF or '々' && after is >= 0x3041 and <= 0x309F;

    static bool IsKatakana(int letter) => letter is >= 0x30A1 and <= 0x30FF;

    /// <summary>Marks stay with their letters, whatever the other rules say.</summary>
    static void MarkClusters(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        for (var i = 0; i < text.Length; i += StringInfo.GetNextTextElementLength(text[i..])) breaks[i] = Break.Forced;
    }

    static bool IsNewline(char c) => CharacterInfo.Of(c).Break == BreakClass.Newline;

    static bool Allows(CharacterInfo beforeThat, CharacterInfo before, bool blanks, CharacterInfo after)
    {
        switch (after.Break)
        {
            // No line begins with a closing character, also not after a blank: French sets one before "!" and inside « ».
            case BreakClass.Blank or BreakClass.Newline or BreakClass.Mark or BreakClass.Glue or BreakClass.Gap or BreakClass.Close:
                return false;
            case BreakClass.Follower or BreakClass.Suffix or BreakClass.Slash or BreakClass.SoftHyphen
                or BreakClass.Hyphen or BreakClass.Dash when !blanks:
                return false;
        }
        if (before.Break == BreakClass.Open) return false;
        if (blanks) return before.Break != BreakClass.Digit || after.Break is not (BreakClass.Prefix or BreakClass.Suffix);   // "10 €"
        return before.Break switch
        {
            BreakClass.Gap or BreakClass.SoftHyphen => true,
            BreakClass.Glue or BreakClass.Prefix => false,
            // Lines break in "well-known" and "and/or", but neither in "-5" nor in "3/7".
            BreakClass.Hyphen or BreakClass.Slash => after.Break == BreakClass.Letter
                && beforeThat.Break is BreakClass.Letter or BreakClass.Digit,
            BreakClass.Dash or BreakClass.LongDash when after.Break == BreakClass.Letter => beforeThat.Break == BreakClass.Letter,
            BreakClass.LongDash when after.Break == BreakClass.LongDash => false,
            _ => before.IsWide || after.IsWide,
        };
    }
}
