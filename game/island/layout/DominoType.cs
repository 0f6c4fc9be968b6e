using Varnhold.SetRules;

namespace Varnhold;

/// <summary>A placement on one island, with what the rules have to say about it.</summary>
public sealed class DominoType(Placement placement)
{
    public readonly Placement placement = placement;

    /// <summary>How readily the placement is chosen.</summary>
    public float weight = 1;

    public readonly List<IOnLast> onLast = [];
    public readonly List<IOnPlaced> onPlaced = [];
    public readonly List<IAllowPlacement> allowPlacement = [];
    public readonly List<IOnDominoCreated> onCreated = [];
    public readonly List<IOnRemoved> onRemoved = [];

    /// <summary>Lets a rule be called at every event for which it has a method.</summary>
    public void AddRule(object rule)
    {
        if (rule is IOnLast last) onLast.Add(last);
        if (rule is IOnPlaced placed) onPlaced.Add(placed);
        if (rule is IAllowPlacement allow) allowPlacement.Add(allow);
        if (rule is IOnDominoCreated created) onCreated.Add(created);
        if (rule is IOnRemoved removed) onRemoved.Add(removed);
    }
}
