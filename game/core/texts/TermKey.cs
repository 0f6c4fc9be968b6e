namespace Varnhold.Skerrywar;

/// <summary>The key of one of the game's texts, such as "PAUSE/TITLE".</summary>
public readonly record struct TermKey(string key)
{
    public static implicit operator TermKey(string key) => new(key);

    public static implicit operator string(TermKey term) => term.key;

    public override string ToString() => key;
}
