namespace Engine;

/// <summary>Tells the interface what the mouse and the fingers do.</summary>
static class Pointers
{
    static readonly List<Pointer> all = [];

    /// <summary>Takes over one frame's news. A pointer that is not there any more lets go of everything, without a click.</summary>
    public static void Deliver(IReadOnlyList<PointerFrame> frames)
    {
        for (var i = all.Count - 1; i >= 0; i--)
        {
            if (IsAmong(all[i].Id, frames)) continue;
            var gone = all[i];
            all.RemoveAt(i);
            gone.LetGo();
        }
        for (var i = 0; i < frames.Count; i++) PointerOf(frames[i].Id).Follow(frames[i]);
    }

    /// <summary>Takes an object that went off out of all that pointers do. If it comes back, it starts anew.</summary>
    public static void Forget(SceneObject gone)
    {
        foreach (var pointer in all) pointer.Forget(gone);
    }

    static Pointer PointerOf(int id)
    {
        foreach (var pointer in all)
            if (pointer.Id == id) return pointer;
        var added = new Pointer(id);
        all.Add(added);
        return added;
    }

    static bool IsAmong(int id, IReadOnlyList<PointerFrame> frames)
    {
        for (var i = 0; i < frames.Count; i++)
            if (frames[i].Id == id) return true;
        return false;
    }
}
