namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>Raiders of one kind on a ship.</summary>
public sealed class ShipLoad : Component
{
    /// <summary>Coins that these raiders carry together.</summary>
    [NotCloned] public int coinShare;

    public VikingReference? enemyKind;

    public int count = 1;
    public Landing? landing;

    int coinsHandedOut, raidersPaid;

    public int bountyCost => enemyKind.Alive()?.bountyCost ?? 0;

    public int bountyWeight => bountyCost * count;

    public VikingType kindType => enemyKind.Alive()?.kind ?? VikingType.Sword;

    public string kindName => enemyKind.Alive()?.Name ?? "No Agent";

    Agent? template => enemyKind.Alive()?.viking.Get<Agent>();

    public float agentRadius => template?.Radius ?? Agent.usualRadius;

    /// <summary>Room that one of the raiders takes on a deck.</summary>
    public float agentArea => template?.Area ?? 1;

    public float deckSpace => agentArea * count;

    public float coinsPerBountyUnit => landing!.coinsPerBountyUnit;

    /// <summary>The coins of the next raider: an equal share, and all that is left for the last one.</summary>
    public int TakeCoinShare()
    {
        var remaining = coinShare - coinsHandedOut;
        var each = remaining / (float)Math.Max(1, count - raidersPaid);
        int low = (int)MathF.Floor(each), high = (int)MathF.Ceiling(each);
        var coins = low == high || Chance.Main.Float() > 0.5f ? low : high;
        coinsHandedOut += coins;
        raidersPaid++;
        return coins;
    }

    public void Reset() => coinShare = coinsHandedOut = raidersPaid = 0;
}
