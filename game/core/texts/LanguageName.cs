namespace Varnhold.Skerrywar;

/// <summary>A language by the name that the texts have for it, such as "German".</summary>
public readonly record struct LanguageName(string name)
{
    public static implicit operator LanguageName(string name) => new(name);

    public static implicit operator string(LanguageName language) => language.name;

    public override string ToString() => name;
}
