namespace Engine;

/// <summary>Something a routine can wait for. Asked once a frame.</summary>
public interface IWait
{
    bool Done { get; }
}

/// <summary>What a routine may yield besides null, which waits for the next frame. May be kept and used again.</summary>
public sealed class Wait
{
    internal enum Kind { Seconds, RealSeconds, EndOfFrame }

    internal readonly Kind kind;
    internal readonly float seconds;

    Wait(Kind kind, float seconds = 0) => (this.kind, this.seconds) = (kind, seconds);

    /// <summary>Waits until this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new(Kind.EndOfFrame);

    /// <summary>Waits in game time.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    /// <summary>Waits in time that also passes while the game is paused or slowed.</summary>
    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);
}
