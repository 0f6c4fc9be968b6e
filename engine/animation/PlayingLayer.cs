namespace Engine;

/// <summary>What one layer of one animator is doing.</summary>
sealed class PlayingLayer(Animator animator, AnimatorLayer layer)
{
    AnimatorState state = layer.States[0];
    double phase;
    bool isNew = true;     // nothing of the state was played yet, not even its first moment
    int starts;
    Action? ended;
    float fade, fadeLeft;
    (ClipValue Value, float Share)[] fadedFrom = [];

    public float Weight { get; set; } = layer.Weight;

    public AnimatorState State => state;

    /// <summary>1 is the end of the clip, 2 that of its second round, and so on, also for clips that stand still then.</summary>
    public double Phase => state.Parts.Length == 0 ? 1 : phase;

    /// <summary>Whether the layer really plays a state, and does not just rest at the end of its clip because nothing followed.</summary>
    public bool IsPlaying(AnimatorState asked) => state == asked && (phase < 1 || state.MixFor(animator).Main is not { Loops: false });

    public void Begin() => Start(layer.States[0], 0);

    public void Start(AnimatorState next, double at, Action? whenEnded = null)
    {
        state = next;
        phase = at;
        ended = whenEnded;
        isNew = true;
        fadeLeft = 0;
        starts++;
    }

    public void JumpTo(float seconds)
    {
        if (state.MixFor(animator).Seconds is > 0 and var length) Start(state, seconds / length, ended);
    }

    public void Advance(float seconds, bool inFrame)
    {
        Follow(false);
        // A state that starts in this frame shows its very first moment.
        if (!Run(inFrame && isNew ? 0 : seconds) || phase < 1 - ClipEvent.Tolerance) return;
        var rest = (float)Math.Max(0, phase - 1) * state.MixFor(animator).Seconds;    // a clip may end a hair early
        if (ended is { } call)
        {
            ended = null;
            var before = starts;
            animator.ShowPose();
            try { call(); }
            catch (Exception e) { Log.Exception(e, animator); }
            if (starts != before || animator.IsDestroyed) return;
        }
        if (Follow(true)) Run(Math.Min(rest, seconds));
    }

    /// <summary>Takes the first transition that holds.</summary>
    bool Follow(bool clipEnded)
    {
        if (layer.NextFrom(state, animator, clipEnded) is not { } transition) return false;
        if (transition.Fade > 0) RememberLook(animator.Moved);
        Start(transition.To, 0);
        fade = fadeLeft = transition.Fade;
        return true;
    }

    /// <summary>
    /// The old look stands still while it fades. Nobody sees that in so short a time, and so a fade can begin at any moment.
    /// </summary>
    void RememberLook(Span<MovedThing> moved)
    {
        AddTo(moved);
        if (fadedFrom.Length == 0) fadedFrom = new (ClipValue, float)[moved.Length];
        for (var i = 0; i < moved.Length; i++) fadedFrom[i] = moved[i].TakeMix();
    }

    /// <summary>Plays on and calls methods on the way; false when one of them changed the course.</summary>
    bool Run(float seconds)
    {
        var mix = state.MixFor(animator);
        var to = mix.Seconds > 0 ? phase + seconds / mix.Seconds : Math.Max(phase, 1);
        if (mix.Main is { Events.Count: > 0 } clip && !RaiseEvents(clip, to)) return false;
        isNew = false;
        phase = to;
        fadeLeft = Math.Max(0, fadeLeft - seconds);
        return true;
    }

    /// <summary>Stops at each event on the way, so that the called method finds the object as the clip shows it at that moment.</summary>
    bool RaiseEvents(Clip clip, double to)
    {
        const double hair = ClipEvent.Tolerance;
        var from = isNew ? phase - 2 * hair : phase;
        isNew = false;
        var before = (starts, animator.StandsStill);
        var stopped = false;
        var lastRound = clip.Loops ? Math.Floor(to + hair) : 0;
        for (var round = clip.Loops ? Math.Floor(phase) : 0; round <= lastRound; round++)
        {
            foreach (var item in clip.Events)
            {
                var at = round + item.phase;
                if (at <= from + hair || at > to + hair) continue;
                // An event that stops the time lets the others of the same moment happen, but none after it.
                if (stopped && at > phase + hair) return false;
                phase = at;
                animator.ShowPose();
                item.Raise(animator.Object);
                if (starts != before.starts || animator.IsDestroyed) return false;
                stopped = !before.StandsStill && animator.StandsStill;
            }
        }
        return !stopped;
    }

    /// <summary>Adds what the layer shows now to the mixture.</summary>
    public void AddTo(Span<MovedThing> moved)
    {
        var share = fadeLeft > 0 ? 1 - fadeLeft / fade : 1;
        var mix = state.MixFor(animator);
        mix.First?.AddTo(moved, phase, share * (1 - mix.Share));
        if (mix.Share > 0) mix.Second!.AddTo(moved, phase, share * mix.Share);
        if (share == 1) return;
        for (var i = 0; i < moved.Length; i++) moved[i].Add(fadedFrom[i].Value, fadedFrom[i].Share * (1 - share));
    }
}
