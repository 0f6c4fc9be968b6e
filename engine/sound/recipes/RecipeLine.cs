using System.Globalization;

namespace Engine;

/// <summary>A line of a recipe and the lines indented below it. Its words are taken one after the other.</summary>
sealed class RecipeLine(string file, int number, string[] words)
{
    readonly List<RecipeLine> below = [];
    int next = 1;

    public IReadOnlyList<RecipeLine> Below => below;

    public IReadOnlyList<string> Words => words;

    /// <summary>The first word: what the line is about.</summary>
    public string Subject => words[0];

    /// <summary>The lines of a text without indentation, the others below them. A word that begins with # starts a remark.</summary>
    public static List<RecipeLine> Read(string file, string text)
    {
        var roots = new List<RecipeLine>();
        var above = new Stack<(int Indent, List<RecipeLine> Lines)>();
        var number = 0;
        foreach (var raw in text.AsSpan().EnumerateLines())
        {
            number++;
            var words = raw.ToString().Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries).TakeWhile(w => w[0] != '#').ToArray();
            if (words.Length == 0) continue;
            var indent = raw.Length - raw.TrimStart().Length;
            while (above.Count > 0 && above.Peek().Indent >= indent) above.Pop();
            var line = new RecipeLine(file, number, words);
            (above.Count > 0 ? above.Peek().Lines : roots).Add(line);
            above.Push((indent, line.below));
        }
        return roots;
    }

    public bool HasMore => next < words.Length;

    public string Word(string what) => HasMore ? words[next++] : throw Mistake($"\"{Subject}\" wants {what}");

    /// <summary>Takes the next word if it is the given one.</summary>
    public bool Take(string word)
    {
        if (!HasMore || words[next] != word) return false;
        next++;
        return true;
    }

    public float Number(string what)
    {
        var word = Word(what);
        return TryNumber(word, out var value) ? value : throw Mistake($"\"{word}\" is no number; \"{Subject}\" wants {what}");
    }

    /// <summary>Takes a number above 0.</summary>
    public float Amount(string what)
    {
        var value = Number(what);
        return value > 0 ? value : throw Mistake($"{what} must be more than 0");
    }

    /// <summary>Takes a whole number from 1 to 99.</summary>
    public int Count(string what)
    {
        var value = Number(what);
        return value is >= 1 and < 100 && value == (int)value ? (int)value : throw Mistake($"{what} must be a whole number from 1 to 99");
    }

    public void End()
    {
        if (HasMore) throw Mistake($"\"{words[next]}\" is one word too many after \"{Subject}\"");
    }

    /// <summary>All that the line and those below it say.</summary>
    public override string ToString() => $"{string.Join(' ', words)} ({string.Join(", ", below)})";

    public RecipeMistake Mistake(string why) => new($"{file}:{number}: {why}");

    public static bool TryNumber(string word, out float value) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}

/// <summary>Something in a recipe that can't be understood. The message names the file and the line.</summary>
sealed class RecipeMistake(string message) : Exception(message);
