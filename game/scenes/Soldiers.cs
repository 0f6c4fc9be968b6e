namespace Varnhold.Skerrywar;

/// <summary>What a squad of the player's fights with. One tells them apart by it from afar.</summary>
enum SoldierKind { swordsman, spearman, archer, shieldbearer }

/// <summary>Those who fight, as templates.</summary>
static class Soldiers
{
    const float heroSize = 1.2f, bruteSize = 1.6f;

    public static readonly Material figure = new(Shader.Named("figure"), "Figure");
    static readonly Material shadow = new(Shader.Named("shadow"), "Shadow");

    /// <summary>For the shader: whole, and standing on the ground.</summary>
    public static readonly Colour unhurt = new(0, 0, 0, 0.5f);

    static readonly Dictionary<string, AnimatorPlan> plans = [];

    public static Agent Recruit(SoldierKind kind = SoldierKind.swordsman, bool isHero = false)
    {
        var agent = Figure("defender." + (isHero ? "hero" : kind), GameLayers.enBodies.number, isHero ? heroSize : 1);
        var person = agent.Object;
        person.Add(new EnglishFormationAgent());
        person.Add(new EnglishPatherAgent());
        person.Add(new AgentSelected());
        person.Add(new Selectable());
        person.Add(Banners.Ray());
        if (isHero)
        {
            agent.baseScale = heroSize;    // he only looks larger
            person.Add(new Standard());
            person.Child("Figure")!.Add(Banners.Flag(heroSize));
        }
        else if (kind == SoldierKind.spearman) person.Child("Figure/Picture")!.Add(Spear(person.Layer));
        return agent;
    }

    public static Agent Raider() => Viking("raider.axeman", VikingType.Sword, 1);

    /// <summary>A raider like two.</summary>
    public static Agent Brute() => Viking("brute.axeman", VikingType.Tank, bruteSize);

    static Agent Viking(string look, VikingType kind, float size)
    {
        var agent = Figure(look, GameLayers.viBodies.number, size);
        agent.Object.Add(new VikingAgent { kind = kind });
        return agent;
    }

    /// <param name="look">The name of his picture. Others of that name, with "-left", "-right" and "-land", show his steps.</param>
    static Agent Figure(string look, int layer, float size)
    {
        const float shadowRadius = 0.085f;
        var ground = new SpriteRenderer(new(Texture.White, new(0, 0, 1, 1), new(0.5f), 1 / (2 * shadowRadius))) { Material = shadow, Colour = unhurt };
        var agent = new Agent { groundSprite = ground };
        var person = new SceneObject(look, layer)
        {
            agent, new Body(), new Stun(), new Animator(PlanFor(look)), new SphereCollider { Radius = 0.12f, Centre = new(0, 0.15f, 0) }, new Follower(),
            new SceneObject("Figure", layer)
            {
                new SceneObject("Picture", layer)
                {
                    new Billboard { flipWithCamera = true },
                    new SpriteRenderer(Pictures.Named(look)) { Material = figure, Colour = unhurt },
                    new SpriteAnimator { animatedSprite = Pictures.Named(look), partSprite = Banners.Part(Colour.Hex("2e2c38"), Colour.Hex("211f2a")) },
                },
            },
            new SceneObject("Shadow", layer) { ground, new BatchedSprite() },
        };
        person.Transform.LocalScale = new(size);
        return agent;
    }

    /// <summary>In the hand that the picture of a spearman holds out. It is drawn along the pivot's way ahead.</summary>
    static SceneObject Spear(int layer)
    {
        var behindTheHand = new Vector3(0, -0.05f, 0.1f);    // as the camera looks
        var spear = new SceneObject("Spear", layer) { new SpriteRenderer(Pictures.Named("spear")) { Material = figure, Colour = unhurt }, new BatchedSprite() };
        spear.Transform.LocalEuler = new(90, 0, 0);
        var pivot = new SceneObject("SpearPivot", layer) { spear };
        pivot.Transform.LocalPosition = new Vector3(0.102f, 0.147f, 0) + behindTheHand;
        pivot.Transform.LocalEuler = new(-90, 0, 0);
        return pivot;
    }

    static AnimatorPlan PlanFor(string look)
    {
        if (plans.TryGetValue(look, out var known)) return known;
        const string picture = "Figure/Picture";
        Sprite left = Pictures.Named(look + "-left"), right = Pictures.Named(look + "-right"), landing = Pictures.Named(look + "-land");
        return plans[look] = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle"),
                new AnimatorState("Walk", new Clip(1, loops: true)
                    .Show((SpriteAnimator s) => s.animatedSprite, [left, left, left, landing, right, right, right, landing], picture)
                    .Move((Transform t) => t.LocalPosition.Y, Hops(height: 0.05f), "Figure")),
            },
        };
    }

    /// <summary>Two in a second, with a short rest on the ground after each.</summary>
    static Curve Hops(float height)
    {
        const float flight = 0.4f;
        var slope = 4 * height / flight;
        return new([.. new[] { 0, 0.5f }.SelectMany(start => new CurveKey[]
        {
            new(start, 0, 0, slope), new(start + flight / 2, height), new(start + flight, 0, -slope),
        })]);
    }
}
