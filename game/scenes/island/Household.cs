namespace Varnhold.Skerrywar;

/// <summary>Makes a building a house that people live in and raiders burn.</summary>
static class Household
{
    const string standing = "Standing", falling = "Falling", ruin = "Ruin";

    /// <summary>Names of the states of a house's glow: none, a squad can come here, the pointer is on it, and it gives gold.</summary>
    const string plain = "Plain", offered = "Offered", pointedAt = "Pointed at", golden = "Golden";

    /// <summary>
    /// Seconds in which a house lights up. Time runs at a tenth of its pace while players aim, so they see it ten times as long.
    /// </summary>
    const float soon = 0.015f;

    /// <summary>A burnt house shakes, then sinks into itself, fast at first.</summary>
    static readonly Clip fall = Shape(new(1.5f), Curve.Soft((0, 1), (0.25f, 0.96f), (0.9f, 0.36f), (1.05f, 0.4f), (1.5f, ruinHeight)),
        Curve.Soft((0, 0), (0.1f, 2.5f), (0.2f, -2), (0.9f, 5), (1.5f, ruinTilt)))
        .Call(1.5f, nameof(House.Done));

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState(standing),
            new AnimatorState(falling, fall),
            new AnimatorState(ruin,
                Shape(new(1, loops: true), Curve.Linear((0, ruinHeight), (1, ruinHeight)), Curve.Linear((0, ruinTilt), (1, ruinTilt)))),
            { standing, falling, When.On("Pillaged") },
            { falling, ruin, When.Ended },
            { ruin, standing, When.Off("Pillaged") },
        },
        new AnimatorLayer
        {
            new AnimatorState(plain, Glow(1, loops: true, (0, 0))),
            new AnimatorState(offered, Glow(0.16f, loops: true, (0, 0.35f), (0.08f, 0.65f), (0.16f, 0.35f))),
            new AnimatorState(pointedAt, Glow(1, loops: true, (0, 1.1f))),
            new AnimatorState(golden, Glow(0.5f, loops: false, (0, 0), (0.1f, 1.2f), (0.5f, 0))),
            { AnimatorLayer.Any, golden, When.Triggered("Gold") },
            { golden, plain, When.Ended },
            { plain, pointedAt, When.On("Hover"), soon },
            { plain, offered, When.On("Highlight"), soon },
            { offered, pointedAt, When.On("Hover"), soon },
            { offered, plain, When.Off("Highlight"), soon },
            { pointedAt, plain, When.Off("Hover"), soon },
        },
        // The first torch already sets the roof on fire
        new AnimatorLayer { new AnimatorState("Flames", "Fire", (0, Flames(0)), (0.25f, Flames(22)), (1, Flames(46))) },
    };

    const float ruinHeight = 0.38f, ruinTilt = 4;

    static Clip Shape(Clip clip, Curve height, Curve tilt) =>
        clip.Move((Transform t) => t.LocalScale.Y, height, "Body").Move((Transform t) => t.LocalEuler.Z, tilt, "Body");

    static Clip Glow(float seconds, bool loops, params (float, float)[] keys) =>
        new Clip(seconds, loops).Move((House h) => h.glow, Curve.Soft(keys));

    static Clip Flames(float rate) => new Clip(1, loops: true)
        .Move((ParticleEffect e) => e.Rate, Curve.Linear((0, rate), (1, rate)), "Fire")
        .Move((ParticleEffect e) => e.Rate, Curve.Linear((0, rate / 3), (1, rate / 3)), "Fire/Sparks");

    /// <summary>The glow of the air around a burning house.</summary>
    static readonly Material halo = new(Shader.Named("halo"), "Halo");
    static readonly Mesh haloMesh = HaloMesh();

    static Mesh HaloMesh()
    {
        var mesh = new Mesh { Name = "Halo", Bounds = new(default, new(2)) };
        Vector3 middle = new(0, 0.6f, 0);
        mesh.AddQuad(new(middle, default, new(-1, -1)), new(middle, default, new(-1, 1)),
            new(middle, default, new(1, 1)), new(middle, default, new(1, -1)));
        return mesh;
    }

    /// <param name="size">Size of the building's plan.</param>
    /// <param name="height">Height of the building; 1 is a usual house.</param>
    public static void MoveIn(SceneObject building, Mesh shape, Vector2 size, float height)
    {
        const float around = 0.3f, below = 0.4f;
        var house = building.Get<House>()!;
        house.doorPoint = new(0.4f - size.X / 2, 0, -size.Y / 2 - 0.1f);
        house.navBounds = new(default, new(size.X / 2 + around, below, size.Y / 2 + around));

        var fire = Effects.Fire(new(size.X * 0.95f, 0.12f * height, size.Y * 0.95f), 1);
        fire.Transform.LocalPosition = new(0, 0.4f * height, 0);
        var hearth = Effects.Smoke(Colour.Hex("f1eeee").WithAlpha(0.55f), Colour.Hex("bdb8cc"), 0.07f, default);
        hearth.Name = "Hearth";
        house.hearth = hearth.Get<ParticleEffect>()!;
        house.hearth.Rate = 11;
        house.hearth.Speed = (0.5f, 0.6f);
        var burning = new SceneObject("Smoke") { new WindSmoke() };
        burning.Active = false;
        hearth.Transform.LocalPosition = burning.Transform.LocalPosition = new(size.X * 0.22f + 0.055f, 0.95f * height, 0.01f);

        house.body = new(shape, IslandMaterials.house);
        house.animator = new(plan);
        building.Add(house.animator);
        building.Add(new SceneObject("Body", building.Layer) { house.body });
        building.Add(burning);
        building.Add(hearth);
        building.Add(fire);
        house.halo = new(haloMesh, halo) { Enabled = false };    // until there is a fire
        building.Add(new SceneObject("Halo") { house.halo });

        SceneObject entrance = new("Entrance"), flag = new("Flag");
        entrance.Transform.LocalPosition = house.doorPoint;
        flag.Transform.LocalPosition = house.doorPoint + new Vector3(0.16f, 0, 0.03f);
        var rest = new SquadReplenishLocation
        {
            house = house, healLoopAudio = "Sfx/House/Healing", _entranceTransform = entrance.Transform, _flagTransform = flag.Transform,
        };
        building.Add(rest);
        building.Add(new UI.SquadReplenishUI { location = rest });
        building.Add(entrance);
        building.Add(flag);
    }
}
