namespace Engine;

/// <summary>Thai runs its words together; lines break where known words meet.</summary>
static class ThaiWords
{
    const string file = "texts/thai-words.txt";

    /// <summary>Unknown letters between words that are fewer than this belong to one of the words.</summary>
    const int shortestStranger = 3;

    static HashSet<string>? words;
    static int longest;
    static Step[] steps = [];

    /// <summary>The cheapest way to cut the text up to a place into words.</summary>
    record struct Step(int Cost, int From, bool IsKnown);

    /// <summary>Allows breaks between the words of every Thai stretch, and forbids them inside a syllable's letters.</summary>
    public static void Mark(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (!IsThai(text[i])) continue;
            var end = i + 1;
            while (end < text.Length && IsThai(text[end])) end++;
            MarkStretch(text[i..end], breaks[i..end]);
            i = end;
        }
    }

    static bool IsThai(char c) => c is >= 'ก' and <= '๛' and not '฿';

    static bool IsLeadingVowel(char c) => c is >= 'เ' and <= 'ไ';

    static bool IsConsonant(char c) => c is >= 'ก' and <= 'ฮ';

    /// <summary>Whether the letters on both sides of a place can be parted at all.</summary>
    static bool CanPart(ReadOnlySpan<char> text, int at) =>
        at == 0 || at == text.Length || IsLeadingVowel(text[at]) || IsConsonant(text[at]) && !IsLeadingVowel(text[at - 1]);

    static void MarkStretch(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        for (var i = 1; i < text.Length; i++)
            if (!CanPart(text, i)) breaks[i] = Break.Never;

        var known = (words ??= Load()).GetAlternateLookup<ReadOnlySpan<char>>();
        if (steps.Length <= text.Length) steps = new Step[text.Length * 2 + 1];
        steps.AsSpan(0, text.Length + 1).Fill(new(int.MaxValue, 0, false));
        steps[0] = default;
        for (var from = 0; from < text.Length; from++)
        {
            if (steps[from].Cost == int.MaxValue) continue;
            var isShortest = true;
            for (var to = from + 1; to <= text.Length && (isShortest || to - from <= longest); to++)
            {
                if (!CanPart(text, to)) continue;
                var isKnown = known.Contains(text[from..to].TrimEnd('ๆ'));
                // Few unknown letters matter most, then few words.
                var cost = steps[from].Cost + (isKnown ? 1 : 10 * (to - from));
                if ((isKnown || isShortest) && cost < steps[to].Cost) steps[to] = new(cost, from, isKnown);
                isShortest = false;
            }
        }

        var canEnd = false;
        for (var end = text.Length; end > 0;)
        {
            var (_, start, isKnown) = steps[end];
            while (!isKnown && start > 0 && !steps[start].IsKnown) start = steps[start].From;
            var canBegin = isKnown || end - start >= shortestStranger;
            if (canBegin && canEnd) breaks[end] = Break.Allowed;
            canEnd = canBegin;
            end = start;
        }
    }

    static HashSet<string> Load()
    {
        var found = new HashSet<string>(StringComparer.Ordinal);
        foreach (var line in (Content.Text(file) ?? "").Split('\n'))
            if (!line.StartsWith('#')) found.UnionWith(line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        longest = found.Count == 0 ? 0 : found.Max(w => w.Length);
        return found;
    }
}
