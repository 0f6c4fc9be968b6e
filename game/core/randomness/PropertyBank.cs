using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace ControlledRandomness;

/// <summary>
/// The memory of one generated thing. A property that was once drawn for it stays, and later choices have to agree with it.
/// </summary>
public sealed class PropertyBank : IGenOption
{
    /// <summary>Endings that tell keys with numbers, truths and colours from those with plain texts.</summary>
    const string floatSuffix = "Float", boolSuffix = "Bool", colorSuffix = "Color";

    const string yes = "true", no = "false";

    readonly List<Tag> tags = [];
    readonly List<Range> ranges = [];

    IEnumerable<Tag> IGenOption.tags => tags;
    IEnumerable<Range> IGenOption.ranges => ranges;
    float IGenOption.probability => 1;

    /// <summary>Sets a key's value, unless it has one.</summary>
    public void AddTag(string? key, string? value)
    {
        if (Find(key) < 0) tags.Add(new(key, value));
    }

    /// <summary>Adds a range, which narrows the one that is known for the key.</summary>
    public void AddRange(string? key, float min, float max)
    {
        var known = ranges.FindIndex(range => range.key == key);
        if (known < 0) ranges.Add(new(key, min, max));
        else ranges[known] = new(key, Math.Max(min, ranges[known].min), Math.Min(max, ranges[known].max));
    }

    public void AddRange(string? key, float value) => AddRange(key, value, value);

    public void SetBool(string key, bool value)
    {
        var tag = new Tag(key + boolSuffix, value ? yes : no);
        var known = Find(tag.key);
        if (known < 0) tags.Add(tag);
        else tags[known] = tag;
    }

    public bool Accepts(string? key, string? value) => tags.TrueForAll(tag => tag.IsCompatible(key, value));

    public bool Accepts(IGenOption option) =>
        option.tags.All(tag => Accepts(tag.key, tag.value)) && option.ranges.All(range => ranges.TrueForAll(range.IsCompatibleWith));

    /// <summary>Remembers the tags and ranges of an option.</summary>
    public T Apply<T>(T option) where T : IGenOption
    {
        foreach (var tag in option.tags) AddTag(tag.key, tag.value);
        foreach (var range in option.ranges) AddRange(range.key, range.min, range.max);
        return option;
    }

    // Values that are drawn once

    public float GetFloat(string key, Func<float> generator)
    {
        if (TryGetTag(key + floatSuffix, out var known)) return float.Parse(known, CultureInfo.InvariantCulture);
        var drawn = generator();
        tags.Add(new(key + floatSuffix, drawn.ToString("G7", CultureInfo.InvariantCulture)));
        return drawn;
    }

    public bool GetBool(string key, Func<bool> generator)
    {
        if (TryGetTag(key + boolSuffix, out var known)) return known == yes;
        var drawn = generator();
        SetBool(key, drawn);
        return drawn;
    }

    public Colour GetColor(string key, Func<Colour> generator)
    {
        if (TryGetColor(key, out var known)) return known;
        var drawn = generator();
        SetColor(key, drawn);
        return drawn;
    }

    /// <summary>Sets a colour, unless one is known for the key.</summary>
    public void SetColor(string key, Colour color)
    {
        var (r, g, b, a) = color.ToBytes();
        AddTag(key + colorSuffix, $"#{r:X2}{g:X2}{b:X2}{a:X2}");
    }

    public string GetString(string key, Func<string> generator)
    {
        if (TryGetTag(key, out var known)) return known;
        var drawn = generator();
        tags.Add(new(key, drawn));
        return drawn;
    }

    public bool TryGetTag(string key, [NotNullWhen(true)] out string? value)
    {
        var known = Find(key);
        value = known < 0 ? null : tags[known].value;
        return value is not null;
    }

    /// <summary>The value of a key, which has to be known.</summary>
    public string GetTag(string key) =>
        TryGetTag(key, out var value) ? value : throw new KeyNotFoundException($"Nothing is known about \"{key}\"");

    public bool TryGetColor(string key, out Colour color)
    {
        color = default;
        return TryGetTag(key + colorSuffix, out var text) && Colour.TryHex(text, out color);
    }

    int Find(string? key) => tags.FindIndex(tag => tag.key == key);

    // Choices

    /// <summary>
    /// Chooses by weight among the options that agree with the memory, and remembers the tags and ranges of the chosen one.
    /// </summary>
    /// <param name="r">A number from 0 to 1, drawn by the caller.</param>
    public T? Choose<T>(IEnumerable<T> options, float r) where T : class, IGenOption => Choose(options, null, r);

    /// <param name="tagOf">Gives one more tag for each option.</param>
    public T? Choose<T>(IEnumerable<T> options, Func<T, Tag>? tagOf, float r) where T : class, IGenOption
    {
        var admissible = options.Where(option => Accepts(option)
            && (tagOf is null || Accepts(tagOf(option).key, tagOf(option).value))).ToList();
        var left = admissible.Sum(Weight) * r;
        foreach (var option in admissible)
        {
            left -= Weight(option);
            if (left > 0) continue;
            Apply(option);
            if (tagOf?.Invoke(option) is { } tag) AddTag(tag.key, tag.value);
            return option;
        }
        return null;

        static float Weight(T option) => Math.Max(0, option.probability);
    }

    public string Describe() =>
        string.Join('\n', tags.Select(static tag => tag.ToString()).Concat(ranges.Select(static range => range.ToString())));
}
