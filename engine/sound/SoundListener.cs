namespace Engine;

/// <summary>The ears: sounds on objects are heard from where this is. The one enabled last counts.</summary>
public sealed class SoundListener : Component
{
    static readonly List<SoundListener> enabled = [];

    internal static SoundListener? Current => enabled.Count > 0 ? enabled[^1] : null;

    private protected override void OnEntered() => enabled.Add(this);

    private protected override void OnLeft() => enabled.Remove(this);
}
