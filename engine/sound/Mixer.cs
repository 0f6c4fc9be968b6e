namespace Engine;

/// <summary>The sound's part in a frame: places, fades and voices follow what the game did.</summary>
static class Mixer
{
    public static void Update() { }
}
