using System.Collections.Concurrent;

namespace Varnhold.Skerrywar;

/// <summary>Seconds that each part of a blow takes: to raise the weapon, to stand still where it hits, and to come back.</summary>
readonly record struct BlowTimes(float WindUp, float Contact, float Recovery)
{
    public static readonly BlowTimes light = new(0.28f, 0.05f, 0.4f), heavy = new(0.45f, 0.08f, 0.7f);

    public float Total => WindUp + Contact + Recovery;
}

/// <summary>
/// The movements of figures. Their pictures hold poses; clips lead from one pose to the next, and call what happens on the way.
/// </summary>
static class FigureClips
{
    const string figure = "Figure", picture = "Figure/Picture", spearPivot = picture + "/SpearPivot", spear = spearPivot + "/Spear";

    /// <summary>The child of a figure's picture that is seen while a blade cuts the air.</summary>
    public const string swing = "Swing";

    /// <summary>The child of a hero's picture that he strikes the ground with.</summary>
    public const string hammer = "Hammer";

    /// <summary>Height of the point about which a figure turns over in the air, in parts of its size.</summary>
    const float middle = 0.2f;

    /// <summary>
    /// Place of a spearman's front hand while his spear stands upright, and while he holds it at his hip, in parts of his size.
    /// </summary>
    public static readonly Vector2 handUp = new(0.102f, 0.147f), handAtHip = new(0.09f, 0.126f);

    static readonly ConcurrentDictionary<(string, BlowTimes, bool), AnimatorPlan> plans = [];

    /// <param name="look">The name of the figure's picture.</param>
    /// <param name="hitsTwice">Whether one swing hits two enemies, one after the other.</param>
    public static AnimatorPlan For(string look, BlowTimes blow, bool hitsTwice) =>
        plans.GetOrAdd((look, blow, hitsTwice), static key => Plan(key.Item1, key.Item2, key.Item3));

    static AnimatorPlan Plan(string look, BlowTimes blow, bool hitsTwice)
    {
        Sprite body = Pose("body"), left = Pose("body-left"), right = Pose("body-right"),
            landing = Pose("body-land"), ready = Pose("ready"), strike = Pose("strike"),
            after = Pose("after"), guard = Pose("guard"), leap = Pose("leap"),
            down = Pose("down"), thrown = Pose("thrown"), dead = Pose("dead");
        var plan = new AnimatorPlan
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle"),
                new AnimatorState("Walk", Shown(1, [(0, left), (0.375f, landing), (0.5f, right), (0.875f, landing)], loops: true)
                    .Move((Transform t) => t.LocalPosition.Y, Hops(height: 0.05f), figure)),
                new AnimatorState("Attack", Blow(blow, hitsTwice)),
                new AnimatorState("Clash", Shown(0.46f, [(0, guard), (0.4f, body)])
                    .Move((Tilt t) => t.degrees, Curve.Soft((0, 12), (0.06f, 12), (0.16f, -16), (0.46f, 0)), figure)),
                new AnimatorState("Parry",
                    Shown(0.42f, [(0, guard), (0.38f, body)]).Switch((Shield s) => s.parryActive, [(0, true), (0.36f, false)])),
                new AnimatorState("Lurch", Shown(0.5f, [(0, landing), (0.3f, body)])
                    .Move((Tilt t) => t.degrees, Curve.Soft((0, 0), (0.08f, 25), (0.25f, 22), (0.5f, 0)), figure)),
                new AnimatorState("Fall", Shown(0.35f, [(0, thrown), (0.26f, down)])
                    .Move((Tilt t) => t.degrees, Curve.Linear((0, 0), (0.25f, -55), (0.26f, 0), (0.35f, 0)), figure)),
                new AnimatorState("Sit", Shown(1, [(0, down)], loops: true)),
                new AnimatorState("Rise", Shown(0.5f, [(0, down), (0.22f, landing), (0.36f, body)])),
                new AnimatorState("Death", Shown(0.4f, [(0, thrown), (0.35f, dead)])
                    .Move((Tilt t) => t.degrees, Curve.Soft((0, 0), (0.35f, -78), (0.4f, -90)), figure)
                    .Call(0.35f, "Die")),
                new AnimatorState("Ragdoll", TurnOver(thrown)),
                new AnimatorState("Plunge_Jump", Shown(0.35f, [(0, landing), (0.18f, leap)]).Call(0.18f, "PlungeJump")),
                new AnimatorState("Plunge_Attack", Shown(0.45f, [(0, strike), (0.1f, after), (0.3f, body)])),
                new AnimatorState("Ground_Pound_Jump", Swung(Shown(0.5f, [(0, landing), (0.12f, ready), (0.32f, leap)]),
                    (0, new(0.11f, 0.17f), -36), (0.12f, new(-0.13f, 0.26f), 61), (0.32f, new(-0.03f, 0.33f), 18))
                    .Call(0.32f, "GroundPoundJump")),
                new AnimatorState("Ground_Pound_Attack", Swung(Shown(0.75f, [(0, strike), (0.12f, after), (0.55f, body)]),
                    (0, new(0.18f, 0.13f), -99), (0.12f, new(0.14f, 0.07f), -130), (0.55f, new(0.11f, 0.17f), -36))),
                new AnimatorState("Throw", Shown(0.73f, [(0, Pose("throw-ready")), (0.35f, Pose("throw")), (0.6f, body)])
                    .Call(0, "StartThrow").Call(0.38f, "Throw")),
            },
        };
        if (look.Contains("spear", StringComparison.Ordinal)) AddSpearLayers();
        if (look.Contains("archer", StringComparison.Ordinal)) AddBowLayer();
        if (Pictures.Has(look, "cover")) AddShieldLayer();
        return plan;

        // Not every kind of figure has every pose. One without a shield to raise stands as usual.
        Sprite Pose(string name) => Pictures.Named($"{look}.{(Pictures.Has(look, name) ? name : "body")}");

        Clip Blow(BlowTimes times, bool twice)
        {
            float meets = times.WindUp, passes = meets + times.Contact;
            var clip = Shown(times.Total, [(0, ready), (meets, strike), (passes + 0.08f, after), (passes + 0.7f * times.Recovery, body)])
                .Move((Transform t) => t.LocalPosition.Z,
                    Curve.Soft((0, 0), (0.7f * meets, -0.04f), (meets, 0.07f), (passes + 0.05f, 0.07f), (times.Total, 0)), figure);
            clip.Switch((Transform t) => t.Object.Active, [(0, false), (meets, true), (meets + 0.12f, false)], $"{picture}/{swing}");
            if (twice) clip.Call(meets, "FirstHit").Call(passes + 0.08f, "Hit");
            else clip.Call(meets, "Hit");
            return clip;
        }

        // The first layer bends the body behind the spear, the second moves the hands to the hip. Both count only while the spear is down.
        void AddSpearLayers()
        {
            plan.Add(new AnimatorLayer(weight: 0)
            {
                new AnimatorState("Spear_Thrust", "SpearForward", (-1, Reach(ready, -0.12f)),
                    (0, Reach(guard, 0)), (1, Reach(strike, 0.16f))),
            });
            plan.Add(new AnimatorLayer(weight: 0)
            {
                new AnimatorState("Spear_Hold", "SpearUp", (0, Hold(handAtHip)), (1, Hold(handUp))),
            });
        }

        static Clip Reach(Sprite pose, float ahead) =>
            Shown(1, [(0, pose)], loops: true).Move((Transform t) => t.LocalPosition.Z, Curve.Linear((0, ahead), (1, ahead)), spear);

        static Clip Hold(Vector2 hand) => new Clip(1, loops: true)
            .Move((Transform t) => t.LocalPosition.X, Curve.Linear((0, hand.X), (1, hand.X)), spearPivot)
            .Move((Transform t) => t.LocalPosition.Y, Curve.Linear((0, hand.Y), (1, hand.Y)), spearPivot);

        // The archer's brain sets the weight of this layer.
        void AddBowLayer() => plan.Add(new AnimatorLayer(weight: 0)
        {
            new AnimatorState("Shoot_Idle", Shown(1, [(0, body)], loops: true)),
            new AnimatorState("Shoot_Aim", Shown(0.55f, [(0, body), (0.2f, ready)])),
            new AnimatorState("Shoot_Shoot", Shown(0.35f, [(0, strike), (0.3f, body)])),
            { "Shoot_Idle", "Shoot_Aim", When.On("Aim") },
            { "Shoot_Aim", "Shoot_Idle", When.Off("Aim") },
            { "Shoot_Shoot", "Shoot_Idle", When.Ended },
        });

        // A raised shield covers whatever else the soldier does. Against arrows from above he holds it over his head.
        void AddShieldLayer()
        {
            const float half = 0.5f;    // the shield is on its way up or down
            var cover = Pose("cover");
            plan.Add(new AnimatorLayer
            {
                new AnimatorState("Shield_Down"),
                new AnimatorState("Shield_Up", "ShieldUp",
                    (0, Shown(1, [(0, cover)], loops: true)), (1, Shown(1, [(0, Pose("roof"))], loops: true))),
                new AnimatorState("Shield_Walk",
                    Shown(0.44f, [(0, Pose("cover-left")), (0.16f, cover), (0.22f, Pose("cover-right")), (0.38f, cover)], loops: true)),
                { "Shield_Down", "Shield_Up", When.Above("Shield", half) },
                { AnimatorLayer.Any, "Shield_Down", When.Below("Shield", half) },
                { "Shield_Up", "Shield_Walk", When.On("Moving") },
                { "Shield_Walk", "Shield_Up", When.Off("Moving") },
            });
        }
    }

    /// <summary>Keeps the hammer in the hand, from pose to pose.</summary>
    static Clip Swung(Clip clip, params ReadOnlySpan<(float at, Vector2 hand, float angle)> grips)
    {
        const float instant = 0.001f;
        List<(float, float)> x = [], y = [], turn = [];
        for (var i = 0; i < grips.Length; i++)
        {
            var (at, hand, angle) = grips[i];
            var end = i + 1 < grips.Length ? grips[i + 1].at - instant : clip.Seconds;
            x.AddRange([(at, hand.X), (end, hand.X)]);
            y.AddRange([(at, hand.Y), (end, hand.Y)]);
            turn.AddRange([(at, angle), (end, angle)]);
        }
        const string path = $"{picture}/{hammer}";
        return clip.Move((Transform t) => t.LocalPosition.X, Curve.Linear([.. x]), path)
            .Move((Transform t) => t.LocalPosition.Y, Curve.Linear([.. y]), path)
            .Move((Transform t) => t.LocalEuler.Z, Curve.Linear([.. turn]), path);
    }

    static Clip Shown(float seconds, (float At, Sprite Frame)[] poses, bool loops = false) =>
        new Clip(seconds, loops).ShowFrom((SpriteAnimator s) => s.animatedSprite, poses, picture);

    /// <summary>Turns the figure head over heels about its middle, not its feet.</summary>
    static Clip TurnOver(Sprite pose)
    {
        const float round = 0.7f;
        const int steps = 12;
        var (angle, up, ahead) = (new (float, float)[steps + 1], new (float, float)[steps + 1], new (float, float)[steps + 1]);
        for (var i = 0; i <= steps; i++)
        {
            var (time, turn) = (round * i / steps, -360f * i / steps);
            var (sin, cos) = MathF.SinCos(turn * Maths.DegreesToRadians);
            (angle[i], up[i], ahead[i]) = ((time, turn), (time, middle * (1 - cos)), (time, -middle * sin));
        }
        return Shown(round, [(0, pose)], loops: true)
            .Move((Tilt t) => t.degrees, Curve.Linear(angle), figure)
            .Move((Transform t) => t.LocalPosition.Y, Curve.Linear(up), figure)
            .Move((Transform t) => t.LocalPosition.Z, Curve.Linear(ahead), figure);
    }

    /// <summary>Two hops in a second, with a short rest on the ground after each.</summary>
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
