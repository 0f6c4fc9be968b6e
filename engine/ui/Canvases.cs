namespace Engine;

/// <summary>The interface's part in a frame.</summary>
static class Canvases
{
    /// <summary>Lays out and fills what changed, just before drawing.</summary>
    public static void Refresh() { }
}
