namespace Engine;

/// <summary>Keeps the list of fingers.</summary>
static class TouchScreen
{
    public static List<Touch> Touches { get; } = [];

    /// <summary>Whether a finger came or left in this frame.</summary>
    public static bool HasChanged => Touches.Exists(static t => t.Phase != TouchPhase.Held);

    public static void BeginFrame()
    {
        Touches.RemoveAll(static t => !t.IsDown);
        for (var i = 0; i < Touches.Count; i++) Touches[i] = Touches[i] with { Delta = Vector2.Zero, Phase = TouchPhase.Held };
    }

    public static void Begin(ulong finger, Vector2 position) =>
        Touches.Add(new(FreeId(), position, Vector2.Zero, TouchPhase.Began) { Finger = finger });

    /// <summary>
    /// Moves a finger or takes it away. False, with nothing done, if it came only in this frame: the game has yet to see that.
    /// </summary>
    public static bool TryChange(ulong finger, Vector2 position, TouchPhase phase)
    {
        for (var i = 0; i < Touches.Count; i++)
        {
            var touch = Touches[i];
            if (touch.Finger != finger || !touch.IsDown) continue;
            if (touch.Phase == TouchPhase.Began) return false;
            Touches[i] = touch with { Position = position, Delta = touch.Delta + position - touch.Position, Phase = phase };
            return true;
        }
        return true;
    }

    public static void Release()
    {
        for (var i = 0; i < Touches.Count; i++) Touches[i] = Touches[i] with { Phase = TouchPhase.Cancelled };
    }

    static int FreeId()
    {
        for (var id = 1; ; id++)
        {
            var taken = false;
            foreach (var touch in Touches) taken |= touch.Id == id;
            if (!taken) return id;
        }
    }
}
