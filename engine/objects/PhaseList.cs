namespace Engine;

/// <summary>One frame callback: how to call it, and where a component notes its place in the list.</summary>
interface IPhase
{
    static abstract ref int Slot(Component component);
    static abstract void Call(Component component);
}

/// <summary>
/// Components in the order they started to run, grouped by <see cref="OrderAttribute"/>. A walk may add and remove:
/// who leaves is skipped, who comes waits for the next walk.
/// </summary>
sealed class PhaseList<TPhase> where TPhase : struct, IPhase
{
    sealed class Group(int order)
    {
        public readonly int order = order;
        public Component?[] items = new Component?[16];
        public int count, holes, limit;
    }

    Group[] groups = [];
    bool walking;

    public bool Any
    {
        get
        {
            foreach (var group in groups)
                if (group.count > group.holes) return true;
            return false;
        }
    }

    public void Add(Component component)
    {
        ref var slot = ref TPhase.Slot(component);
        if (slot != 0) return;
        var group = GroupOf(component.callbacks.order);
        if (group.count == group.items.Length)
        {
            if (!walking && group.holes > group.count / 2) Compact(group);
            else Array.Resize(ref group.items, group.count * 2);
        }
        group.items[group.count++] = component;
        slot = group.count;
    }

    public void Remove(Component component)
    {
        ref var slot = ref TPhase.Slot(component);
        if (slot == 0) return;
        var group = GroupOf(component.callbacks.order);
        group.items[slot - 1] = null;
        group.holes++;
        slot = 0;
    }

    public void Run()
    {
        var walked = groups;
        foreach (var group in walked)
        {
            if (group.holes > 0) Compact(group);
            group.limit = group.count;
        }
        walking = true;
        foreach (var group in walked) Run(group);
        walking = false;
    }

    static void Run(Group group)
    {
        int i = 0, limit = group.limit;
        while (i < limit)
        {
            try
            {
                for (; i < limit; i++)
                    if (group.items[i] is { } component) TPhase.Call(component);
            }
            catch (Exception e)
            {
                // The component that failed may have left the list. Then only the trace tells its name.
                Log.Exception(e, group.items[i]);
                i++;
            }
        }
    }

    Group GroupOf(int order)
    {
        foreach (var group in groups)
            if (group.order == order) return group;
        var added = new Group(order);
        groups = [.. groups.Append(added).OrderBy(g => g.order)];
        return added;
    }

    static void Compact(Group group)
    {
        var kept = 0;
        for (var i = 0; i < group.count; i++)
        {
            if (group.items[i] is not { } component) continue;
            group.items[kept++] = component;
            TPhase.Slot(component) = kept;
        }
        Array.Clear(group.items, kept, group.count - kept);
        group.count = kept;
        group.holes = 0;
    }
}
