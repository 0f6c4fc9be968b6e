namespace Varnhold.Skerrywar.Server;

/// <summary>All that a player has of one kind of item.</summary>
sealed class OwnedItem : Kept
{
    public long uuid;
    public int id;
    public long count;

    public Item ToMessage() => new() { ConfigId = id, Count = count, Uuid = uuid };
}
