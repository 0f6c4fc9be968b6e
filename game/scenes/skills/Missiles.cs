namespace Varnhold.Skerrywar;

/// <summary>All that is shot and thrown, as templates. Each shooter takes copies from them.</summary>
static class Missiles
{
    static readonly Material slender = new Material(Shader.Named("figure"), "Arrows").With("_Flying", 1);

    public static readonly Arrow arrow = Pointed(new Arrow { initialPoolSize = 64 }, "defender-arrow");
    public static readonly Arrow raiderArrow = Pointed(new Arrow { initialPoolSize = 48 }, "raider-arrow");
    public static readonly TankArcherArrow greatArrow = Pointed(new TankArcherArrow(), "great-arrow");
    public static readonly ThrowingAxe axe = Axe();
    public static readonly Torch torch = Torch();

    /// <summary>All missiles, so that they can be made ready before a battle.</summary>
    public static SelfPoolingPrefab[] All => [arrow, raiderArrow, greatArrow, axe, torch];

    static T Pointed<T>(T missile, string look) where T : PointedMissile
    {
        var picture = Drawn(look);
        picture.Material = slender;
        missile.canGrow = true;
        (missile.spriteRenderer, missile.stampedSprites) = (picture, [Pictures.Named(look + "-stuck")]);
        (missile.arrowSmash, missile.arrowSplash) = (FightEffects.arrowSmash, FightEffects.arrowSplash);
        Body(look, missile, Ahead(picture));
        return missile;
    }

    static ThrowingAxe Axe()
    {
        var rotator = new SceneObject("Rotator") { Ahead(Drawn("throwing-axe")) };
        var axe = new ThrowingAxe { canGrow = true, rotator = rotator.Transform };
        Body("Axe", axe, rotator);
        return axe;
    }

    static Torch Torch()
    {
        const int sparksPerSecond = 40;
        var sparks = new ParticleEffect
        {
            Rate = sparksPerSecond, Life = (0.15f, 0.4f), Speed = (0, 0.2f), Shape = EmitShape.Ball(0.03f), Pull = new(0, 0.8f, 0),
            Size = (0.015f, 0.035f), SizeOverLife = Curve.Linear((0, 1), (1, 0.2f)),
            Sprites = Effects.Frames("spark"), Colours = new((0, Colour.Hex("ff8f35")), (1, Colour.Hex("ffd56e"))),
        };
        var flame = new SceneObject("Sparks", GameLayers.background.number) { sparks };
        flame.Transform.LocalPosition = new(0, 0.1f, 0);
        var torch = new Torch { canGrow = true, impactEffect = FightEffects.torchBurst, impactSound = "Sfx/Torch/Land" };
        _ = new SceneObject("Torch")
        {
            torch, new HeightBasedProjectileSolver { projectilePeakHeight = 0.45f, projectilePeakError = 0.15f },
            new SceneObject("Picture") { Drawn("torch"), new BatchedSprite() }, flame,
        };
        return torch;
    }

    /// <summary>The picture of a missile, with the same outline as people have.</summary>
    public static SpriteRenderer Drawn(string look) => new(Pictures.Named(look)) { Material = Figures.figure, Colour = Figures.unhurt };

    /// <summary>Turns a picture, which stands upright, so that it points along its object's forward axis.</summary>
    public static SceneObject Ahead(SpriteRenderer picture)
    {
        var turned = new SceneObject("Picture") { picture, new BatchedSprite() };
        turned.Transform.LocalEuler = new(90, 0, 0);
        return turned;
    }

    static void Body(string name, Shootable missile, SceneObject picture) => _ = new SceneObject(name, GameLayers.debris.number)
    {
        missile, new RigidBody { Mass = 0.1f, Kinematic = true }, new SphereCollider { Radius = 0.04f, Enabled = false }, picture,
    };
}
