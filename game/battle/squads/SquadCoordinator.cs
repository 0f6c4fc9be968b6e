namespace Varnhold.Skerrywar;

/// <summary>Sees to something that all agents of a squad do together. A squad has one of each kind at most.</summary>
public abstract class SquadCoordinator : Component
{
    readonly WeakRef<Squad> squadRef = new();

    public Squad? squad => squadRef.Target;

    /// <summary>The squad if it is the player's; null for raiders.</summary>
    public EnglishSquad? playerSquad => squad as EnglishSquad;

    /// <summary>Gets the coordinator ready. Called by the squad, once.</summary>
    public virtual void Init(Squad squad)
    {
        squadRef.Target = squad;
        squad.onAgentCreated += OnAgentAdded;
        squad.onAgentRemoved += OnAgentRemoved;
    }

    protected virtual void OnAgentAdded(Agent agent) { }

    protected virtual void OnAgentRemoved(Agent agent) { }
}
