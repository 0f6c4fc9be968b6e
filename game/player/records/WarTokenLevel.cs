using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A level of the season's pass.</summary>
public sealed class WarTokenLevel(PlayerData player, WarTokenInfoItem row)
{
    public int Level => row.number;

    /// <summary>Progress above which the level is reached, counted from the start of the season.</summary>
    public int NeedExp => row.NeedExp;

    /// <summary>Rewards for all players, as rows of ProduceInfo.</summary>
    public List<int> NormalReward => row.NormalReward;

    /// <summary>Further rewards for players who have bought the pass.</summary>
    public List<int> HighReward => row.HighReward;

    /// <summary>What the player takes next here: who has bought the pass later has had the usual reward already.</summary>
    public List<int> NextReward => player.claimedWarTokenRewards.Contains(Level) ? HighReward : NormalReward;

    public bool NormalShow => row.NormalShow != 0;
    public bool HighShow => row.HighShow != 0;
    public bool Reached => player.warTokenLevel >= Level;

    /// <summary>Whether the player has taken all that he can have for this level.</summary>
    public bool Received => Reached && player.claimedWarTokenRewards.Contains(Level)
        && (!PlayerData.HasSeniorPass || player.claimedSeniorWarTokenRewards.Contains(Level));
}
