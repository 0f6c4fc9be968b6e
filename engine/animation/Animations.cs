namespace Engine;

/// <summary>The part of animators and tweens in a frame.</summary>
static class Animations
{
    static readonly PhaseList<AnimatorPhase> animators = new();
    static readonly List<Tween> tweens = [];

    public static void Enter(Animator animator) => animators.Add(animator);

    public static void Leave(Animator animator) => animators.Remove(animator);

    public static void Enter(Tween tween) => tweens.Add(tween);

    public static void Advance()
    {
        animators.Run();
        var count = tweens.Count;
        for (var i = 0; i < count; i++) tweens[i].Advance();
        tweens.RemoveAll(static t => t.Done);
    }

    /// <summary>Seconds since the last frame. A slow frame holds up what runs in real time too, so that nobody misses the show.</summary>
    public static float Delta(bool real) => real ? Math.Min(Time.RealDelta, Time.LongestDelta) : Time.Delta;

    readonly struct AnimatorPhase : IPhase
    {
        public static ref int Slot(Component component) => ref ((Animator)component).slot;
        public static void Call(Component component) => ((Animator)component).AdvanceInFrame();
    }
}
