namespace Varnhold.Skerrywar;

/// <summary>On something that stands for a squad where the player points at it.</summary>
public interface ISquadPickTarget
{
    EnglishSquad? squad { get; }

    /// <summary>Pointing at it lights the squad up.</summary>
    bool countsAsDirectHit { get; }
}
