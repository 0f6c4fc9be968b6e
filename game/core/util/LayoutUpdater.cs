namespace Qel.Utilities;

/// <summary>Arranges a part of the interface at once, for whoever needs its sizes before the next frame.</summary>
public sealed class LayoutUpdater : Component
{
    /// <summary>The part; the object itself if none is named.</summary>
    public Transform? root;

    /// <summary>Whether it is also arranged each time that the object is switched on.</summary>
    public bool updateOnEnable;

    protected override void OnEnable()
    {
        if (updateOnEnable) Refresh();
    }

    public void Refresh()
    {
        root ??= Transform;
        if (root.Object.ActiveInScene) root.Object.RebuildLayoutsNow();
    }
}
