namespace Varnhold.Skerrywar;

/// <summary>An entry of the player's data that screens show in lists. Entries are sorted by kind, then by number.</summary>
/// <param name="id">The entry's number, mostly a row of the table for its kind.</param>
public abstract class InfoRecord(int id, InfoRecord.InfoKind kind) : IComparable<InfoRecord>
{
    public enum InfoKind { Player, Hero, Equip, Item, Skill, Trait, Resource, ServerData, RechargeInfo, RewardInfo, ShowRes, Level }

    public virtual int Id => id;

    public InfoKind Kind => kind;

    public int CompareTo(InfoRecord? other) =>
        other is null ? 1 : Kind == other.Kind ? Id.CompareTo(other.Id) : Kind.CompareTo(other.Kind);
}
