namespace Varnhold.Skerrywar.Server;

/// <summary>The coins that saved villages send.</summary>
sealed class Villages : Kept
{
    public long lastCollected;
    public long countedUntil;
    public double coins;        // sent between these times
}
