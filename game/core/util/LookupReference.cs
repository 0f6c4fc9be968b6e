namespace Qel.Utilities;

/// <summary>A thing known by its name. Its number is looked up when it is first needed, and never again.</summary>
public abstract class LookupReference(string name) : IShared
{
    int? found;

    public string name { get; } = name;

    public int id => found ??= Lookup();

    protected abstract int Lookup();

    public static implicit operator int(LookupReference reference) => reference.id;

    public override string ToString() => $"{name} ({id})";
}
