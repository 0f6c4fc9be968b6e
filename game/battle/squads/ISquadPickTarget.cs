namespace Varnhold.Skerrywar;

/// <summary>Marks an object that stands for a squad when the player points at it.</summary>
public interface ISquadPickTarget
{
    EnglishSquad? squad { get; }

    /// <summary>Whether pointing at the object lights the squad up.</summary>
    bool countsAsDirectHit { get; }
}
