using Qel.Utilities;

namespace Varnhold.Skerrywar;

/// <summary>A sound in a field: <c>AudioEventReference moveSound = "Sfx/Unit01/Move";</c></summary>
[DumpAsText]
public sealed class AudioEventReference(string name) : LookupReference(name)
{
    public static readonly AudioEventReference none = new("");

    /// <summary>Whether there is a sound of that name.</summary>
    public bool IsSet => id != 0;

    protected override int Lookup() => Sounds.IdOf(name);

    public static implicit operator AudioEventReference(string name) => new(name);
}
