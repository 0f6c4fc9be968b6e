using System.Text;

namespace Engine;

/// <summary>Which way a paragraph runs.</summary>
public enum TextDirection
{
    /// <summary>As its first letter does.</summary>
    ByContent,
    LeftToRight,
    RightToLeft,
}

/// <summary>
/// The order of letters where scripts of both directions meet: the Unicode bidirectional algorithm without its control characters.
/// </summary>
/// <remarks>Each character gets a level: even ones run to the right, odd ones to the left, higher ones stand inside lower ones.</remarks>
sealed class Bidi
{
    const int deepestBracket = 63;

    BidiClass[] classes = [], original = [];
    int[] at = [];
    byte level;

    /// <summary>Fills in the levels of one paragraph and gives that of the paragraph itself.</summary>
    public byte Resolve(ReadOnlySpan<char> text, TextDirection direction, Span<byte> levels)
    {
        var count = Classify(text, out var hasRight);
        level = direction == TextDirection.RightToLeft || direction == TextDirection.ByContent && BeginsRight(count) ? (byte)1 : (byte)0;
        levels.Fill(level);
        if (level == 0 && !hasRight) return level;

        ResolveNumbers(count);
        ResolveBrackets(text, count);
        ResolveNeutrals(count);

        for (var i = 0; i < count; i++) levels[at[i]] = (byte)(level + Above(classes[i]));
        // A character that took no part has the level of the one before it.
        for (int i = 0, next = 0; i < text.Length; i++)
        {
            if (next < count && at[next] == i) next++;
            else if (i > 0) levels[i] = levels[i - 1];
        }
        return level;
    }

    /// <summary>Lists the characters that take part, by their place in the text.</summary>
    int Classify(ReadOnlySpan<char> text, out bool hasRight)
    {
        if (at.Length < text.Length)
        {
            at = new int[text.Length * 2];
            classes = new BidiClass[at.Length];
            original = new BidiClass[at.Length];
        }
        hasRight = false;
        var count = 0;
        for (var i = 0; i < text.Length;)
        {
            Rune.DecodeFromUtf16(text[i..], out var rune, out var length);
            var found = CharacterInfo.Of(rune.Value).Bidi;
            if (found != BidiClass.Ignored)
            {
                hasRight |= found is BidiClass.Right or BidiClass.Arabic or BidiClass.ArabicNumber;
                at[count] = i;
                original[count] = classes[count] = found;
                count++;
            }
            i += length;
        }
        return count;
    }

    bool BeginsRight(int count)
    {
        for (var i = 0; i < count; i++)
        {
            if (classes[i] == BidiClass.Left) return false;
            if (classes[i] is BidiClass.Right or BidiClass.Arabic) return true;
        }
        return false;
    }

    /// <summary>What stands before the paragraph's first letter and after its last one, for the rules.</summary>
    BidiClass Around => level == 0 ? BidiClass.Left : BidiClass.Right;

    int Above(BidiClass resolved) => (resolved, level) switch
    {
        (BidiClass.Right, 0) => 1,
        (BidiClass.Number or BidiClass.ArabicNumber, 0) => 2,
        (BidiClass.Left or BidiClass.Number or BidiClass.ArabicNumber, 1) => 1,
        _ => 0,
    };

    /// <summary>Numbers with their signs, marks, and numbers that go with the letters before them (rules W1 to W7).</summary>
    void ResolveNumbers(int count)
    {
        var before = Around;
        var strong = Around;
        for (var i = 0; i < count; i++)
        {
            ref var c = ref classes[i];
            if (c == BidiClass.Mark) c = before;
            before = c;
            if (c is BidiClass.Left or BidiClass.Right or BidiClass.Arabic) strong = c;
            else if (c == BidiClass.Number && strong == BidiClass.Arabic) c = BidiClass.ArabicNumber;
        }
        for (var i = 0; i < count; i++)
        {
            ref var c = ref classes[i];
            if (c == BidiClass.Arabic) c = BidiClass.Right;
            if (i == 0 || i == count - 1 || c is not (BidiClass.NumberSign or BidiClass.NumberComma) || classes[i - 1] != classes[i + 1])
                continue;
            if (classes[i - 1] == BidiClass.Number || classes[i - 1] == BidiClass.ArabicNumber && c == BidiClass.NumberComma)
                c = classes[i - 1];
        }
        for (var i = 0; i < count; i++)
        {
            if (classes[i] != BidiClass.NumberEnd) continue;
            var end = i;
            while (end < count && classes[end] == BidiClass.NumberEnd) end++;
            var joins = i > 0 && classes[i - 1] == BidiClass.Number || end < count && classes[end] == BidiClass.Number;
            classes.AsSpan(i, end - i).Fill(joins ? BidiClass.Number : BidiClass.Neutral);
            i = end - 1;
        }
        strong = Around;
        for (var i = 0; i < count; i++)
        {
            ref var c = ref classes[i];
            if (c is BidiClass.Left or BidiClass.Right) strong = c;
            else if (c == BidiClass.Number && strong == BidiClass.Left) c = BidiClass.Left;
            else if (c is not (BidiClass.Number or BidiClass.ArabicNumber)) c = BidiClass.Neutral;
        }
    }

    /// <summary>Both brackets of a pair run the same way: that of the letters between them (rule N0).</summary>
    void ResolveBrackets(ReadOnlySpan<char> text, int count)
    {
        Span<(char Closing, int Index)> open = stackalloc (char, int)[deepestBracket];
        var depth = 0;
        List<(int Open, int Close)>? pairs = null;
        for (var i = 0; i < count; i++)
        {
            if (classes[i] != BidiClass.Neutral) continue;
            var c = text[at[i]];
            if (ClosingOf(c) is var closing and not '\0')
            {
                if (depth == deepestBracket) return;
                open[depth++] = (closing, i);
                continue;
            }
            for (var d = depth - 1; d >= 0; d--)
            {
                if (open[d].Closing != c) continue;
                (pairs ??= []).Add((open[d].Index, i));
                depth = d;
                break;
            }
        }
        if (pairs is null) return;
        pairs.Sort();
        foreach (var (first, last) in pairs)
        {
            var (holdsAround, holdsOther) = (false, false);
            for (var i = first + 1; i < last; i++)
            {
                if (Strong(classes[i]) is not { } strong) continue;
                if (strong == Around) holdsAround = true;
                else holdsOther = true;
            }
            if (!holdsAround && !holdsOther) continue;
            var way = Around;
            if (!holdsAround)
            {
                var before = Around;
                for (var i = first - 1; i >= 0; i--)
                {
                    if (Strong(classes[i]) is not { } strong) continue;
                    before = strong;
                    break;
                }
                if (before != Around) way = before;
            }
            Turn(first, way, count);
            Turn(last, way, count);
        }
    }

    /// <summary>Turns a bracket, with the marks on it.</summary>
    void Turn(int bracket, BidiClass way, int count)
    {
        classes[bracket] = way;
        for (var i = bracket + 1; i < count && original[i] == BidiClass.Mark; i++) classes[i] = way;
    }

    /// <summary>The bracket that closes a pair; nothing for a character that opens none.</summary>
    static char ClosingOf(char c)
    {
        const string opening = "([{（［｛「『《〈【", closing = ")]}）］｝」』》〉】";
        return opening.IndexOf(c) is >= 0 and var i ? closing[i] : '\0';
    }

    /// <summary>Numbers count as running to the left here.</summary>
    static BidiClass? Strong(BidiClass c) => c switch
    {
        BidiClass.Left => BidiClass.Left,
        BidiClass.Right or BidiClass.Number or BidiClass.ArabicNumber => BidiClass.Right,
        _ => null,
    };

    /// <summary>Blanks and signs go with their neighbours where these agree, else with the paragraph (rules N1 and N2).</summary>
    void ResolveNeutrals(int count)
    {
        for (var i = 0; i < count; i++)
        {
            if (classes[i] != BidiClass.Neutral) continue;
            var end = i;
            while (end < count && classes[end] == BidiClass.Neutral) end++;
            var before = i > 0 ? Strong(classes[i - 1])!.Value : Around;
            var after = end < count ? Strong(classes[end])!.Value : Around;
            classes.AsSpan(i, end - i).Fill(before == after ? before : Around);
            i = end - 1;
        }
    }
}
