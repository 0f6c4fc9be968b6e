namespace Varnhold.Skerrywar;

/// <summary>Lets the player choose a squad by pointing at one of its soldiers.</summary>
public sealed class Selectable : AgentComponent, ISquadPickTarget
{
    public EnglishSquad? squad => GetEnglishSquad();

    public bool countsAsDirectHit => true;
}
