namespace Varnhold.Skerrywar;

/// <summary>
/// What all figures in a fight have in common, as a tree of objects: a flat picture that hops, its shadow, and a body that others push and
/// hit.
/// </summary>
static class Figures
{
    public static readonly Material figure = new(Shader.Named("figure"), "Figure");
    static readonly Material mark = new Material(Shader.Named("figure"), "Blow").Switch("_MARK_ON");
    static readonly Material shadow = new(Shader.Named("shadow"), "Shadow");

    /// <summary>Tells the shader that a figure is not hurt and stands on the ground.</summary>
    public static readonly Colour unhurt = new(0, 0, 0, 0.5f);

    /// <summary>Adds the trace of a blade in the air, which the clip of a blow shows for a moment.</summary>
    public static void AddSwing(Agent agent, bool isWide = false)
    {
        var trace = new SceneObject(FigureClips.swing, GameLayers.background.number)
        {
            new SpriteRenderer(Pictures.Named(isWide ? "marks.heavyswing" : "marks.swing")) { Material = mark, Colour = unhurt },
            new BatchedSprite(),
        };
        trace.Transform.LocalPosition = new(0, 0, -0.05f);
        trace.Active = false;
        agent.Object.Child("Figure/Picture")!.Add(trace);
    }

    /// <summary>Adds the hero's hammer, which is hidden until he uses it.</summary>
    public static void AddHammer(Agent agent)
    {
        var hammer = new SceneObject(FigureClips.hammer, agent.Object.Layer) { Missiles.Drawn("old-hammer"), new BatchedSprite() };
        hammer.Transform.LocalPosition = new(0, 0, -0.03f);
        hammer.Active = false;
        agent.Object.Child("Figure/Picture")!.Add(hammer);
    }

    /// <summary>
    /// Adds a shield. It is seen in the soldier's picture, and holds the arrows that stick in it. The soldier needs his sword before.
    /// </summary>
    public static void AddShield(Agent agent)
    {
        var board = new SceneObject("Shield", agent.Object.Layer);
        board.Transform.LocalPosition = new(0, 0.13f, 0.08f);
        var arrows = new SpriteStamperRoot { capacity = 8 };
        board.Add(arrows);
        agent.Object.Add(board);
        agent.Object.Add(new Shield { shield = board.Transform, stamperRoot = arrows, blockEffect = FightEffects.clash });
    }

    /// <summary>The soft shadow of something that stands on the ground.</summary>
    public static SpriteRenderer Shadow(float radius) =>
        new(new(Texture.White, new(0, 0, 1, 1), new(0.5f), 1 / (2 * radius))) { Material = shadow, Colour = unhurt };

    /// <param name="look">Name of the picture that has all poses of the figure.</param>
    public static Agent Build(string look, int layer, float size, BlowTimes blow, bool hitsTwice = false)
    {
        var ground = Shadow(radius: 0.085f);
        var agent = new Agent { groundSprite = ground };
        var body = Pictures.Named(look + ".body");
        var person = new SceneObject(look, layer)
        {
            agent, new Body(), new Ragdoller(), new Flinch(), new Stun(), new Death(), new Animator(FigureClips.For(look, blow, hitsTwice)),
            new SphereCollider { Radius = 0.12f, Centre = new(0, 0.15f, 0) },
            new SceneObject("Figure", layer)
            {
                new Tilt(),
                new SceneObject("Picture", layer)
                {
                    new Billboard { flipWithCamera = true },
                    new SpriteRenderer(body) { Material = figure, Colour = unhurt },
                    new SpriteAnimator
                    {
                        animatedSprite = body,
                        fallenSprite = Pictures.Named(look + ".dead"),
                        partSprite = Banners.Part(Colour.Hex("2e2c38"), Colour.Hex("211f2a")),
                    },
                },
            },
            new SceneObject("Shadow", layer) { ground, new BatchedSprite() },
        };
        person.Transform.LocalScale = new(size);
        return agent;
    }
}
