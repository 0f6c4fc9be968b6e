using Varnhold.Skerrywar.TriFlow;

namespace Varnhold.Skerrywar;

/// <summary>One side of a battle on an island. Its squads and agents enter and leave the lists themselves.</summary>
public sealed class Faction : IslandComponent, IIslandWipe
{
    public enum Side { English = 0, Viking = 1 }

    public AudioEventReference bloodSound = new("Sfx/English/Blood");

    [NotCloned] public List<Squad> squads = [];

    /// <summary>The faction's squads that are on and still have somebody in play.</summary>
    [NotCloned] public List<Squad> activeSquads = [];

    [NotCloned] public List<Agent> agents = [];

    public Faction enemy = null!;
    public Colour color = Colour.White;

    /// <summary>The flow field that leads the enemies of this faction to it.</summary>
    public TriFlowBehaviour flow = null!;

    public Side side;

    /// <summary>The same field; the island has it from its first visit on.</summary>
    public TriFlowField? FlowField => flow.field;

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        for (var i = agents.Count - 1; i >= 0; i--) agents[i].Object.Destroy();
        for (var i = squads.Count - 1; i >= 0; i--) squads[i].Object.Destroy();
        agents.Clear();
        squads.Clear();
        activeSquads.Clear();
        yield return new("Wiping island");
    }
}
