namespace Varnhold.Skerrywar;

/// <summary>
/// The great arrow of raiders whose bows are as tall as a man. It goes through several people, weaker each time, and glances off things
/// that it meets at a slant.
/// </summary>
public sealed class TankArcherArrow : PointedMissile
{
    /// <summary>Cosine of the angle from which on an arrow that hits steeper sticks.</summary>
    const float holding = 0.5f;

    /// <summary>Share of speed and energy that the arrow keeps after each victim.</summary>
    const float leftBehind = 0.8f;

    /// <summary>How much longer the arrow looks for each unit a second.</summary>
    const float stretch = 0.1f;

    /// <summary>Shared by all arrows, which look ahead one after the other.</summary>
    static readonly RayHit[] hitBuffer = new RayHit[8];

    /// <summary>An arrow with less energy than this only falls.</summary>
    public float minEnergy = 0.5f;

    /// <summary>Victims whom the arrow has pierced. It takes them along for a moment, but does not hit them again.</summary>
    readonly List<Agent> pierced = new(8);

    BatchedSprite? batchedSprite;

    public float energy { get; private set; } = 1;

    protected override int mostContacts => 5;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        if (spriteRenderer is null) return;
        batchedSprite = spriteRenderer.GetBelow<BatchedSprite>(inactive: true);
        if (batchedSprite is not null) batchedSprite.color = Stain(batchedSprite.color, 0);
    }

    public override void Shoot(Agent shooter, Vector3 velocity, ProjectileSettings settings, AttackSettings attack, int risingMask,
        int fallingMask)
    {
        base.Shoot(shooter, velocity, settings, attack, risingMask, fallingMask);
        (energy, collisionCount) = (1, 0);
        pierced.Clear();
    }

    protected override void FlyStep()
    {
        var (way, speed) = (flight.velocity.Normalised(), flight.velocity.Length());
        var count = Physics.Raycast(flight.position, way, hitBuffer, speed * Time.PhysicsStep, CurrentMask);
        for (var i = 0; i < count && projectilingState.isActive; i++)
        {
            ref var hit = ref hitBuffer[i];
            if (hit.Object.Layer == targetLayer)
            {
                if (hit.Collider.Get<Agent>() is { } victim && !pierced.Contains(victim)) Pierce(victim, hit.Point);
                continue;
            }
            var steepness = Vector3.Dot(way, -hit.Normal);
            if (steepness >= holding)
            {
                Stick(hit, shake: 0.1f);
                return;
            }
            GlanceOff(hit, steepness);
            break;
        }
        if (!projectilingState.isActive) return;
        Transform.LocalScale = new(1, 1, 1 + speed * stretch * Time.Scale);
        flight.Step();
        MoveAlong();
        batchedSprite?.RefreshScale();
    }

    void Pierce(Agent victim, Vector3 at)
    {
        pierced.Add(victim);
        var attack = MakeAttack(at, hitSounds, effect: null);
        attack.damage *= energy * energy * energy;
        attack.knockback *= energy;
        attack.launchImpulse *= energy;
        if (victim.DealDamage(attack) && batchedSprite is { } picture)
            picture.color = Stain(picture.color, Maths.Lerp(picture.color.B, 1, 0.3f));
        CameraShaker.AddShake(energy * 0.1f);
        Slow(leftBehind);
    }

    /// <summary>The shader reads from the blue of the colour how bloody the arrow is.</summary>
    static Colour Stain(Colour colour, float blood) => new(colour.R, colour.G, blood, colour.A);

    void GlanceOff(in RayHit hit, float steepness)
    {
        flight.velocity = Vector3.Reflect(flight.velocity, hit.Normal);
        Slow(1 - steepness);
        arrowSmash?.PlayAt(hit.Point, hit.Normal + flight.velocity);
    }

    void Slow(float left)
    {
        flight.velocity *= left;
        energy *= left;
        if (energy < minEnergy) Fall();
    }

    void Fall()
    {
        Transform.LocalScale = Vector3.One;
        batchedSprite?.RefreshScale();
        collisionCount = 0;
        Tumble(flight.velocity, rigidBody.AngularVelocity + Chance.Main.InUnitSphere() * 1000);
    }

    protected override void CheckWater()
    {
        if (IsUnderWater) CameraShaker.AddShake(0.02f);
        base.CheckWater();
    }
}
