using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A level of the season's pass.</summary>
public sealed class WarTokenLevel
{
    readonly PlayerData player;
    readonly WarTokenInfoItem row;

    public int Level { get; }

    /// <summary>Progress above which the level is reached, counted from the start of the season.</summary>
    public int NeedExp => row.NeedExp;

    /// <summary>Rewards for all players, as rows of ProduceInfo.</summary>
    public List<int> NormalReward => row.NormalReward;

    /// <summary>Further rewards for players who have bought the pass.</summary>
    public List<int> HighReward => row.HighReward;

    public bool NormalShow => row.NormalShow != 0;
    public bool HighShow => row.HighShow != 0;
    public bool Reached { get; private set; }

    /// <summary>Whether the player has taken all that he can have for this level.</summary>
    public bool Received { get; private set; }

    public WarTokenLevel(PlayerData player, WarTokenInfoItem row)
    {
        (this.player, this.row, Level) = (player, row, row.number);
        Refresh();
    }

    public void Refresh()
    {
        Reached = player.warTokenLevel >= Level;
        if (!Reached) return;
        Received = player.claimedWarTokenRewards.Contains(Level)
            && (!PlayerData.HasSeniorPass || player.claimedSeniorWarTokenRewards.Contains(Level));
    }

    public void MarkReceived() => Received = true;
}
