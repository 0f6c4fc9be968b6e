namespace Varnhold.Skerrywar;

/// <summary>Those who fight, as templates.</summary>
static class Soldiers
{
    static readonly Material figure = new(Shader.Named("figure"), "Figure");

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Idle", Hop(1, 0)),
            new AnimatorState("Walk", Hop(1, 0.05f)),
        },
    };

    /// <summary>Two hops make one round.</summary>
    static Clip Hop(float seconds, float height) => new Clip(seconds, loops: true)
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, 0), (seconds / 4, height), (seconds / 2, 0), (seconds * 3 / 4, height), (seconds, 0)), "Figure");

    public static Agent Recruit(bool isHero) => Figure(isHero ? "Hero" : "Soldier", GameLayers.enBodies.number, isHero ? 1.2f : 1, person =>
    {
        person.Add(new EnglishFormationAgent());
        person.Add(new EnglishPatherAgent());
        person.Add(new AgentSelected());
        person.Add(new Selectable());
        if (isHero) person.Add(new Standard());
    });

    public static Agent Raider() => Figure("Raider", GameLayers.viBodies.number, 1, static _ => { });

    static Agent Figure(string name, int layer, float size, Action<SceneObject> add)
    {
        var shadow = new SpriteRenderer(Pictures.Named("soldier")) { Material = figure };
        var agent = new Agent { groundSprite = null };
        var person = new SceneObject(name, layer)
        {
            agent, new Body(), new Stun(), new Animator(plan), new SphereCollider { Radius = 0.12f, Centre = new(0, 0.15f, 0) }, new Follower(),
            new SceneObject("Figure", layer)
            {
                new SceneObject("Picture", layer)
                {
                    shadow, new SpriteAnimator { animatedSprite = Pictures.Named("soldier"), partSprite = Banners.Part(Colour.Hex("2e2c38"), Colour.Hex("211f2a")) }, new Billboard { flipWithCamera = true },
                },
            },
        };
        add(person);
        person.Transform.LocalScale = new(size);
        agent.baseScale = 1;
        return agent;
    }
}
