namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Earns the squad some coins of its own when the island is saved.</summary>
public sealed class PhilosophersStoneAbility : UpgradeComponent
{
    public int[] numCoinsAtLevel = [1, 2, 3];

    /// <summary>Place above the hero where the coins are seen.</summary>
    public Transform anchor { get; private set; } = null!;

    public int GetCoinCount() => numCoinsAtLevel[level];

    protected override void Initialise()
    {
        var place = new SceneObject("Coins");
        squad.HeroAgent!.Object.Add(place);
        anchor = place.Transform;
        squad.onSquadSpawnCompleteDelegate += () =>
        {
            anchor.LocalPosition = Vector3.Zero;
            anchor.Position += Vector3.UnitY;
        };
    }
}
