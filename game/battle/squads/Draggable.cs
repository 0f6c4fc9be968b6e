namespace Varnhold.Skerrywar;

/// <summary>A thing in a squad's template that stands where the squad begins.</summary>
public sealed class Draggable : SquadComponent, ISquadSetup
{
    public void SquadSetup(Squad squad) => Transform.Position = squad.GetNavPos().worldPosition;
}
