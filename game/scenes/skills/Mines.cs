namespace Varnhold.Skerrywar;

/// <summary>Kegs of pitch that squads bury where raiders will come by.</summary>
static class Mines
{
    /// <summary>Height of a keg that jumps out of the ground before it bursts.</summary>
    static readonly Curve jump = Curve.Soft((0, 0), (0.22f, 0.3f), (0.38f, 0.24f));

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Waiting"),
            new AnimatorState("Triggered", new Clip(1.4f)
                .Move((Transform t) => t.LocalPosition.Y, jump, "Body")
                .Switch((Transform t) => t.Object.Active, [(0, true), (0.38f, false)], "Body")
                .Call(0.38f, nameof(ProximityMine.Explode)).Call(1.3f, nameof(ProximityMine.Done))),
        },
    };

    public static readonly ProximityMine mine = Build();

    static ProximityMine Build()
    {
        SceneObject body = new("Body") { Missiles.Ahead(Missiles.Drawn("mine")) },
            shade = new("Shade") { Figures.Shadow(radius: 0.075f), new BatchedSprite() }, staves = FightEffects.Splinters(count: 14);
        shade.Active = false;
        staves.Transform.LocalEuler = new(-90, 0, 0);    // upwards
        var mine = new ProximityMine
        {
            rotatedBody = body.Transform, shade = shade.Transform,
            explosion = staves.Get<ParticleEffect>()!, stamp = Remains.Stain("scorch", GameLayers.background),
        };
        mine.explosion.PlaysOnWake = false;
        _ = new SceneObject("Mine")
        {
            mine, new HeightBasedProjectileSolver { projectilePeakHeight = 0.3f }, new Animator(plan),
            body, shade, staves, mine.stamp.Object,
        };
        return mine;
    }
}
