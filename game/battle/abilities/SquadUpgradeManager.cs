namespace Varnhold.Skerrywar;

/// <summary>What a squad of the player's can do besides fighting.</summary>
public sealed class SquadUpgradeManager : SquadComponent
{
    /// <summary>Chosen by the player, who still has to say where.</summary>
    [NotCloned] public ActiveAbility? focusedAbility;

    /// <summary>The squad is busy and takes no orders to go elsewhere.</summary>
    public bool IsMoveBlocked => false;
}
