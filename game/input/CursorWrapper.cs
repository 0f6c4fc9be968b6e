namespace Varnhold.Skerrywar;

/// <summary>The mouse pointer: its picture, and whether it is seen at all.</summary>
[SettingsAssetPath("game/input")]
public sealed class CursorWrapper : ScriptableObjectSingleton<CursorWrapper>
{
    /// <summary>All who want the pointer to be hidden.</summary>
    static readonly List<object> visibilityBlockers = new(8);

    static Texture? textureCache;

    public Texture? defaultCursor;

    /// <summary>The pixel of the usual picture that points, from its upper left.</summary>
    public Vector2 defaultHotspot;

    static CursorWrapper()
    {
        UserSettings.onUpdated += FollowSettings;
        FollowSettings(Profile.settings);
    }

    public static CursorLock lockState
    {
        get => Cursor.Lock;
        set => Cursor.Lock = value;
    }

    public static bool visible => Cursor.Visible;

    /// <param name="texture">The picture of the pointer; none for the usual one.</param>
    public static void SetCursor(Texture? texture, Vector2 hotspot)
    {
        if (texture is null) (texture, hotspot) = (Instance.defaultCursor, Instance.defaultHotspot);
        if (texture == textureCache) return;
        textureCache = texture;
        Cursor.Show(texture, hotspot);
    }

    public static void AddBlocker(object blocker)
    {
        if (visibilityBlockers.Contains(blocker)) return;
        visibilityBlockers.Add(blocker);
        RefreshVisibility();
    }

    public static void RemoveBlocker(object blocker)
    {
        if (visibilityBlockers.Remove(blocker)) RefreshVisibility();
    }

    /// <summary>Hides the pointer from players who use fingers.</summary>
    static void FollowSettings(UserSettings settings) =>
        HideFromFingers(settings.cursorBehaviour == UserSettings.CursorBehaviour.Touch);

    static void HideFromFingers(bool on)
    {
        var owner = typeof(UserSettings);
        if (on) AddBlocker(owner);
        else RemoveBlocker(owner);
    }

    /// <summary>Lets a mouse that moves be seen all the same, until the next touch: its player has to find the way back.</summary>
    internal static void FollowHand()
    {
        if (Profile.settings.cursorBehaviour != UserSettings.CursorBehaviour.Touch) return;
        if (Controllers.Mouse.IsFinger) HideFromFingers(true);
        else if (!Controllers.Mouse.Delta.Equals(Vector2.Zero)) HideFromFingers(false);
    }

    static void RefreshVisibility()
    {
        visibilityBlockers.RemoveAll(static b => !b.IsAlive());
        Cursor.Visible = visibilityBlockers.Count == 0;
    }
}
