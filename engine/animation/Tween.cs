namespace Engine;

/// <summary>A value on its way to another. The tween ends with its component, but goes on while the object is off.</summary>
/// <remarks><code>icon.ScaleTo(new(1.5f), 0.3f).After(3).Then(() => icon.ScaleTo(Vector3.One, 1));</code></remarks>
public sealed class Tween : IWait
{
    readonly Component owner;
    readonly float seconds;
    readonly Func<Action<float>> begin;
    Action<float>? apply;
    Action? then;
    Func<float, float> ease = Engine.Ease.Out;
    double time;
    float ways = 1;
    bool turnsBack, inRealTime, isNew = true;

    Tween(Component owner, float seconds, Func<Action<float>> begin)
    {
        this.owner = owner;
        this.seconds = seconds;
        this.begin = begin;
        Animations.Enter(this);
    }

    /// <summary>Whether the tween has arrived or was stopped, or its component is gone. Routines can wait for it.</summary>
    public bool Done { get; private set; }

    /// <param name="get">Asked for the value to start from, when the way begins.</param>
    /// <param name="mix">What lies between two values, such as <c>Maths.Lerp</c>.</param>
    public static Tween Start<T>(Component owner, Func<T> get, T to, float seconds, Action<T> set, Func<T, T, float, T> mix) =>
        new(owner, seconds, () =>
        {
            var from = get();
            return share => set(mix(from, to, share));
        });

    public Tween After(float delay)
    {
        time = -delay;
        return this;
    }

    /// <param name="curve">Takes the share of the time to the share of the way; both go from 0 to 1.</param>
    public Tween Ease(Func<float, float> curve)
    {
        ease = curve;
        return this;
    }

    /// <summary>Goes there and back again, <paramref name="times"/> times or for ever.</summary>
    public Tween BackAndForth(int times = int.MaxValue)
    {
        turnsBack = true;
        ways = 2f * times;
        return this;
    }

    /// <summary>Starts over whenever it arrives.</summary>
    public Tween Endlessly()
    {
        ways = float.PositiveInfinity;
        return this;
    }

    /// <summary>Goes on while the game is paused or slowed.</summary>
    public Tween InRealTime()
    {
        inRealTime = true;
        return this;
    }

    /// <summary>What to do on arrival: start the next tween, for a chain.</summary>
    public Tween Then(Action action)
    {
        then += action;
        return this;
    }

    /// <summary>Goes on from another moment, in seconds since the way began.</summary>
    public void JumpTo(float moment) => time = moment;

    /// <summary>Ends the tween: the value stays where it is, and what was to follow does not happen.</summary>
    public void Stop() => Done = true;

    internal void Advance()
    {
        if (owner.IsDestroyed) Done = true;
        if (Done) return;
        if (!isNew) time += Animations.Delta(inRealTime);
        isNew = false;
        if (time < 0) return;
        try { Move(); }
        catch (Exception e)
        {
            Done = true;
            Log.Exception(e, owner);
        }
    }

    void Move()
    {
        var gone = time >= (double)seconds * ways - 1e-5 ? ways : time / seconds;
        var arrived = gone == ways;
        var share = turnsBack ? Math.Abs((gone + 1) % 2 - 1) : arrived ? 1 : gone % 1;
        apply ??= begin();
        apply(ease((float)share));
        if (!arrived || Done) return;
        Done = true;
        then?.Invoke();
    }
}
