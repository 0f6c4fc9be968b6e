namespace Engine;

/// <summary>Something an animator can be doing: playing a clip, a mixture of clips, or nothing.</summary>
public sealed class AnimatorState
{
    readonly int mixedBy;

    public AnimatorState(string name, Clip? clip = null)
    {
        Name = name;
        Id = Animator.Id(name);
        Parts = clip is null ? [] : [new(0, clip)];
    }

    /// <param name="by">The number that mixes the clips: at a clip's own value it is alone, between two each has its share.</param>
    public AnimatorState(string name, string by, params (float At, Clip Clip)[] clips) : this(name)
    {
        mixedBy = Animator.Id(by);
        Parts = [.. clips.OrderBy(c => c.At).Select(c => new StatePart(c.At, c.Clip))];
    }

    public string Name { get; }

    internal int Id { get; }

    internal StatePart[] Parts { get; }

    /// <summary>What the state plays on an animator with its present parameters.</summary>
    internal ClipMix MixFor(Animator animator)
    {
        if (Parts.Length < 2) return Parts.Length == 0 ? default : new(Parts[0], Parts[0], 0);
        var value = animator.Parameter(mixedBy);
        var i = 1;
        while (i < Parts.Length - 1 && Parts[i].at < value) i++;
        return new(Parts[i - 1], Parts[i], Maths.InverseLerp(Parts[i - 1].at, Parts[i].at, value));
    }
}

/// <summary>Two neighbouring clips of a state, which run in step. <see cref="Share"/> is that of the second.</summary>
readonly record struct ClipMix(StatePart? First, StatePart? Second, float Share)
{
    /// <summary>The clip with the larger share, whose method calls happen.</summary>
    public Clip? Main => (Share < 0.5f ? First : Second)?.clip;

    public float Seconds => First is null ? 0 : Maths.Lerp(First.clip.Seconds, Second!.clip.Seconds, Share);
}

/// <summary>A clip in a state, and where its tracks belong among all that the plan moves.</summary>
sealed class StatePart(float at, Clip clip)
{
    public readonly float at = at;
    public readonly Clip clip = clip;
    int[] places = [];

    public void Settle(List<ClipTarget> targets)
    {
        places = new int[clip.Tracks.Count];
        for (var i = 0; i < places.Length; i++)
        {
            var target = clip.Tracks[i].Target;
            if (!targets.Contains(target)) targets.Add(target);
            places[i] = targets.IndexOf(target);
        }
    }

    /// <summary>Adds what the clip shows at a time to the mixture.</summary>
    /// <param name="phase">1 is the end of the clip, 2 that of its second round.</param>
    public void AddTo(Span<MovedThing> moved, double phase, float share)
    {
        var time = (float)(clip.Loops ? phase - Math.Floor(phase) : Math.Min(phase, 1)) * clip.Seconds;
        for (var i = 0; i < places.Length; i++) moved[places[i]].Add(clip.Tracks[i].ValueAt(time), share);
    }
}
