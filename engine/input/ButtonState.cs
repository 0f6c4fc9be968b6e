namespace Engine;

/// <summary>Something that can be held down, in this frame and the one before.</summary>
public readonly record struct ButtonState(bool Held, bool HeldBefore)
{
    /// <summary>Went down in this frame.</summary>
    public bool Pressed => Held && !HeldBefore;

    /// <summary>Went up in this frame.</summary>
    public bool Released => !Held && HeldBefore;
}
