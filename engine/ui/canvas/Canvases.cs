namespace Engine;

/// <summary>The interface's part in a frame.</summary>
public static class Canvases
{
    static readonly List<Canvas> canvases = [];
    static CanvasPainter screen = new();
    static bool orderChanged;
    static Vector2 fittedSize;

    internal static CanvasPainter OverScreen => screen;

    /// <summary>Whether a menu covers the whole screen, so that nobody sees what cameras draw on it.</summary>
    public static bool HideWorld => screen.HidesWorld;

    /// <summary>Brings sizes, places and vertices up to date at once, as is done anyway before each drawing.</summary>
    public static void Refresh()
    {
        if (!fittedSize.Equals(Screen.Size))
        {
            fittedSize = Screen.Size;
            // components hear of their new size and may add or hide canvases
            for (var i = 0; i < canvases.Count; i++) canvases[i].FitScreen();
            screen.MarkChanged();
        }
        Layout.Run();
        if (orderChanged) CollectOrder();
        Text.Settle();
        screen.Refresh();
        for (var i = 0; i < canvases.Count; i++) canvases[i].Painter?.Refresh();
    }

    /// <summary>Draws the interface over everything that the cameras have drawn.</summary>
    /// <param name="overNothing">Whether no camera draws a world on the screen, and so none wipes out the last picture.</param>
    internal static void Draw(bool overNothing) => screen.DrawOverScreen(overNothing);

    /// <summary>Forgets the last picture, for a new start in the same process.</summary>
    internal static void Reset() => screen = new();

    /// <summary>Notes that something came, went or changed its place in the order of drawing.</summary>
    internal static void MarkOrderDirty() => orderChanged = true;

    internal static void Enter(Canvas canvas)
    {
        canvases.Add(canvas);
        orderChanged = true;
    }

    internal static void Leave(Canvas canvas)
    {
        canvases.Remove(canvas);
        canvas.PaintElsewhere();
        orderChanged = true;
    }

    static void CollectOrder()
    {
        orderChanged = false;
        canvases.Sort(static (a, b) => CompareInTree(a.Object, b.Object));
        screen.Order.Begin();
        foreach (var canvas in canvases)
        {
            if (canvas.Root == canvas && canvas.InWorld)
            {
                canvas.PaintInWorld();
                continue;
            }
            canvas.PaintElsewhere();
            if (canvas.Root == canvas) screen.Order.Add(canvas);
        }
        screen.Order.End();
        screen.MarkChanged();
    }

    /// <summary>Compares two objects by their place in the tree: parents and earlier siblings come first.</summary>
    static int CompareInTree(SceneObject a, SceneObject b)
    {
        int depthA = Depth(a), depthB = Depth(b), deeper = depthA.CompareTo(depthB);
        for (; depthA > depthB; depthA--) a = a.Parent!;
        for (; depthB > depthA; depthB--) b = b.Parent!;
        if (a == b) return deeper;
        while (a.Parent != b.Parent) (a, b) = (a.Parent!, b.Parent!);
        return a.Scene == b.Scene ? a.SiblingIndex.CompareTo(b.SiblingIndex) : IndexOf(a.Scene).CompareTo(IndexOf(b.Scene));

        static int Depth(SceneObject at) => at.Parent is { } parent ? Depth(parent) + 1 : 0;

        static int IndexOf(Scene? scene)
        {
            for (var i = 0; i < Scenes.All.Count; i++)
                if (Scenes.All[i] == scene) return i;
            return int.MaxValue;   // kept objects outlive all scenes, so they lie on top
        }
    }
}
