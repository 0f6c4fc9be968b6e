using System.Collections.Concurrent;

namespace Engine;

/// <summary>Plays the clips of a plan on its object: named states on layers, changed by code or by parameters.</summary>
/// <remarks>
/// A disabled animator stands still, and triggers wait for it. When its object goes off, it goes back to the first
/// states but keeps its parameters. A field that no clip moves any more gets back the value it had before.
/// </remarks>
public sealed class Animator : Component
{
    static readonly AnimatorPlan nothing = [];
    static readonly ConcurrentDictionary<int, string> names = new();

    readonly Dictionary<int, float> parameters = [];
    PlayingLayer[]? layers;
    MovedThing[] moved = [];
    internal int slot;

    public Animator() { }

    public Animator(AnimatorPlan plan) => Plan = plan;

    public AnimatorPlan Plan
    {
        get;
        set
        {
            Release();
            layers = null;
            moved = [];
            field = value;
        }
    } = nothing;

    /// <summary>How fast the clips play: 0 freezes everything as it is, 1 is normal.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it goes on while the game is paused or slowed.</summary>
    public bool InRealTime { get; set; }

    /// <summary>How far the first layer's state is: 1 is the end of the clip. It goes on growing from there.</summary>
    public float NormalisedTime => Layers.Length == 0 ? 1 : (float)Layers[0].Phase;

    /// <summary>The first layer's clip was played to its end, or once through if it loops.</summary>
    public bool IsFinished => NormalisedTime >= 1;

    internal Span<MovedThing> Moved => moved;

    internal bool StandsStill => Speed == 0 || !IsRunning;

    PlayingLayer[] Layers => layers ??= Begin();

    /// <summary>Makes what clips move for the first time as quick as later on. May be called from any thread.</summary>
    public static void Rehearse() => ClipMember.Rehearse();

    /// <summary>The lasting number of a state's or parameter's name.</summary>
    public static int Id(string name)
    {
        var id = StableHash.Of(name);
        if (names.GetOrAdd(id, name) != name)
            throw new InvalidOperationException($"\"{name}\" and \"{names[id]}\" have the same number; rename one");
        return id;
    }

    /// <summary>Goes to a state, unless its clip is just playing. The state counts at once and shows from this frame on.</summary>
    public void Play(int state)
    {
        if (Find(state) is var (layer, asked) && !layer.IsPlaying(asked)) layer.Start(asked, 0);
    }

    /// <summary>Goes to a state and a moment of it, whatever is playing.</summary>
    /// <param name="at">0 is the start of the clip, 1 its end.</param>
    /// <param name="ended">Called once when the clip comes to its end; not if something else is played before.</param>
    public void Play(int state, float at, Action? ended = null)
    {
        if (Find(state) is var (layer, asked)) layer.Start(asked, at, ended);
    }

    public void Play(string state) => Play(Id(state));

    public void Play(string state, float at, Action? ended = null) => Play(Id(state), at, ended);

    public bool IsIn(string state) => Find(Id(state)) is var (layer, asked) && layer.State == asked;

    /// <summary>Moves the first layer's clip to a time, without the method calls that lie before it.</summary>
    public void JumpTo(float seconds)
    {
        if (Layers.Length > 0) Layers[0].JumpTo(seconds);
    }

    public void Set(int parameter, float value) => parameters[parameter] = value;

    public void Set(int parameter, bool value) => parameters[parameter] = value ? 1 : 0;

    /// <summary>Sets off the transition that waits for this trigger: now, or as soon as a state is playing that has one.</summary>
    public void Trigger(int parameter) => parameters[parameter] = 1;

    public void Set(string parameter, float value) => Set(Id(parameter), value);

    public void Set(string parameter, bool value) => Set(Id(parameter), value);

    public void Trigger(string parameter) => Trigger(Id(parameter));

    public float GetWeight(int layer) => Layers[layer].Weight;

    /// <summary>How much a layer covers those before it, 0 to 1.</summary>
    public void SetWeight(int layer, float weight) => Layers[layer].Weight = weight;

    /// <summary>Plays on by some seconds, whatever the speed. With 0 seconds a state that was just asked for shows at once.</summary>
    public void Advance(float seconds) => Advance(seconds, inFrame: false);

    internal void AdvanceInFrame() => Advance(Animations.Delta(InRealTime) * Speed, inFrame: true);

    void Advance(float seconds, bool inFrame)
    {
        var wasRunning = IsRunning;
        foreach (var layer in Layers)
        {
            layer.Advance(seconds, inFrame);
            // A method that a clip called may have destroyed or stopped this animator.
            if (IsDestroyed || wasRunning && !IsRunning) return;
        }
        ShowPose();
    }

    /// <summary>Writes what all layers show together into the object.</summary>
    internal void ShowPose()
    {
        var targets = Plan.Targets;
        foreach (var layer in Layers)
        {
            if (layer.Weight <= 0) continue;
            layer.AddTo(moved);
            for (var i = 0; i < moved.Length; i++) moved[i].Cover(targets[i], Object, layer.Weight);
        }
        for (var i = 0; i < moved.Length; i++) moved[i].Write(targets[i]);
    }

    internal float Parameter(int id) => parameters.GetValueOrDefault(id);

    internal bool TakeTrigger(int id)
    {
        if (Parameter(id) == 0) return false;
        parameters[id] = 0;
        return true;
    }

    private protected override void OnEntered() => Animations.Enter(this);

    private protected override void OnLeft() => Animations.Leave(this);

    private protected override void OnObjectOff()
    {
        Release();
        foreach (var layer in layers ?? []) layer.Begin();
    }

    PlayingLayer[] Begin()
    {
        moved = new MovedThing[Plan.Targets.Count];
        return [.. Plan.Layers.Select(l => new PlayingLayer(this, l))];
    }

    /// <summary>Gives every field that clips have moved the value it had before.</summary>
    void Release()
    {
        for (var i = 0; i < moved.Length; i++) moved[i].Release(Plan.Targets[i]);
    }

    (PlayingLayer Layer, AnimatorState State)? Find(int id)
    {
        var (layer, state) = Plan.Find(id);
        if (state is not null) return (Layers[layer], state);
        if (Plan.IsNewlyMissed(id)) Log.Warning($"{this} has no state \"{names.GetValueOrDefault(id, id.ToString())}\"");
        return null;
    }
}
