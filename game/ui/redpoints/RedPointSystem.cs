namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps the dots that say "something new". All conditions are asked anew whenever the server has said something.</summary>
public sealed class RedPointSystem : Singleton<RedPointSystem>
{
    /// <summary>What comes about by time alone, and is asked each second: barns fill, chests get free, and month cards end.</summary>
    static readonly RedPointCondition[] timed =
    [
        RedPointCondition.HarvestIsFull, RedPointCondition.ShopHasGoldBox, RedPointCondition.ShopHasSilverBox,
        RedPointCondition.ShopHasAdBox, RedPointCondition.HasReceiveMonthCard,
    ];

    readonly Dictionary<(RedPointSlot, long), RedPointNode> nodes = [];
    int seen;
    double nextLook;

    /// <summary>Lets an object be the dot of a button, which it shows at once.</summary>
    /// <param name="parentSlot">The button that leads to this one, and shows its dot too.</param>
    public RedPointNode? Register(
        RedPointSlot slot, SceneObject? badge, RedPointSlot parentSlot = RedPointSlot.Null, long id = 0, long parentId = 0)
    {
        if (badge is null) return null;
        foreach (var ((place, _), other) in nodes)
            if (place == slot && other.badge == badge) other.badge = null;    // it has shown another dot of its kind
        if (nodes.TryGetValue((slot, id), out var node))
        {
            node.badge = badge;
            return node;
        }
        badge.Active = false;
        nodes[(slot, id)] = node = new(badge, id);
        if (nodes.TryGetValue((parentSlot, parentId), out var parent)) parent.AddChild(node);
        return node;
    }

    /// <summary>Lights a button's dot while something is true.</summary>
    public void Watch(RedPointCondition condition, RedPointSlot slot, Func<bool> predicate, long id = 0) =>
        Add(condition, slot, predicate, id);

    /// <param name="predicate">Takes the dot's id.</param>
    public void Watch(RedPointCondition condition, RedPointSlot slot, Func<long, bool> predicate, long id = 0) =>
        Add(condition, slot, predicate, id);

    void Add(RedPointCondition condition, RedPointSlot slot, Delegate predicate, long id)
    {
        if (!nodes.TryGetValue((slot, id), out var node)) return;
        node.AddPredicate(condition, predicate);
        if (DataManager.Player is not null) node.Evaluate(condition);
    }

    /// <summary>Asks a condition anew, after something has changed that the server knows nothing of.</summary>
    /// <param name="id">0 for all dots.</param>
    public void Evaluate(RedPointCondition condition, int id = 0)
    {
        foreach (var node in nodes.Values)
            if (id == 0 || node.id == id) node.Evaluate(condition);
    }

    public void Unregister(RedPointSlot slot, long id = 0)
    {
        if (nodes.Remove((slot, id), out var node)) node.Detach();
    }

    protected override void OnUpdate()
    {
        var isNew = seen != DataManager.changes;
        if (!isNew && Time.RealNow < nextLook) return;
        (seen, nextLook) = (DataManager.changes, Time.RealNow + 1);
        if (DataManager.Player is null) return;
        if (isNew)
            foreach (var node in nodes.Values) node.EvaluateAll();
        else
            foreach (var condition in timed) Evaluate(condition);
    }
}
