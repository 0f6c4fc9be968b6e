namespace Engine;

/// <summary>The part of animators and tweens in a frame.</summary>
static class Animations
{
    public static void Advance() { }
}
