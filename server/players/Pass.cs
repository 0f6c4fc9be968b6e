namespace Varnhold.Skerrywar.Server;

/// <summary>How far the player has come in the season's pass.</summary>
sealed class Pass : Kept
{
    public int level = 1;
    public long exp;
    public long ends;
    public List<int> taken = [];
    public List<int> seniorTaken = [];
}
