namespace Varnhold.Skerrywar;

/// <summary>Short effects of blows, hits and falls. All of them are small and over at once, so that a fight stays readable.</summary>
static class FightEffects
{
    static readonly Material inFront = new Material(Shader.Named("particle"), "Fights").Switch("_FIGHT_ON");
    static readonly Colour foam = Colour.Hex("f4f3e6");

    /// <summary>Width of the ground that is blackened around a burnt place.</summary>
    const float sootWidth = 1;

    /// <summary>A sharp weapon hits somebody.</summary>
    public static readonly ReusableParticle hit = Effect("Hit", Ahead(Flash("hit", size: 0.12f, seconds: 0.1f)));

    /// <summary>Two blades meet.</summary>
    public static readonly ReusableParticle clash =
        Effect("Clash", Flash("clash", size: 0.34f, seconds: 0.15f), Sparks(count: 5, speed: 1.4f));

    /// <summary>A barn door stands before somebody whom nothing can harm.</summary>
    public static readonly ReusableParticle barnDoor = Effect("Barn door", Door());

    public static readonly ReusableParticle blood = Effect("Blood", Blood());

    /// <summary>Blood on the ground where somebody has died.</summary>
    public static readonly ReusableParticle bloodSplat = Effect("Blood on the ground", Blood());

    public static readonly ReusableParticle splash = Effect("Splash", Along(Effects.Splash(foam)));

    /// <summary>Dust where somebody comes down hard, by the level of his leap.</summary>
    public static readonly ReusableParticle[] landings = Levels("Landing", static () => [Dust(count: 12, speed: 0.9f, size: 0.13f)]);

    /// <summary>A ship runs onto the beach.</summary>
    public static readonly ReusableParticle surf = Effect("Surf", Surf(), Dust(count: 14, speed: 1.6f, size: 0.2f));

    public static readonly ReusableParticle arrowSmash = Effect("Smashed arrow", Splinters());

    public static readonly ReusableParticle arrowSplash = Effect("Splash of an arrow", Along(Effects.Splash(foam), scale: 0.5f));

    /// <summary>A torch bursts on a roof.</summary>
    public static readonly ReusableParticle torchBurst =
        Effect("Burst of a torch", Flames(count: 5, size: 0.24f), Sparks(count: 16, speed: 1.6f));

    /// <summary>A pot of pitch bursts and burns there for a moment, which leaves a black place.</summary>
    public static readonly ReusableParticle[] fireBursts = Levels("Burst of a pot", static () =>
        [
            Flash("flash", size: 0.7f, seconds: 0.12f, height: 0.25f), Flames(count: 14, size: 0.34f), Sparks(count: 30, speed: 2.6f),
            Reek(), Remains.Stain("scorch", GameLayers.background).Object,
        ]);

    /// <summary>A hammer strikes the ground.</summary>
    public static readonly ReusableParticle[] quakes = Levels("Quake", static () =>
        [
            Wave(size: 2.6f), Dust(count: 40, speed: 4.2f, size: 0.26f), Dust(count: 14, speed: 1.6f, size: 0.32f), Along(Splinters()),
        ]);

    /// <summary>A keg of pitch bursts under somebody's feet.</summary>
    public static readonly ReusableParticle[] explosions = Levels("Explosion", static () =>
        [
            Flash("flash", size: 0.9f, seconds: 0.14f, height: 0.3f), Sparks(count: 26, speed: 3.2f),
            Dust(count: 16, speed: 1.7f, size: 0.26f), Reek(),
        ]);

    /// <summary>A coin appears, and one is lost to the fire.</summary>
    public static readonly ReusableParticle gold = Effect("Gold", Flash("flash", size: 0.3f, seconds: 0.12f), Sparks(count: 7, speed: 1));
    public static readonly ReusableParticle burntGold = Effect("Burnt gold",
        Flames(count: 2, size: 0.14f), Sparks(count: 4, speed: 0.6f), Reek());

    /// <summary>All effects, so that they can be made ready before a battle.</summary>
    public static ReusableParticle[] All =>
        [
            hit, clash, barnDoor, blood, bloodSplat, splash, surf, arrowSmash, arrowSplash, torchBurst, gold, burntGold,
            .. landings, .. fireBursts, .. quakes, .. explosions,
        ];

    /// <summary>A thin bright ribbon behind somebody who leaps.</summary>
    public static readonly SceneObject jumpTrail = new("Leap")
    {
        new Trail
        {
            Life = 0.35f, Width = 0.16f, EndsObject = true, WidthAlong = Curve.Linear((0, 1), (1, 0.1f)),
            ColourAlong = new((0, foam.WithAlpha(0.55f)), (1, foam.WithAlpha(0))),
        },
    };

    /// <summary>An effect of an ability for each of its levels, the higher the larger.</summary>
    static ReusableParticle[] Levels(string name, Func<SceneObject[]> parts) =>
        Array.ConvertAll([0.8f, 1, 1.25f], size =>
        {
            var made = parts();
            foreach (var part in made) part.Transform.LocalScale *= size;
            return Effect(name, made);
        });

    static ReusableParticle Effect(string name, params ReadOnlySpan<SceneObject> parts)
    {
        var effect = new ReusableParticle();
        var root = new SceneObject(name) { effect };
        foreach (var part in parts)
        {
            root.Add(part);
            if (part.Get<SpriteStamp>() is not null) effect.onPlay.Bind(effect, static burst => burst.PaintSoot(sootWidth));
            // The effect bursts at once, because the same one may be needed elsewhere before the frame is over.
            else effect.onPlay.Bind(part.Get<ParticleEffect>()!, static particles => { particles.Play(); particles.Advance(0.001f); });
        }
        foreach (var particles in root.AllBelow<ParticleEffect>(inactive: true))
        {
            particles.PlaysOnWake = false;
            if (particles.Object.Layer == 0) particles.Object.Layer = GameLayers.background.number;
        }
        return effect;
    }

    /// <summary>
    /// Turns a part so that it goes along its effect instead of up. The effect itself is turned away from the ground when it is played.
    /// </summary>
    static SceneObject Along(SceneObject part, float scale = 1)
    {
        (part.Transform.LocalRotation, part.Transform.LocalScale) = (Quaternion.Identity, new(scale));
        return part;
    }

    /// <summary>Moves a part from between two fighters, where their effects are played, to the one who is hit.</summary>
    static SceneObject Ahead(SceneObject part)
    {
        part.Transform.LocalPosition = new(0, 0, -0.1f);
        return part;
    }

    static ParticleEffect Burst(int count) => new()
    {
        Material = inFront, Loops = false, Duration = 0.1f, Rate = 0, Bursts = [new(0, count)], Shape = EmitShape.Point, Speed = 0,
    };

    /// <param name="height">Height above the ground from which the effect bursts, so that the ground doesn't cut the flash off.</param>
    static SceneObject Flash(string picture, float size, float seconds, float height = 0)
    {
        var flash = Burst(1);
        (flash.Size, flash.Life, flash.Angle, flash.Sprites) = ((size * 0.9f, size * 1.1f), seconds, (0, 360), Frames(picture));
        flash.SizeOverLife = Curve.Linear((0, 0.5f), (0.3f, 1), (0.7f, 1), (1, 0.6f));
        var shown = new SceneObject(picture) { flash };
        shown.Transform.LocalPosition = new(0, 0, height);
        return shown;
    }

    static SceneObject Door()
    {
        var door = Burst(1);
        (door.Size, door.Life, door.Angle, door.Facing) = (0.25f, 0.9f, (-8, 8), Facing.Upright);
        door.Sprites = [Pictures.Named("ability-door")];
        door.SizeOverLife = Curve.Soft((0, 0.3f), (0.15f, 1.1f), (0.3f, 1), (0.8f, 1), (1, 0));
        return new("Door") { door };
    }

    static SceneObject Sparks(int count, float speed)
    {
        var sparks = Burst(count);
        (sparks.Speed, sparks.Life, sparks.Size) = ((speed * 0.5f, speed), (0.15f, 0.35f), (0.012f, 0.026f));
        (sparks.Pull, sparks.Sprites, sparks.Colours) =
            (new(0, -5, 0), Frames("spark"), new((0, Colour.Hex("ffd56e")), (1, Colour.Hex("ff8f35"))));
        sparks.SizeOverLife = Curve.Linear((0, 1), (1, 0.3f));
        return new("Sparks") { sparks };
    }

    static SceneObject Blood()
    {
        var drops = Burst(5);
        (drops.Shape, drops.Speed, drops.Life, drops.Size) = (EmitShape.Cone(40), (0.7f, 1.5f), (0.2f, 0.34f), (0.025f, 0.06f));
        (drops.Pull, drops.Sprites, drops.Facing) = (new(0, -6, 0), Frames("drop"), Facing.Flight);
        var blood = new SceneObject("Drops", GameLayers.blood.number) { drops };
        blood.Transform.LocalEuler = new(0, 180, 0);    // away from the attacker
        return blood;
    }

    static SceneObject Dust(int count, float speed, float size)
    {
        var dust = Burst(count);
        (dust.Shape, dust.Speed, dust.Life, dust.Size) =
            (EmitShape.Ring(0.08f), (speed * 0.5f, speed), (0.3f, 0.5f), (size * 0.7f, size * 1.2f));
        (dust.Pull, dust.Drag, dust.Sprites, dust.Angle) = (new(0, 0.3f, 0), 5, Frames("dust"), (-25, 25));
        dust.SizeOverLife = Curve.Soft((0, 0.5f), (0.3f, 1), (1, 0));
        return new("Dust") { dust };
    }

    static SceneObject Surf()
    {
        var drops = Burst(36);
        (drops.Shape, drops.Speed, drops.Life, drops.Size) = (EmitShape.Cone(42, 0.18f), (0.8f, 2), (0.3f, 0.6f), (0.025f, 0.065f));
        (drops.Pull, drops.Sprites, drops.Colours) = (new(0, -7, 0), Frames("spark"), new((0, foam)));
        drops.SizeOverLife = Curve.Linear((0, 1), (0.6f, 1), (1, 0.2f));
        return new("Drops") { drops };
    }

    /// <summary>A ring that runs over the ground.</summary>
    static SceneObject Wave(float size)
    {
        var wave = Burst(2);
        (wave.Size, wave.Life, wave.Angle, wave.Facing, wave.Sprites) =
            ((size * 0.75f, size), (0.28f, 0.4f), (0, 360), Facing.Ground, Effects.Frames("ripple"));
        wave.SizeOverLife = Curve.Soft((0, 0.15f), (1, 1));
        wave.ColourOverLife = new((0, Colour.White), (0.5f, Colour.White.WithAlpha(0.7f)), (1, Colour.White.WithAlpha(0)));
        return new("Wave") { wave };
    }

    public static SceneObject Splinters(int count = 4)
    {
        var splinters = Burst(count);
        (splinters.Shape, splinters.Speed, splinters.Life, splinters.Size) =
            (EmitShape.Cone(55), (0.6f, 1.4f), (0.25f, 0.45f), (0.05f, 0.08f));
        (splinters.Pull, splinters.Sprites, splinters.Angle, splinters.Spin) = (new(0, -7, 0), Frames("splinter"), (0, 360), (-900, 900));
        return new("Splinters") { splinters };
    }

    static SceneObject Flames(int count, float size)
    {
        var flames = Burst(count);
        (flames.Shape, flames.Speed, flames.Life, flames.Size) = (EmitShape.Ball(0.1f), (0.1f, 0.35f), (0.3f, 0.55f), (size * 0.7f, size));
        (flames.Sprites, flames.SpriteRounds, flames.Facing) = (Effects.Frames("flame", "flames"), 1, Facing.Upright);
        flames.SizeOverLife = Curve.Soft((0, 0.4f), (0.25f, 1), (1, 0));
        return new("Flames") { flames };
    }

    /// <summary>The smoke that hangs in the air after a blast.</summary>
    static SceneObject Reek()
    {
        var reek = Effects.Smoke(Colour.Hex("6d6370"), Colour.Hex("8d8290"), 0.22f, new(0.25f, 0, 0));
        var smoke = reek.Get<ParticleEffect>()!;
        (smoke.Loops, smoke.Duration, smoke.Rate, smoke.Bursts, smoke.Life, smoke.Speed) =
            (false, 0.1f, 0, [new(0, 6)], (0.7f, 1.2f), (0.2f, 0.9f));
        return Along(reek);
    }

    static Sprite[] Frames(string name) => name == "spark" ? Effects.Frames(name) : Effects.Frames(name, "fights");
}
