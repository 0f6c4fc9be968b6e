namespace Engine;

/// <summary>A number of particles that start at one moment.</summary>
/// <param name="Time">Seconds after the start of the effect, or of each round of a looping one.</param>
public readonly record struct Burst(float Time, int Count);

/// <summary>How the pictures of an effect stand.</summary>
public enum Facing
{
    /// <summary>Towards whoever looks.</summary>
    Viewer,
    /// <summary>Upright, and turned towards whoever looks.</summary>
    Upright,
    /// <summary>With their upper side in the direction of flight.</summary>
    Flight,
    /// <summary>The same, but flat on the ground.</summary>
    Ground,
}

/// <summary>Which particles hide others of the same effect.</summary>
public enum ParticleOrder { NewestInFront, OldestInFront, NearestInFront }

/// <summary>Many small pictures that start, drift and fade: fire, smoke, dust, foam.</summary>
/// <remarks>
/// Effects on the objects below belong to it: what is asked of it is asked of them too. It draws its chances from a
/// generator of its own, so that no effect ever changes the course of the game.
/// </remarks>
[Order(AfterTheGame)]
public sealed class ParticleEffect : Renderer
{
    /// <summary>Effects go on when everybody else has put their objects in place.</summary>
    internal const int AfterTheGame = 1000;

    const float longestStep = 1f / 20;

    static readonly int mainTexture = Shader.Id("_MainTex");
    static int made;

    readonly Chance chance = new(++made);
    readonly ParticleMesh drawn = new();
    Particle[] particles = [];
    int count;
    float time, owed;
    bool emitting, stale;
    Vector3 lastPosition;

    public ParticleEffect() => Material = Standard;

    /// <summary>Pictures by colour, blended.</summary>
    public static Material Standard { get; } = new(Shader.Named("particle"), "Particles");

    // When

    /// <summary>Starts whenever its object wakes.</summary>
    public bool PlaysOnWake { get; set; } = true;

    public bool Loops { get; set; } = true;

    /// <summary>Seconds during which it emits, and after which a looping one begins anew.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>Starts as if it had been running for so many seconds.</summary>
    public float HeadStart { get; set; }

    /// <summary>Goes on at its pace while the game is slow or paused.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Makes every play look the same. 0: each looks different.</summary>
    public int Seed { get; set; }

    // How many

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 10;

    public Burst[] Bursts { get; set; } = [];

    /// <summary>No particle starts while so many are alive.</summary>
    public int MostParticles { get; set; } = 1000;

    // How they start

    public EmitShape Shape { get; set; } = EmitShape.Cone(20);

    /// <summary>Particles stay where they are when the object moves on. Else it takes them along.</summary>
    public bool InWorld { get; set; } = true;

    /// <summary>How long a particle lives, in seconds.</summary>
    public Spread Life { get; set; } = 2;

    public Spread Speed { get; set; } = 1;

    /// <summary>Height in units.</summary>
    public Spread Size { get; set; } = 0.1f;

    /// <summary>The turn with which a particle starts, in degrees.</summary>
    public Spread Angle { get; set; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; set; }

    /// <summary>The colours of the particles, of which each takes one.</summary>
    public Gradient? Colours { get; set; }

    // How they go on

    /// <summary>What pulls at them, in the world: weight, lift or wind.</summary>
    public Vector3 Pull { get; set; }

    /// <summary>How much the air slows them: 1 leaves a third of their speed after a second.</summary>
    public float Drag { get; set; }

    public Curve? SizeOverLife { get; set; }

    /// <summary>The colour that a particle goes through in its life. Its opacity lets particles fade in and out.</summary>
    public Gradient? ColourOverLife { get; set; }

    // How they look

    /// <summary>
    /// Each particle shows one of them, or all in turn. They must lie in one texture, as the pictures of a small folder do.
    /// </summary>
    public Sprite[] Sprites
    {
        get;
        set => field = Array.TrueForAll(value, s => s.Texture == value[0].Texture)
            ? value
            : throw new ArgumentException("The sprites of an effect lie in several textures");
    } = [];

    /// <summary>How often a particle goes through all <see cref="Sprites"/> in its life. 0: it keeps one.</summary>
    public float SpriteRounds { get; set; }

    public Facing Facing { get; set; }

    public ParticleOrder Order { get; set; }

    // What happens

    public bool IsEmitting => emitting;

    /// <summary>Whether anything of it is still to be seen, or to come.</summary>
    public bool IsPlaying => emitting || count > 0;

    /// <summary>The particles there are now, to be read and changed in place. Valid until the effect moves on.</summary>
    public Span<Particle> Particles
    {
        get
        {
            stale = true;
            return particles.AsSpan(0, count);
        }
    }

    /// <summary>Starts from the beginning. Particles of an earlier play live on.</summary>
    public void Play() => WithThoseBelow(static (effect, _) => effect.Start());

    /// <summary>Lets no new particle start. Those that are there live on to their end.</summary>
    public void Stop() => WithThoseBelow(static (effect, _) => effect.emitting = false);

    /// <summary>Takes all particles away. An effect that was emitting goes on.</summary>
    public void Clear() => WithThoseBelow(static (effect, _) => effect.Empty());

    /// <summary>Moves the effect on at once by some seconds.</summary>
    public void Advance(float seconds) => WithThoseBelow(static (effect, seconds) => effect.Pass(seconds), seconds);

    void WithThoseBelow(Action<ParticleEffect, float> act, float value = 0)
    {
        var effects = Lists<ParticleEffect>.Take();
        Object.AllBelow(effects);
        foreach (var effect in effects) act(effect, value);
        Lists<ParticleEffect>.Return(effects);
    }

    private protected override void OnEntered()
    {
        base.OnEntered();
        if (PlaysOnWake) Start();
    }

    private protected override void OnLeft()
    {
        base.OnLeft();
        emitting = false;
        Empty();
    }

    void Empty()
    {
        count = 0;
        stale = true;
    }

    protected override void OnLateUpdate() => Pass(InRealTime ? Time.RealDelta : Time.Delta);

    void Start()
    {
        if (Seed != 0) chance.Seed(Seed);
        time = owed = 0;
        emitting = true;
        lastPosition = Transform.Position;
        Pass(HeadStart);
    }

    void Pass(float seconds)
    {
        if (seconds <= 0) return;
        stale = true;
        var velocity = (Transform.Position - lastPosition) / seconds;
        lastPosition = Transform.Position;
        while (seconds > 0)
        {
            var step = Math.Min(seconds, longestStep);
            seconds -= step;
            MoveAll(step);
            if (emitting) Emit(step, -velocity * seconds, -velocity);
        }
    }

    void MoveAll(float step)
    {
        var pull = PullInOwnSpace;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            Move(ref particle, step, pull);
            if (particle.Age < particle.Life) particles[kept++] = particle;
        }
        count = kept;
    }

    Vector3 PullInOwnSpace => InWorld ? Pull : Transform.InverseTransformDirection(Pull);

    void Move(ref Particle particle, float step, Vector3 pull)
    {
        particle.Velocity = (particle.Velocity + pull * step) * MathF.Exp(-Drag * step);
        particle.Position += particle.Velocity * step;
        particle.Angle += particle.Spin * step;
        particle.Age += step;
    }

    /// <param name="place">Where the object was at the end of the step, seen from where it is now.</param>
    /// <param name="back">How much farther away it was each second before.</param>
    void Emit(float step, Vector3 place, Vector3 back)
    {
        var duration = Math.Max(Duration, 0.01f);
        for (var left = step; left > 0 && emitting;)
        {
            var passed = Math.Min(left, duration - time);
            left -= passed;
            foreach (var burst in Bursts)
                if (burst.Time >= time && burst.Time < time + passed)
                    for (var i = 0; i < burst.Count; i++) AddFrom(left + time + passed - burst.Time);
            time += passed;
            for (owed += Rate * passed; owed >= 1; owed--) AddFrom(left + (owed - 1) / Rate);
            if (time < duration) return;
            time = 0;
            emitting = Loops;
        }

        void AddFrom(float age) => Add(age, place + back * age);
    }

    /// <param name="age">How long ago the particle started: those that start within one step must not stand in one place.</param>
    /// <param name="place">Where the object was when the particle started, seen from where it is now.</param>
    void Add(float age, Vector3 place)
    {
        if (count >= MostParticles) return;
        if (count == particles.Length) Array.Resize(ref particles, Math.Clamp(count * 2, 16, Math.Max(16, MostParticles)));
        var (position, direction) = Shape.Draw(chance);
        var scale = OwnScale;
        var particle = new Particle
        {
            Life = Life.Draw(chance), Size = Size.Draw(chance), Angle = Angle.Draw(chance), Spin = Spin.Draw(chance), Luck = chance.Float(),
            Position = position, Velocity = direction * Speed.Draw(chance), Colour = Colour32.White,
        };
        if (Colours is not null) particle.Colour = Colours.At(chance.Float());
        if (InWorld)
        {
            particle.Position = Transform.TransformPoint(position) + place;
            particle.Velocity = Transform.TransformDirection(particle.Velocity) * scale;
            particle.Size *= scale;
        }
        Move(ref particle, age, PullInOwnSpace);
        if (particle.Age < particle.Life) particles[count++] = particle;
    }

    /// <summary>An object that is wide in some directions only, spreads its particles and does not blow them up.</summary>
    internal float OwnScale
    {
        get
        {
            var scale = Vector3.Abs(Transform.WorldScale);
            return Math.Min(scale.X, Math.Min(scale.Y, scale.Z));
        }
    }

    // Drawing

    public override Box Bounds => Shown.Bounds.Grown(drawn.Reach);

    internal override void Submit(DrawQueue queue)
    {
        if (Sprites.Length > 0) OwnProperties.Set(mainTexture, Sprites[0].Texture);
        queue.Add(this, Shown, Matrix4x4.Identity, Quaternion.Identity);
    }

    Mesh Shown
    {
        get
        {
            if (stale) drawn.Fill(this);
            stale = false;
            return drawn.Mesh;
        }
    }
}
