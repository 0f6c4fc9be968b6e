namespace Engine;

/// <summary>What happens to the sound of a layer on its way.</summary>
abstract class Effect
{
    /// <summary>Changes one channel in place.</summary>
    public abstract void Apply(Span<float> sound, in Note note);
}
