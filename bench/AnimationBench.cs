using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>The soldiers of a battle: poses in turn on one layer, an arm that aims on the other.</summary>
[MemoryDiagnoser]
public class AnimationBench
{
    const int Soldiers = 300;

    static readonly int walk = Animator.Id("Walk"), aim = Animator.Id("Aim");

    readonly List<Animator> animators = [];
    float step;

    public sealed class Soldier : Component
    {
        public Sprite? picture;
        public float aimWeight;
        public int steps;

        public void Step() => steps++;
    }

    [GlobalSetup]
    public void Build()
    {
        GameLoop.Reset();
        Sprite[] frames = [.. Enumerable.Range(0, 8).Select(_ => new Sprite(new Texture(1, 1)))];
        var walking = new Clip(0.6f, loops: true)
            .Show((Soldier s) => s.picture, frames)
            .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (0.15f, 0.1f), (0.3f, 0), (0.45f, 0.1f), (0.6f, 0)), "Body")
            .Call(0.3f, nameof(Soldier.Step));
        var plan = new AnimatorPlan
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle", new Clip(1, loops: true).Show((Soldier s) => s.picture, frames)),
                new AnimatorState("Walk", walking),
            },
            new AnimatorLayer
            {
                new AnimatorState("Rest"),
                new AnimatorState("Aiming", new Clip(0.3f).Move((Soldier s) => s.aimWeight, Curve.Soft((0, 0), (0.3f, 1)))),
                { "Rest", "Aiming", When.On("Aim"), 0.1f },
                { "Aiming", "Rest", When.Off("Aim"), 0.1f },
            },
        };
        var template = new SceneObject("Soldier") { new Soldier(), new Animator(plan), new SceneObject("Body") };
        var scene = Scenes.Create("Battle");
        for (var i = 0; i < Soldiers; i++) animators.Add(scene.Add(template.Clone()).Get<Animator>()!);
    }

    /// <summary>Lets all soldiers play on by themselves, as idle ones do.</summary>
    [Benchmark(Baseline = true)]
    public void PlayOn()
    {
        Time.Advance(1 / 60.0);
        Animations.Advance();
    }

    /// <summary>Sets each soldier to the moment of his step in every frame. Now and then he begins or ends to aim.</summary>
    [Benchmark]
    public void Walk()
    {
        step = (step + 0.03f) % 1;
        foreach (var animator in animators)
        {
            animator.Play(walk, step);
            animator.Set(aim, step < 0.5f);
        }
        PlayOn();
    }
}
