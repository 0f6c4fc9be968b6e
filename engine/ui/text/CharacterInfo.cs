/*
 * Sorts characters by how they behave in a line: their script, their part in two-way text, whether
 * a line may break at them, whether they are wide and whether they leave ink. Of answers from a
 * shared static table that is filled a page of 256 characters at a time, when one of them is first
 * asked for. Make works out an entry from the Unicode category, the HarfBuzz script and the ranges
 * written out below. BidiOf and BreakOf both go from single characters to categories to whole
 * blocks, and the first match wins, so the order of their cases is part of the rules.
 */
using System.Globalization;
using HarfBuzzSharp;

namespace Engine;

/// <summary>How a character takes part in the order of a line, as Unicode names it.</summary>
enum BidiClass : byte
{
    Left, Right, Arabic,
    /// <summary>
    /// Bidi turns a sign, end or comma into part of a number where it stands beside digits, as in
    /// 1+2, 50% or 1,5; elsewhere it becomes neutral.
    /// </summary>
    Number, ArabicNumber, NumberSign, NumberEnd, NumberComma,
    /// <summary>
    /// Bidi leaves Ignored characters out and gives them the level of the one before. Blank and
    /// Separator end up as Neutral there.
    /// </summary>
    Mark, Ignored, Blank, Separator, Neutral,
}

/// <summary>What a character allows a line to do before and after it.</summary>
enum BreakClass : byte
{
    /// <summary>
    /// None is the zero value, and BreakOf gives it to no character.
    /// </summary>
    None, Letter, Digit, Blank, Newline,
    /// <summary>Belongs to the character before it.</summary>
    Mark,
    /// <summary>Holds its neighbours together.</summary>
    Glue,
    /// <summary>A break without a blank.</summary>
    Gap,
    Open, Close,
    /// <summary>Never first in a line, but free after a blank: small kana, repeat marks, full stops.</summary>
    Follower,
    Hyphen, SoftHyphen, Dash, Slash,
    Prefix, Suffix,
    /// <summary>Written without blanks, and any character may begin a line.</summary>
    Ideograph,
    /// <summary>The long dash. Chinese writes two, which stay together.</summary>
    LongDash,
    Thai,
}

/// <summary>What typesetting needs to know of a character.</summary>
/// <param name="HasNoScript">Used with every script: blanks, digits, most punctuation.</param>
/// <param name="IsWide">Set in the squares of Chinese and Japanese, where a line may break between any two.</param>
readonly record struct CharacterInfo(Script Script, bool HasNoScript, BidiClass Bidi, BreakClass Break, bool IsWide, bool IsVisible)
{
    /// <summary>
    /// 0x1100 pages of 256 make 0x110000 entries, one for each code point up to 0x10FFFF. A page
    /// stays null until it is needed.
    /// </summary>
    static readonly CharacterInfo[]?[] pages = new CharacterInfo[0x1100][];

    /// <summary>
    /// Takes code points from 0 to 0x10FFFF; others fall outside the table and throw.
    /// </summary>
    public static CharacterInfo Of(int codePoint)
    {
        // For 0x0627 this takes page 6, made from 0x0600 on, and then entry 0x27.
        var page = pages[codePoint >> 8] ??= MakePage(codePoint & ~0xFF);
        return page[codePoint & 0xFF];
    }

    static CharacterInfo[] MakePage(int first)
    {
        var page = new CharacterInfo[256];
        for (var i = 0; i < page.Length; i++) page[i] = Make(first + i);
        return page;
    }

    /// <summary>
    /// Depends on nothing but the code point, neither language nor font, so a page once made stays
    /// valid.
    /// </summary>
    static CharacterInfo Make(int c)
    {
        var category = CharUnicodeInfo.GetUnicodeCategory(c);
        var script = UnicodeFunctions.Default.GetScript(c);
        // The characters listed by number are marks or letters by category, yet draw nothing.
        // FontChain passes over invisible marks, so a font is not turned down for lacking a
        // variation selector.
        var isVisible = category
            is not (UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate)
            && c is not (>= 0xFE00 and <= 0xFE0F or 0x034F or 0x115F or 0x1160 or 0x3164);
        var hasNoScript = script == Script.Common || script == Script.Inherited || script == Script.Unknown;
        return new(script, hasNoScript, BidiOf(c, category, script), BreakOf(c, category, script), IsWideOne(c), isVisible);
    }

    /// <summary>
    /// Korean syllables from 0xAC00 on lie outside these ranges. The letters at 0x3130 to 0x318F
    /// lie inside, but BreakOf still makes them Letter, so IsWide doesn't imply Ideograph.
    /// </summary>
    static bool IsWideOne(int c) => c is >= 0x2E80 and <= 0xA4CF or >= 0xF900 and <= 0xFAFF or >= 0xFE30 and <= 0xFE4F
        or >= 0xFF01 and <= 0xFF60 or >= 0xFFE0 and <= 0xFFE6 or >= 0x1F000 and <= 0x3FFFF;

    static BidiClass BidiOf(int c, UnicodeCategory category, Script script)
    {
        switch (c)
        {
            // These controls must be caught before the category is asked, which would make them
            // Ignored.
            case '\n' or '\r' or 0x1C or 0x1D or 0x1E or 0x85 or 0x2028 or 0x2029: return BidiClass.Separator;
            case '\t' or 0x0B or 0x1F: return BidiClass.Separator;
            case 0x0C: return BidiClass.Blank;
            // This mark and the next two are invisible format characters, but count as letters of
            // their direction. By category they would be Ignored.
            case 0x200E: return BidiClass.Left;
            case 0x200F: return BidiClass.Right;
            case 0x061C: return BidiClass.Arabic;
            case >= 0x2066 and <= 0x2069: return BidiClass.Ignored;
            // The digits from 0x06F0 on are plain numbers here, unlike those from 0x0660 on. Bidi
            // makes them ArabicNumber only after an Arabic letter.
            case >= '0' and <= '9' or 0xB2 or 0xB3 or 0xB9 or 0x2070 or >= 0x2074 and <= 0x2079 or >= 0x2080 and <= 0x2089
                or >= 0x06F0 and <= 0x06F9 or >= 0x2488 and <= 0x249B or >= 0xFF10 and <= 0xFF19 or >= 0x1D7CE and <= 0x1D7FF:
                return BidiClass.Number;
            case >= 0x0600 and <= 0x0605 or >= 0x0660 and <= 0x0669 or 0x066B or 0x066C or 0x06DD: return BidiClass.ArabicNumber;
            case '+' or '-' or 0x207A or 0x207B or 0x208A or 0x208B or 0x2212 or 0xFB29 or 0xFE62 or 0xFE63 or 0xFF0B or 0xFF0D:
                return BidiClass.NumberSign;
            case '#' or '%' or 0xB0 or 0xB1 or 0x066A or 0x0609 or 0x060A or >= 0x2030 and <= 0x2034
                or 0x212E or 0x2213 or 0xFE5F or 0xFE6A or 0xFF03 or 0xFF05:
                return BidiClass.NumberEnd;
            case ',' or '.' or '/' or ':' or 0xA0 or 0x060C or 0x202F or 0x2044 or 0xFE50 or 0xFE52
                or 0xFE55 or 0xFF0C or 0xFF0E or 0xFF0F or 0xFF1A:
                return BidiClass.NumberComma;
            // Signs inside the Arabic blocks, which the range test further down would take for
            // letters.
            case 0x0606 or 0x0607 or 0x060E or 0x060F or 0x06DE or 0x06E9 or 0xFD3E or 0xFD3F: return BidiClass.Neutral;
        }
        switch (category)
        {
            case UnicodeCategory.SpaceSeparator: return BidiClass.Blank;
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark: return BidiClass.Mark;
            case UnicodeCategory.Control or UnicodeCategory.Format: return BidiClass.Ignored;
            // The sign 0x060B passes on to the Arabic range below and so counts as an Arabic
            // letter.
            case UnicodeCategory.CurrencySymbol when c != 0x060B: return BidiClass.NumberEnd;
        }
        if (c is >= 0x0600 and <= 0x07BF or >= 0x0860 and <= 0x08FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFF)
            return BidiClass.Arabic;
        // Spans the Arabic blocks too, so it must come after the test for them: 0x0627 is already
        // Arabic, while the Hebrew 0x05D0 gets here and becomes Right.
        if (c is >= 0x0590 and <= 0x08FF or >= 0xFB1D and <= 0xFB4F or >= 0x10800 and <= 0x10FFF or >= 0x1E800 and <= 0x1EFFF)
            return BidiClass.Right;
        // Relies on the numeric order of UnicodeCategory, where punctuation and symbols lie side
        // by side. Brackets such as '(' have to come out Neutral, as Bidi looks for pairs among
        // neutrals alone. A sign that belongs to one script counts as Left, like whatever else is
        // left over.
        var isSign = category is >= UnicodeCategory.ConnectorPunctuation and <= UnicodeCategory.OtherSymbol or UnicodeCategory.OtherNumber;
        return isSign && script == Script.Common ? BidiClass.Neutral : BidiClass.Left;
    }

    static BreakClass BreakOf(int c, UnicodeCategory category, Script script)
    {
        switch (c)
        {
            case '\n' or '\r' or 0x0B or 0x0C or 0x85 or 0x2028 or 0x2029: return BreakClass.Newline;
            // By category this would be a Mark, and so belong to the character before it instead
            // of allowing a break.
            case 0x200B: return BreakClass.Gap;
            // Several of these are spaces by category and would become Blank if they were not
            // caught here.
            case 0xA0 or 0x202F or 0x2007 or 0x2011 or 0x2060 or 0xFEFF: return BreakClass.Glue;
            case 0xAD: return BreakClass.SoftHyphen;
            case '-' or 0x2010 or 0x05BE: return BreakClass.Hyphen;
            case 0x2013: return BreakClass.Dash;
            case 0x2014 or 0x2015 or 0x2E3A: return BreakClass.LongDash;
            case 0x2025 or 0x2026 or 0x22EF: return BreakClass.Follower;
            case '/': return BreakClass.Slash;
            // The category switch has no case for other punctuation, so without this entry a full
            // stop would end up as Letter.
            case '!' or '?' or 0x061F or 0x061B or 0x060C or ';' or ':' or ',' or '.' or 0xFF01
                or 0xFF1F or 0x203C or >= 0x2047 and <= 0x2049:
                return BreakClass.Close;
            case 0x3001 or 0x3002 or 0xFF0C or 0xFF0E or 0xFF1A or 0xFF1B or 0xFF61 or 0xFF64: return BreakClass.Close;
            case '%' or 0x2030 or 0xB0 or 0x2032 or 0x2033 or 0x2103 or 0x2109 or 0xFF05 or 0xFFE0: return BreakClass.Suffix;
            case '+' or '#' or 0x2116 or 0xFF03: return BreakClass.Prefix;
            // Small kana and what repeats or lengthens the character before it.
            case 0x3041 or 0x3043 or 0x3045 or 0x3047 or 0x3049 or 0x3063 or 0x3083 or 0x3085 or 0x3087 or 0x308E or 0x3095 or 0x3096:
                return BreakClass.Follower;
            case 0x30A1 or 0x30A3 or 0x30A5 or 0x30A7 or 0x30A9 or 0x30C3 or 0x30E3 or 0x30E5 or 0x30E7 or 0x30EE or 0x30F5 or 0x30F6:
                return BreakClass.Follower;
            case 0x3005 or 0x303B or 0x309B or 0x309C or 0x309D or 0x309E or 0x30A0
                or 0x30FB or 0x30FC or 0x30FD or 0x30FE or 0x301C or 0xFF5E
                or >= 0x31F0 and <= 0x31FF or >= 0xFF65 and <= 0xFF70:
                return BreakClass.Follower;
            // Korean letters; unlike Chinese, Korean has blanks
            case >= 0xAC00 and <= 0xD7A3 or >= 0x1100 and <= 0x11FF or >= 0x3130 and <= 0x318F: return BreakClass.Letter;
        }
        switch (category)
        {
            // Line ends were taken out above; a tab is a control that arrives here and becomes
            // Blank.
            case UnicodeCategory.SpaceSeparator or UnicodeCategory.Control: return BreakClass.Blank;
            case UnicodeCategory.OpenPunctuation or UnicodeCategory.InitialQuotePunctuation: return BreakClass.Open;
            // Also an apostrophe, which may begin a word
            case UnicodeCategory.FinalQuotePunctuation when c == 0x2019: return BreakClass.Follower;
            case UnicodeCategory.ClosePunctuation or UnicodeCategory.FinalQuotePunctuation: return BreakClass.Close;
            case UnicodeCategory.DecimalDigitNumber: return BreakClass.Digit;
            // The wide cent sign 0xFFE0 is a currency symbol too, but was made a Suffix above.
            case UnicodeCategory.CurrencySymbol: return BreakClass.Prefix;
            // Spacing marks count here as well, while BidiOf leaves them to the tests of blocks.
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
                or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.Format:
                return BreakClass.Mark;
        }
        // Thai digits and the marks above and below letters have returned by now as Digit and
        // Mark.
        if (script == Script.Thai) return BreakClass.Thai;
        // So 0x4E00 and the emoji 0x1F600 become Ideograph, and 'a' becomes Letter.
        return IsWideOne(c) ? BreakClass.Ideograph : BreakClass.Letter;
    }
}
