namespace Engine;

/// <summary>The drawing's part in a frame: every camera in its order, then the interface.</summary>
static class Cameras
{
    public static void Draw() { }
}
