namespace Varnhold.Skerrywar;

/// <summary>
/// A record of something that the server has made and numbered. Two records are equal if their numbers are. All records made from tables
/// have the number 0 and so are equal: never take these out of a list by value.
/// </summary>
public abstract class UuidRecord(int id, long uuid, InfoRecord.InfoKind kind) : InfoRecord(id, kind)
{
    public virtual long Uuid { get; set; } = uuid;

    protected UuidRecord(int id, InfoKind kind) : this(id, -1, kind) { }

    public static bool operator ==(UuidRecord? a, UuidRecord? b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(UuidRecord? a, UuidRecord? b) => !(a == b);

    public override bool Equals(object? other) => other is UuidRecord record && record.Uuid == Uuid;

    public override int GetHashCode() => (int)Uuid ^ Id ^ 123456;
}
