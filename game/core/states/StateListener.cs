namespace Varnhold.Skerrywar;

/// <summary>
/// Watches conditions over <see cref="State"/>s, all of which have to hold. Told once at the start whether they do, and then of each
/// change.
/// </summary>
public abstract class StateListener : Component, IGameSetup
{
    public List<State.Rule> rules = [];

    bool? told;

    /// <summary>Whether the conditions held at the last look; true until the first.</summary>
    protected bool lastResult => told ?? true;

    public virtual void OnGameAwake()
    {
        foreach (var state in rules.SelectMany(r => r.states))
        {
            if (state.IsAlive()) state.ActiveChanged += _ => Evaluate();
            else Log.Error("State Not found " + Name);
        }
        Evaluate();
    }

    void Evaluate()
    {
        var result = rules.All(r => r.valid);
        if (result == told) return;
        told = result;
        OnRulesChanged(result);
    }

    protected abstract void OnRulesChanged(bool valid);
}
