namespace Engine;

/// <summary>Opacity and answers to the pointer for everything on its object and below. Groups in groups multiply.</summary>
public sealed class CanvasGroup : Component
{
    internal CanvasPainter? painter;
    internal CanvasGroup? above;

    /// <summary>Opacity, 0 to 1. Graphics that can't be seen are not drawn, but still catch the pointer.</summary>
    public float Alpha
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            painter?.MarkChanged();
        }
    } = 1;

    /// <summary>Whether the controls here answer.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer hits anything here; else it reaches what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>The opacity together with that of the groups above.</summary>
    internal float DrawnAlpha => Math.Clamp(Alpha, 0, 1) * (above?.DrawnAlpha ?? 1);

    /// <summary>Whether no group on the object or above it switches its controls off.</summary>
    public static bool IsInteractable(SceneObject control)
    {
        for (var at = control; at is not null; at = at.Parent)
            if (at.Transform is RectTransform { canvasGroup.Interactable: false }) return false;
        return true;
    }

    private protected override void OnEntered()
    {
        ((RectTransform)Transform).canvasGroup = this;
        Canvases.MarkOrderDirty();
    }

    private protected override void OnLeft()
    {
        var rect = (RectTransform)Transform;
        if (rect.canvasGroup == this) rect.canvasGroup = null;
        Canvases.MarkOrderDirty();
    }
}
