namespace Engine;

/// <summary>A line of a text: its letters from start up to end, and its width in ems without the blanks at its end.</summary>
readonly record struct TextLine(int Start, int End, float Width, bool EndsInHyphen);

/// <summary>A shaped text cut into lines, and the letters of each in the order in which they are seen.</summary>
sealed class TextLines
{
    /// <summary>
    /// The part of its width by which a line may be too long, since a box made as wide as its text must hold it in spite of rounding.
    /// </summary>
    public const float Rounding = 0.001f;

    readonly List<TextLine> lines = [];
    float[] lefts = [];
    int[] order = [];

    public int Count => lines.Count;

    public TextLine this[int i] => lines[i];

    /// <summary>Width of the widest line, in ems.</summary>
    public float Width { get; private set; }

    /// <summary>Whether a word was wider than a whole line and had to be torn.</summary>
    public bool HasTornWord { get; private set; }

    /// <summary>The way from the left end of a line to a cluster, given by its first letter, in ems.</summary>
    public float LeftOf(int letter) => lefts[letter];

    /// <param name="width">In ems; infinite to break only where the text says so.</param>
    public void Wrap(ShapedText text, float width)
    {
        width += Rounding;
        lines.Clear();
        Width = 0;
        HasTornWord = false;
        var letters = text.Letters;
        var start = 0;
        while (FindEnd(letters, start, width) is var line && line.End < letters.Length)
        {
            Add(line);
            start = line.End;
        }
        Add(FindEnd(letters, start, width));
        if (letters.Length > 0 && letters[^1].IsNewline) Add(new(letters.Length, letters.Length, 0, false));
    }

    /// <summary>Makes two lines of a text, whatever their width. The second begins with the given letter.</summary>
    public void Part(ShapedText text, int second)
    {
        lines.Clear();
        (Width, HasTornWord) = (0, false);
        Add(FindEnd(text.Letters[..second], 0, float.PositiveInfinity));
        Add(FindEnd(text.Letters, second, float.PositiveInfinity));
    }

    void Add(TextLine line)
    {
        lines.Add(line);
        Width = Math.Max(Width, line.Width);
    }

    TextLine FindEnd(ReadOnlySpan<Letter> letters, int start, float limit)
    {
        TextLine good = default, forced = default;
        float pen = 0, width = 0;   // the width with and without the blanks at the end
        for (var i = start; i < letters.Length; i++)
        {
            ref readonly var letter = ref letters[i];
            if (i > start && letter.Break != Break.Never)
            {
                if (letter.Break == Break.Must) return new(start, i, width, false);
                forced = new(start, i, width, false);
                if (letter.Break == Break.Allowed)
                {
                    var hyphen = letters[i - 1].HyphenWidth;
                    if (width + hyphen <= limit) good = new(start, i, width + hyphen, hyphen > 0);
                }
            }
            pen += letter.Width;
            if (letter.IsBlank) continue;
            width = pen;
            if (width <= limit || forced.End == 0) continue;
            if (good.End > 0) return good;
            HasTornWord = true;
            return forced;
        }
        return new(start, letters.Length, width, false);
    }

    /// <summary>Puts the letters of every line side by side: runs of odd levels are turned round, inner ones first.</summary>
    public void Order(ShapedText text)
    {
        var letters = text.Letters;
        if (lefts.Length < letters.Length) (lefts, order) = (new float[letters.Length * 2], new int[letters.Length * 2]);
        foreach (var line in lines) Order(letters, line);
    }

    void Order(ReadOnlySpan<Letter> letters, TextLine line)
    {
        if (line.Start == line.End) return;
        var blanks = line.End;
        while (blanks > line.Start && !letters[blanks - 1].IsVisible && letters[blanks - 1].IsBlank) blanks--;
        var own = letters[line.Start].ParagraphLevel;
        var count = 0;
        int highest = own, lowestOdd = own | 1;
        for (var i = line.Start; i < line.End; i++)
        {
            if (!letters[i].IsFirst) continue;
            order[count++] = i;
            highest = Math.Max(highest, LevelOf(letters, i));
        }
        for (var level = highest; level >= lowestOdd; level--)
        {
            for (var i = 0; i < count; i++)
            {
                if (LevelOf(letters, order[i]) < level) continue;
                var end = i + 1;
                while (end < count && LevelOf(letters, order[end]) >= level) end++;
                order.AsSpan(i, end - i).Reverse();
                i = end;
            }
        }
        // Blanks at the end of a line hang out of it, on whichever side that is.
        var pen = 0f;
        if (own % 2 == 1)
            for (var i = blanks; i < line.End; i++) pen -= letters[i].Width;
        for (var i = 0; i < count; i++)
        {
            lefts[order[i]] = pen;
            pen += letters[order[i]].Width;
            if (line.EndsInHyphen && order[i] == line.End - 1) pen += letters[order[i]].HyphenWidth;
        }

        int LevelOf(ReadOnlySpan<Letter> all, int i) => i >= blanks ? own : all[i].Level;
    }
}
