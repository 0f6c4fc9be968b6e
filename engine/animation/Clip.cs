using System.Linq.Expressions;

namespace Engine;

/// <summary>What happens to an object over some seconds: numbers follow curves, pictures take turns, methods are called.</summary>
/// <remarks>
/// <code>
/// static readonly Clip attack = new Clip(0.5f)
///     .Show((SpriteAnimator s) => s.animatedSprite, swings)
///     .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.2f, 0.1f), (0.5f, 0)), child: "Sword")
///     .Call(0.3f, nameof(Swordsman.Hit));
/// </code>
/// </remarks>
public sealed class Clip(float seconds, bool loops = false) : IShared
{
    readonly List<ClipTrack> tracks = [];
    readonly List<ClipEvent> events = [];

    public float Seconds => seconds;

    public bool Loops => loops;

    internal List<ClipTrack> Tracks => tracks;

    /// <summary>The clip's method calls, in the order of their times.</summary>
    internal List<ClipEvent> Events => events;

    /// <summary>Lets a number follow a curve over the seconds of the clip.</summary>
    /// <param name="what">A field or property of a component, or a part of one, such as <c>(Transform t) => t.LocalPosition.Y</c>.</param>
    /// <param name="child">Path of the object below the animated one that has the component; none for itself.</param>
    public Clip Move<T>(Expression<Func<T, float>> what, Curve curve, string child = "") where T : Component =>
        Add(new(ClipTarget.Of(what, child), curve, []));

    /// <summary>Switches something on and off, each from its time on.</summary>
    public Clip Switch<T>(Expression<Func<T, bool>> what, (float At, bool On)[] steps, string child = "") where T : Component =>
        Add(new(ClipTarget.Of(what, child), null, Array.ConvertAll(steps, s => (s.At, new ClipValue(s.On ? 1 : 0)))));

    /// <summary>Shows pictures one after another, for equal times.</summary>
    public Clip Show<T>(Expression<Func<T, Sprite?>> what, Sprite[] frames, string child = "") where T : Component =>
        Add(new(ClipTarget.Of(what, child), null, [.. frames.Select((f, i) => (seconds * i / frames.Length, new ClipValue(0, f)))]));

    /// <summary>Shows pictures, each from its time on.</summary>
    public Clip ShowFrom<T>(Expression<Func<T, Sprite?>> what, (float At, Sprite Frame)[] frames, string child = "") where T : Component =>
        Add(new(ClipTarget.Of(what, child), null, Array.ConvertAll(frames, static f => (f.At, new ClipValue(0, f.Frame)))));

    /// <summary>Calls the method on every component of the animated object that has it without arguments, also on disabled ones.</summary>
    public Clip Call(float at, string method)
    {
        if (at < 0 || at > seconds)
            throw new ArgumentOutOfRangeException(nameof(at), $"{method} at {at} lies outside a clip of {seconds} seconds");
        var place = events.FindLastIndex(e => e.at <= at) + 1;
        events.Insert(place, new(at, seconds > 0 ? at / seconds : 0, method));
        return this;
    }

    Clip Add(ClipTrack track)
    {
        if (track is { Curve: null, Steps.Length: 0 }) throw new ArgumentException("There is nothing to show");
        tracks.Add(track);
        return this;
    }
}

/// <summary>One thing that a clip moves: along a curve, or in steps.</summary>
readonly record struct ClipTrack(ClipTarget Target, Curve? Curve, (float At, ClipValue Value)[] Steps)
{
    public ClipValue ValueAt(float time)
    {
        if (Curve is not null) return new(Curve.At(time));
        var i = Steps.Length - 1;
        while (i > 0 && Steps[i].At > time + ClipEvent.Tolerance) i--;
        return Steps[i].Value;
    }
}
