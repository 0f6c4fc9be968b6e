namespace Varnhold.Skerrywar;

/// <summary>Anything of the player's data that screens show in lists: first by kind, then by number.</summary>
/// <param name="id">Mostly a row of the table that belongs to the kind.</param>
public abstract class InfoRecord(int id, InfoRecord.InfoKind kind) : IComparable<InfoRecord>
{
    public enum InfoKind { Player, Hero, Equip, Item, Skill, Trait, Resource, ServerData, RechargeInfo, RewardInfo, ShowRes, Level }

    public virtual int Id => id;

    public InfoKind Kind => kind;

    public int CompareTo(InfoRecord? other) =>
        other is null ? 1 : Kind == other.Kind ? Id.CompareTo(other.Id) : Kind.CompareTo(other.Kind);
}
