namespace Varnhold.Skerrywar;

/// <summary>Knows which squad the player has chosen.</summary>
public sealed class SquadSelector : Singleton<SquadSelector>
{
    [NotCloned] public EnglishSquad? selected;
}
